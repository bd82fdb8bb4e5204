#include "screens/profile/ProfileMenuContent.h"

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Colors.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "model/fame/FameLevels.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/profile/ChangeAvatarWindowController.h"
#include "screens/profile/PlayerVisualManager.h"
#include "screens/profile/ProfileFBButton.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIWindowAnimator.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Engine::Format;
using Engine::Label;
using Engine::Text;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

namespace {

Engine::Color ColorOf(ProfileViewType viewType)
{
    return viewType == ProfileViewType::Changeable ? Game::Constants::ProfileChangeableTabColor
                                                   : Game::Constants::ProfileViewonlyTabColor;
}

void ShowNumber(Label& label, auto number) { label.SetText(std::to_string(number)); }

} // namespace

void ProfileContent::Track(std::string_view eventName) const
{
    Services.ClientAnalytic().TrackEvent(eventName, {{"profile_player_id", Profile().PlayerID.Str()}});
}

// --- Who the player is

void ProfileMenuContentTopProfile::Setup(const ProfileContent& content)
{
    Clear();
    const Client::PlayerProfileData& profile = content.Profile();
    Bind(_subscriptions, content.Provider.AvatarID(), {*this, &ProfileMenuContentTopProfile::ShowAvatar});
    _imgAvatarDot->SetActive(content.IsChangeable() && !content.Services.PlayerVisualManager().IsAvatarWindowShowed());
    _imgBack->SetColor(ColorOf(content.ViewType));
    _btnChangeAvatar->Owner()->SetActive(content.IsChangeable());
    if (content.IsChangeable())
        _subscriptions.Add(_btnChangeAvatar->Command().OnClick,
                           [this, content](UIButton&) { OpenChangeAvatar(content); });

    const std::pair<TooltipButton*, const char*> tooltips[] = {
        {_btnTooltipLeagues.Get(), "profile_league"},
        {_btnTooltipCharisma.Get(), "profile_charisma"},
        {_btnTooltipRating.Get(), "profile_rating"},
    };
    for (const auto& [button, eventName] : tooltips)
        _subscriptions.Add(button->OnTooltipClick, [content, eventName = eventName] { content.Track(eventName); });

    Bind(_subscriptions, content.Provider.CurrentLeagueId(), [this, content](const Text& leagueId) {
        ShowLeague(content.Services.TemplateHolder().GetVisualLeagueData(leagueId));
    });
    ShowNumber(*_lblRating, profile.Rating);
    _lblCharisma->SetText(Format("{0:0.00}%", profile.Charisma));
    ShowFame(profile.PlayerStats->Followers);
}

void ProfileMenuContentTopProfile::ShowAvatar(const Text& avatarId)
{
    _imgAvatar->SetSprite(Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(avatarId));
}

void ProfileMenuContentTopProfile::ShowLeague(const Client::LeagueVisualConfigData* league)
{
    _imgLeagueIcon->Owner()->SetActive(league != nullptr);
    if (league)
        _imgLeagueIcon->SetSprite(LoadItemSprite(Client::EntityTemplatesHolder::GetPathToLeagueIcon(league->Icon)));
    _lblLeagueName->SetText(league ? Localization::GetTranslation(league->Name) : Text(""));
}

void ProfileMenuContentTopProfile::ShowFame(int64_t followers)
{
    const auto config = Client::ConfigLocator::BorrowTypedConfig<Shared::Messages::Configs::FameLevelConfig>();
    if (!config || config->FameLevels.empty())
        return _lblRank->SetText("");
    const auto level = config->GetFameLevel(followers);
    const Text title = (level ? level : config->FameLevels[0])->Title;
    _lblRank->SetText(Engine::ToUpper(Localization::GetTranslation(title).Str()));
}

void ProfileMenuContentTopProfile::OpenChangeAvatar(const ProfileContent& content)
{
    if (!_changeAvatarWindow)
        _changeAvatarWindow = std::make_shared<ChangeAvatarWindowController>(content.Services);
    content.Services.PlayerVisualManager().SetAvatarWindowShowed(true);
    _imgAvatarDot->SetActive(false);
    _changeAvatarWindow->Setup(content.Services.PlayerData().AvatarID().Get());
    content.Services.ClientAnalytic().TrackEvent("profile_userpic");
    WindowsPool::Instance().ShowWindow(_changeAvatarWindow, WindowLayer::High);
}

// --- What the matches add up to

void ProfileMenuContentStatistics::Setup(const ProfileContent& content)
{
    Clear();
    const Client::PlayerProfileData::Stat& stats = *content.Profile().PlayerStats;
    ShowNumber(*_lblLifetimeSilver, content.Profile().Silver);
    ShowNumber(*_lblLifetimeFollowers, stats.TotalFollowers);
    ShowNumber(*_lblGamesPlayed, stats.TotalMatches);
    ShowNumber(*_lblPerfectGame, stats.IdealMatches);
    ShowNumber(*_lblStrikes, stats.TotalStrikes);
    ShowNumber(*_lblSpares, stats.TotalSpares);
    ShowNumber(*_lblMaxWinstreak, stats.LongestWinStreak);
    ShowNumber(*_lblPins, stats.DownedPins);
    _lblWinrate->SetText(Format("{0}%", static_cast<int>(stats.WinRate * 100.0f)));

    if (_lblFBTitle)
        _lblFBTitle->Owner()->SetActive(false);
    if (_btnFB)
        _btnFB->Owner()->SetActive(false);
    _btnLogout->Owner()->SetActive(content.IsChangeable());
    if (!content.IsChangeable())
        return;
    const std::pair<UIButton*, const char*> buttons[] = {
        {_btnGamesPlayed.Get(), "profile_games"},
        {_btnWinrate.Get(), "profile_winrate"},
        {_btnPerfectGames.Get(), "profile_perfectGames"},
        {_btnStrikes.Get(), "profile_strikes"},
        {_btnSpares.Get(), "profile_spares"},
        {_btnMaxWinstreak.Get(), "profile_winstreak"},
        {_btnPins.Get(), "profile_pins"},
    };
    for (const auto& [button, eventName] : buttons)
        _subscriptions.Add(button->Command().OnClick,
                           [content, eventName = eventName](UIButton&) { content.Track(eventName); });
    _subscriptions.Add(_btnLogout->Command().OnClick, [&services = content.Services](UIButton&) {
        services.GameServices().Logout([&services] { services.NetworkLayer().Disconnect(); });
    });
}

// --- What the player takes into a match

void ProfileMenuInventoryCell::Setup(const ItemCardData& cardData)
{
    const EntityRarity rarity = cardData.Template->Rarity;
    _lblTitle->SetText(Engine::WithUpperFirst(Localization::GetTranslation(cardData.Name).Str()));
    if (const Client::ItemRaritySetup* dress = RaritySetupOf(cardData))
        _imgBack->SetSprite(LoadItemSprite(dress->CellBackPath.Str()));
    _epicFX->SetActive(rarity == EntityRarity::Epic);
    _legendaryFX->SetActive(rarity == EntityRarity::Legendary);
    _objFrame->SetActive(rarity == EntityRarity::Legendary);

    std::string icon = cardData.IconPath.Str();
    if (icon.empty())
        if (const auto* type =
                Client::LocalConfigHolder::Default().VisualItemsConfig->GetSetupForType(cardData.Template->Type))
            icon = type->IconPlaceholderPath.Str();
    _objBallHolder->SetActive(cardData.IsBall());
    _imgGearIcon->Owner()->SetActive(!cardData.IsBall());
    (cardData.IsBall() ? _imgBallIcon : _imgGearIcon)->SetSprite(LoadItemSprite(icon));
    if (cardData.IsBeginnerItem())
        _lblLevel->SetText(
            Engine::ToUpper(Localization::GetTranslation(Client::Vocabulary::BALL_CATEGORY_NEWBIE).Str()));
    else
        ShowNumber(*_lblLevel, cardData.CurrentLevel);

    const auto ball = cardData.IsBall() ? FindBallVisual(cardData.Template->Id) : nullptr;
    const bool hasCover = ball && !ball->LegendaryImgBack.empty();
    _imgBackCover->Owner()->SetActive(hasCover);
    if (hasCover)
        _imgBackCover->SetSprite(LoadItemSprite(ball->LegendaryImgBack.Str()));
}

namespace {

/// Makes the card of an item. The answer is null for an item that this client does not know.
ItemCard MakeCard(const Client::EntityTemplatesHolder& templates, const Client::PlayerProfileData::ItemInfo& item)
{
    const auto itemTemplate = templates.GetTemplateById(item.TemplateID);
    if (!itemTemplate)
        return nullptr;
    const auto entity = itemTemplate->CreateEntity();
    if (auto* upgradeable = dynamic_cast<Shared::Messages::Entities::BaseUpgradeableEntity*>(entity.get()))
        upgradeable->Level = item.Level;
    return MakeItemCard(templates, itemTemplate, entity, /*isEquipped=*/true);
}

} // namespace

void ProfileMenuContentInventory::Setup(const ProfileContent& content)
{
    ShowNumber(*_lblEquipRate, content.Profile().EquipRate);
    const auto fill = [&](const Cells& cells, const auto& items) {
        size_t shown = 0;
        for (const auto& item : items)
            if (shown < cells.size())
                if (const ItemCard card = MakeCard(content.Services.TemplateHolder(), item))
                    cells[shown++]->Setup(*card);
        for (size_t i = 0; i < cells.size(); ++i)
            cells[i]->Owner()->SetActive(i < shown);
    };
    fill(_ballCells, content.Profile().Balls);
    fill(_gearCells, content.Profile().Gears);
}

// --- What the player has found

void ProfileMenuContentCollection::Setup(const ProfileContent& content)
{
    const Client::PlayerProfileData::Stat& stats = *content.Profile().PlayerStats;
    const std::tuple<Label*, EntityRarity, uint64_t> rows[] = {
        {_lblCommon.Get(), EntityRarity::Common, stats.EarnedCommonItems},
        {_lblRare.Get(), EntityRarity::Rare, stats.EarnedRareItems},
        {_lblEpic.Get(), EntityRarity::Epic, stats.EarnedEpicItems},
        {_lblLegendary.Get(), EntityRarity::Legendary, stats.EarnedLegendaryItems},
    };
    uint64_t allEarned = 0, all = 0;
    for (const auto& [label, rarity, earned] : rows) {
        const uint64_t total = content.Services.TemplateHolder().TotalItems(rarity);
        label->SetText(Format("{0} / {1}", earned, total));
        allEarned += earned;
        all += total;
    }
    _lblCollectedItems->SetText(Format("{0} / {1}", allEarned, all));
}

// --- The frame

void ProfileMenuControlHolder::Setup(ProfileViewType viewType)
{
    _objJournalTab->SetActive(viewType == ProfileViewType::Changeable);
    _imgProfileTab->SetColor(ColorOf(viewType));
}

void ProfileMenuControlHolder::PlayShowAnimation() { _windowAnimator->RunAnimation(); }

void ProfileMenuControlHolder::ForceEndAnimation() { _windowAnimator->ForceEndAnimation(); }

} // namespace UISystem
