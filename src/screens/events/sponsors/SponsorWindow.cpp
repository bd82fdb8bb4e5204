/*
 * Shows a scrolling chain of fame levels with their sponsors and daily chests, plays a video over
 * it, and fills a separate contract window. The scroll view asks the controller for the number of
 * cells and for their content by index; the controller gathers this from two configs and the
 * player's data, and the cell merely switches its labels, pictures and lines. Both configs are
 * fetched once, in the constructor, and are checked for null where they are first needed. The
 * contract window shares no state with the chain: it is filled from outside after it is shown, and
 * it raises an event when the player signs.
 */
#include "screens/events/sponsors/SponsorWindow.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ShortStat.h"
#include "core/services/CoreServices.h"
#include "model/entities/ChestTemplates.h"
#include "model/fame/FameLevels.h"
#include "model/fame/Sponsors.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/events/PlayerFame.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/UIUtils.h"

using Client::ConfigLocator;
using Client::EntityTemplatesHolder;
using Client::Localization;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Sponsors::SponsorTemplate;

namespace UISystem {

namespace {

constexpr const char* UNKNOWN_REWARD = "Assets/AssetBundles/Textures/UI/Sponsors/ICN_unknown_sponsor.png";

} // namespace

// --- A level

void SponsorCell::SetupMain(const Contents& contents)
{
    // Common sets 0 rather than being left out, so that a cell that was filled before for a rarer
    // level loses its old shift of hue.
    if (contents.Rarity == EntityRarity::Epic)
        _hsvBack->Hue = -0.465f;
    else if (contents.Rarity == EntityRarity::Rare)
        _hsvBack->Hue = 0.187f;
    else if (contents.Rarity == EntityRarity::Common)
        _hsvBack->Hue = 0.0f;
    _lblFameLevel->SetText(contents.FameLevel);
    _lblFollowers->SetText(UIUtils::KiloFormatWithoutSpace(contents.Followers));

    // Only the Default state reveals the sponsor. The parent of the logo is switched, not just the
    // image, so that whatever surrounds the logo disappears with it.
    const bool isKnown = contents.State == SponsorState::Default;
    _imgSponsorLogo->SetSprite(contents.Logo);
    _imgSponsorLogo->Owner()->Parent()->SetActive(isKnown);
    _lblSponsorName->SetText(isKnown ? contents.Sponsor.Str() : std::string());
    _imgSecretSponsor->SetActive(contents.State == SponsorState::SecretSponsor);
    _objNoSponsor->SetActive(contents.State == SponsorState::NoSponsor);
    _imgReward->SetSprite(contents.Reward);
    // A secret sponsor still shows its reward. The picture is hidden only for the level without a
    // sponsor or when there is no sprite.
    _imgReward->Owner()->Parent()->SetActive(contents.State != SponsorState::NoSponsor && contents.Reward);
}

// Draws the cell's part of the chain, which is lit up to the player's own level. With five levels
// and the third reached, cells 1 to 3 light their followers, 1 and 2 light the line onwards, 2 and
// 3 the line back, and 3 alone has the shine. The lit chain thus stops at cell 3, while its plain
// line goes on to cell 4.
void SponsorCell::SetupState(bool isFirstLevel, bool isLastLevel, bool isOwnedLevel, bool isLastOwnedLevel)
{
    _imgFollowersShine->SetActive(isOwnedLevel);
    _shine->SetActive(isLastOwnedLevel);
    _linePrevious->SetActive(!isFirstLevel);
    _linePreviousShine->SetActive(!isFirstLevel && isOwnedLevel);
    _lineNext->SetActive(!isLastLevel);
    _lineNextShine->SetActive(!isLastLevel && isOwnedLevel && !isLastOwnedLevel);
}

// --- All levels

SponsorWindowController::SponsorWindowController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _fameLevelConfig(ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>())
    , _sponsorsConfig(ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>())
{
}

// The panel starts hidden, but the player is given its texture and prepared here, ahead of the
// first tap on the info button. The controller passes itself to the scroll view both as data
// source and as delegate.
void SponsorWindowController::OnWindowDidShow()
{
    SponsorWindowView& view = *LocalView();
    view._objVideoPanel->SetActive(false);
    view._imgVideo->SetTexture(view._videoPlayer->Target());
    view._videoPlayer->Prepare();
    view._scrollView->Setup(*this, *this);
    view._scrollView->ResetScroll();
    CloseWith({view._btnClose});
    _subscriptions.Add(view._btnInfo->Command().OnClick, {*this, &SponsorWindowController::ShowVideo});
    _subscriptions.Add(view._btnVideoBack->Command().OnClick, {*this, &SponsorWindowController::HideVideo});
}

// Counterpart of the Setup call in OnWindowDidShow, which fills the scroll view anew each time the
// window is shown.
void SponsorWindowController::OnWindowWillHide() { LocalView()->_scrollView->Clear(); }

// Without a config there are 0 cells. UpdateCellAtIndex relies on this: it uses the config
// unchecked and expects an index below this count.
int SponsorWindowController::GetCellsCount()
{
    return _fameLevelConfig ? static_cast<int>(_fameLevelConfig->FameLevels.size()) : 0;
}

void SponsorWindowController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    auto* row = dynamic_cast<SponsorCell*>(&cell);
    if (!row)
        return;
    const auto& level = *_fameLevelConfig->FameLevels[static_cast<size_t>(index)];
    const auto sponsor = GetSponsorForFameLevel(level.Id);
    // The player's level follows from the number of followers. If none is found, reached is 0, and
    // every level with a positive Id counts as still ahead.
    const auto current = _fameLevelConfig->GetFameLevel(Client::ShortStatOf(_services.PlayerData()).Followers);
    const int32_t reached = current ? current->Id : 0;

    // The title has one word a line.
    std::string title = Localization::GetTranslation(level.Title).Str();
    std::ranges::replace(title, ' ', '\n');
    using State = SponsorCell::SponsorState;
    // The order of the conditions matters: the first cell has no sponsor even if one is found for
    // it. With level 3 reached, level 4 stays secret although its sponsor may be known, and level
    // 2 shows its sponsor unless none was found.
    SponsorCell::Contents contents{.Rarity = Client::PlayerFame::GetRarityForFameLevel(level.Id),
                                   .FameLevel = title,
                                   .Followers = level.Followers,
                                   .Reward = RewardOf(sponsor.get()),
                                   .State = index == 0                  ? State::NoSponsor
                                       : reached < level.Id || !sponsor ? State::SecretSponsor
                                                                        : State::Default};
    // Logo and name are filled in for secret sponsors too; SetupMain keeps them out of sight.
    if (sponsor) {
        contents.Logo = LoadItemSprite(EntityTemplatesHolder::GetPathToSponsorIcon(sponsor->Icon));
        contents.Sponsor = Localization::GetTranslation(sponsor->Name);
    }
    row->SetupMain(contents);
    row->SetupState(index == 0, index == GetCellsCount() - 1, reached >= level.Id, reached == level.Id);
}

// The sponsor that the player selected for the level comes first. Only if the config has none for
// that selection is a template looked up by its fame level. The result can be null, so callers
// have to check it.
std::shared_ptr<SponsorTemplate> SponsorWindowController::GetSponsorForFameLevel(int32_t levelId) const
{
    if (!_sponsorsConfig)
        return nullptr;
    if (const auto signedOne =
            _sponsorsConfig->GetSponsor(Client::PlayerFame::SelectedSponsor(_services.PlayerData(), levelId)))
        return signedOne;
    return Shared::Messages::FindBy(_sponsorsConfig->SponsorsTemplates, &SponsorTemplate::FameLevel, levelId);
}

/// Gives the picture of the box that the sponsor gives each day.
std::shared_ptr<Engine::Sprite> SponsorWindowController::RewardOf(const SponsorTemplate* sponsor) const
{
    const int32_t room = _services.PlayerData().LastUnlockerRoomId().Get();
    const std::string icon =
        sponsor ? _services.TemplateHolder().GetLook(sponsor->DailyChestId, room).IconPath : std::string();
    // An empty path, from a missing sponsor or from a look without an icon, leads to the picture
    // of the unknown reward.
    return LoadItemSprite(icon.empty() ? UNKNOWN_REWARD : icon);
}

void SponsorWindowController::ShowVideo(UIButton& /*button*/)
{
    LocalView()->_objVideoPanel->SetActive(true);
    LocalView()->_videoPlayer->Play();
}

// Undoes ShowVideo in the opposite order, so the player stops before its panel is hidden.
void SponsorWindowController::HideVideo(UIButton& /*button*/)
{
    LocalView()->_videoPlayer->Stop();
    LocalView()->_objVideoPanel->SetActive(false);
}

// --- A contract

void NewSponsorContractWindowController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->_btnSign->Command().OnClick, [this](UIButton&) { OnSignClicked.Raise(); });
    // The extra quests stay hidden until Setup shows them. A Setup made before this point would
    // have them hidden again.
    SwitchExtraQuests(false);
}

void NewSponsorContractWindowController::Setup(std::string_view sponsorName,
                                               std::shared_ptr<Engine::Sprite> sponsorIcon,
                                               std::shared_ptr<Engine::Sprite> rewardIcon)
{
    const NewSponsorContractWindowView& view = *LocalView();
    view._lblSponsorName->SetText(sponsorName);
    view._imgSponsorIcon->SetSprite(std::move(sponsorIcon));
    view._imgRewardIcon->SetSprite(std::move(rewardIcon));
    SwitchExtraQuests(true);
}

void NewSponsorContractWindowController::SwitchExtraQuests(bool shown)
{
    for (const auto& quest : LocalView()->_extraQuests)
        quest->SetActive(shown);
}

} // namespace UISystem
