#include "screens/match/rooms/RoomView.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/ProjectConfiguration.h"
#include "match_rules/Audience.h"
#include "model/match/PinLayouts.h"
#include "resources/ResourceSystem.h"
#include "screens/match/AdConsumableButton.h"
#include "screens/system/RoomConsumables.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
using Engine::Color;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Configs::RoomGame;

namespace UISystem {

namespace {

constexpr const char* PIN_LAYOUT_CELL_PATH = "Assets/AssetBundles/Prefabs/Room/PinLayout.prefab";

} // namespace

// --- The button that starts a match

void RoomPlayButton::ShowFace(bool isUnlocked)
{
    _objPlayHolder->SetActive(isUnlocked);
    _objUnlockHolder->SetActive(!isUnlocked);
}

void RoomPlayButton::SetAvailable(bool isAvailable)
{
    _shineObj->SetActive(isAvailable);
    _button->SetAvailable(isAvailable);
    _button->SetState(isAvailable ? ButtonState::Normal : ButtonState::Locked);
}

void RoomPlayButton::ToEnabled(int32_t stake)
{
    ShowFace(/*isUnlocked=*/true);
    SetAvailable(true);
    _lblBet->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(stake)));
}

void RoomPlayButton::ToDisabledByRating(int32_t rating)
{
    ShowFace(/*isUnlocked=*/false);
    SetAvailable(false);
    _lblUnlockCup->SetText(std::to_string(rating));
}

void RoomPlayButton::ToDisabledByCash(int32_t stake)
{
    ShowFace(/*isUnlocked=*/true);
    SetAvailable(false);
    _lblBet->SetText(std::to_string(stake));
}

void RoomPlayButton::SwitchShineOnConsumables(bool isOn) { _objOuterShine->SetActive(isOn); }

// --- The one for a match alone

void RoomPracticeButton::ToEnabledState()
{
    _button->SetEnable(true);
    _objFromTour->SetActive(false);
    Engine::GrayEffect::Switch(*_imgBack->Owner(), false);
    _imgBack->SetColor(Color::WHITE);
    _lblPractice->SetColor(Color::WHITE);
}

void RoomPracticeButton::ToLockedState()
{
    constexpr float FAINT = 0.5f;
    ToEnabledState();
    _button->SetEnable(false);
    _objFromTour->SetActive(true);
    _imgBack->SetColor(Color::WHITE.WithAlpha(FAINT));
    _lblPractice->SetColor(Color::WHITE.WithAlpha(FAINT));
}

void RoomPracticeButton::ToDisabledState()
{
    ToEnabledState();
    _button->SetEnable(false);
    Engine::GrayEffect::Switch(*_imgBack->Owner(), true);
    _lblPractice->SetColor({0.75f, 0.75f, 0.75f, 1.0f});
}

// --- What stands on the card

void RoomHeader::SetGray(bool isGray) { Engine::GrayEffect::Switch(*_image->Owner(), isGray); }

void RoomRuleCell::SetTitle(std::string_view title) { _lblTitle->SetText(title); }

void RoomRuleCell::SetValue(std::string_view value) { _lblValue->SetText(value); }

// --- The card

void RoomView::Setup(const RoomGame& room, const Client::VisualRoomData* visual, const Client::PlayerData& player,
                     const MenuState& menu)
{
    _roomId = room.RoomId;
    const auto& unlockedRooms = player.UnlockedRooms().Get();
    const bool isUnlocked = std::ranges::find(unlockedRooms, room.RoomId) != unlockedRooms.end();

    _imgTopPanel->SetColor(isUnlocked && visual ? visual->TopPanelColor : _clrDisabled);
    _imgMainPanel->SetColor(isUnlocked && visual ? visual->MainPanelColor : _clrDisabled);
    _lblTitle->SetText(Localization::Format(Client::Vocabulary::TOUR_LOC_KEY, room.RoomId));
    ShowAudience(room.Audience, player.PlayerItemStats().Charisma().Get());
    _winRatingLbl->SetText("+" + std::to_string(room.WinRating));
    _loseRatingLbl->SetText("-" + std::to_string(room.LooseRating));
    _lblPrize->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(room.WinSilver)));
    if (isUnlocked)
        _btnPlay->ToEnabled(room.BuyInSilver);
    else
        _btnPlay->ToDisabledByRating(room.EnterRating);

    const std::string level = Localization::GetTranslation("LabelRoomMenuLevel").Str() + std::to_string(room.RoomId);
    _controlRule->SetValue(level);
    _pinsRule->SetValue(level);
    ShowPinLayouts(room, menu.PinLayouts);
    ShowPractice(player.LastUnlockerRoomId().Get(), isUnlocked, menu.IsAnyPracticeViewed);
    ShowConsumables(player, isUnlocked, menu.NextAdConsumable);

    if (HeaderObject)
        HeaderObject->DestroyNow();
    if (!visual || !visual->HeaderAsset)
        return;
    HeaderObject = Engine::Instantiate(*visual->HeaderAsset, HeaderObjectParent.Get());
    if (auto* header = HeaderObject->FindBehaviour<RoomHeader>())
        header->SetGray(!isUnlocked);
}

void RoomView::ShowAudience(int32_t audience, float charisma)
{
    const int32_t bonus = Client::CharismaBonus(audience, charisma);
    _lblAudience->SetText(std::to_string(int64_t{audience} + bonus));
    _lblAudience->SetColor(bonus == 0 ? Color::WHITE : Color::FromBytes(0x62, 0xE5, 0x8C));
    _btnAudienceTooltip->Description = bonus == 0
        ? Localization::GetTranslation("RoomMenuPotentialFollowersWithoutC").Str()
        : Localization::Format("RoomMenuPotentialFollowersWithC", bonus);
}

void RoomView::ShowPinLayouts(const RoomGame& room, const Shared::Messages::Configs::PinLayoutConfig* config)
{
    for (const auto& cell : _pinLayoutCells)
        cell->Owner()->SetActive(false);
    for (size_t i = 0; i < room.PinLayouts.size(); ++i) {
        if (i == _pinLayoutCells.size()) {
            const auto* original = ResourceSystem::Instance()->LoadAsset<Engine::SceneObject>(PIN_LAYOUT_CELL_PATH);
            if (!original)
                return;
            Engine::SceneObject& object = Engine::Instantiate(*original, _objRulesRoot.Get());
            _pinLayoutCells.emplace_back(object.FindBehaviour<PinLayoutCell>());
        }
        _pinLayoutCells[i]->Owner()->SetActive(true);
        _pinLayoutCells[i]->SetupPattern(room.PinLayouts[i]->LayoutID, config);
    }
}

void RoomView::ShowPractice(int32_t lastUnlockedRoom, bool isUnlocked, bool isAnyPracticeViewed)
{
    constexpr int32_t FROM_ROOM = 2;
    const bool isOpen = lastUnlockedRoom >= FROM_ROOM;
    if (!isUnlocked)
        _btnPractice->ToDisabledState();
    else if (isOpen)
        _btnPractice->ToEnabledState();
    else
        _btnPractice->ToLockedState();
    _btnPractice->SwitchBadge(isUnlocked && isOpen && !isAnyPracticeViewed);
    _btnDebugPractice->Owner()->SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
}

void RoomView::ShowConsumables(const Client::PlayerData& player, bool isUnlocked, std::optional<ConsumableType> offered)
{
    const Client::ConsumablesData& owned = player.ConsumablesData();
    _consumableHolder->Clear();
    if (isUnlocked && owned.Consumables())
        _consumableHolder->Setup(owned.Consumables()->Consumables, /*showsZero=*/false);
    const bool isOffered = isUnlocked && offered && !owned.GetFirstThrowConsumable();
    _btnAdConsumable->Owner()->SetActive(isOffered);
    if (isOffered) {
        const auto* look = Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(*offered);
        _btnAdConsumable->SetIcon(look ? look->SmallIcon : nullptr);
    }
    _btnPlay->SwitchShineOnConsumables(isUnlocked && owned.HasAnyConsumable());
    _imgRatingSaver->SetActive(isUnlocked && owned.HasConsumableForType(ConsumableType::RatingSaver));
    _imgRatingMultiplier->SetActive(isUnlocked && owned.HasConsumableForType(ConsumableType::RatingMultiplyer));
}

void RoomView::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    RaiseOnClick(*GetPlayButton(), OnPlayClick);
    RaiseOnClick(*_btnPractice->Button(), OnPracticePlayClick);
    RaiseOnClick(*_btnDebugPractice, OnDebugPracticePlayClick);
    RaiseOnClick(*_btnAudienceTooltip, OnAudienceTooltipClicked);
    RaiseOnClick(*_btnControlTooltip, OnControlTooltipClicked);
    RaiseOnClick(*_btnPinTooltip, OnPinTooltipClicked);
    _subscriptions.Add(_btnAdConsumable->Button().Command().OnClick,
                       [this](UIButton&) { OnAdConsumableButtonClicked.Raise(); });
    _subscriptions.Add(_consumableHolder->OnConsumableIconClick,
                       [this](ConsumableType type) { OnConsumableIconClicked.Raise(type); });
}

void RoomView::RaiseOnClick(UIButton& button, Engine::Event<int32_t>& event)
{
    _subscriptions.Add(button.Command().OnClick, [this, &event](UIButton&) { event.Raise(_roomId); });
}

void RoomView::RaiseOnClick(TooltipButton& button, Engine::Event<int32_t>& event)
{
    _subscriptions.Add(button.OnTooltipClick, [this, &event] { event.Raise(_roomId); });
}

void RoomView::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

void RoomView::UpdatePageProgress(float progress)
{
    const float scale = 1.0f - 0.2f * std::min(std::abs(progress), 1.0f);
    _scaledRoot->SetLocalScale({scale, scale, scale});
}

} // namespace UISystem
