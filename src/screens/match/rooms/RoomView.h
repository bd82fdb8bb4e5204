#pragma once

#include <optional>

#include "core/services/Forward.h"
#include "engine/base/Color.h"
#include "engine/base/Subscriptions.h"
#include "model/entities/Entities.h"
#include "model/match/Rooms.h"
#include "screens/match/rooms/PinLayoutCell.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Graphic;
class Image;
class Label;
} // namespace Engine
namespace Client {
class PlayerData;
struct VisualRoomData;
} // namespace Client

namespace UISystem {

class AdConsumableButton;
class RoomConsumablesHolder;
class TooltipButton;
class UIButton;

/// Starts a match for the room's stake. In a locked room it tells the rating that opens it.
class RoomPlayButton final : public Engine::Behaviour {
public:
    UIButton* Button() const { return _button.Get(); }
    void ToEnabled(int32_t stake);
    void ToDisabledByRating(int32_t rating);
    void ToDisabledByCash(int32_t stake);
    /// Shows a glow around the button, while the player has boosters for the match.
    void SwitchShineOnConsumables(bool isOn);

    FIELDS(FIELD(_button), FIELD(_lblBet), FIELD(_lblUnlockCup), FIELD(_objPlayHolder), FIELD(_objUnlockHolder),
           FIELD(_shineObj), FIELD(_objOuterShine))

private:
    /// Shows the way to play, or what is needed for it.
    void ShowFace(bool isUnlocked);
    void SetAvailable(bool isAvailable);

    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Label> _lblBet;
    Engine::Ref<Engine::Label> _lblUnlockCup;
    Engine::Ref<Engine::SceneObject> _objPlayHolder;
    Engine::Ref<Engine::SceneObject> _objUnlockHolder;
    Engine::Ref<Engine::SceneObject> _shineObj; ///< The shine is seen while the button can be pressed.
    Engine::Ref<Engine::SceneObject> _objOuterShine;
};

/// Opens the choice of pins for a practice match. At first it only tells from which room on practice is possible.
class RoomPracticeButton final : public Engine::Behaviour {
public:
    UIButton* Button() const { return _button.Get(); }
    void SwitchBadge(bool isOn) { _objBadge->SetActive(isOn); }
    void ToEnabledState();
    void ToLockedState();
    void ToDisabledState();

    FIELDS(FIELD(_button), FIELD(_objFromTour), FIELD(_objBadge), FIELD(_lblPractice), FIELD(_imgBack))

private:
    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::SceneObject> _objFromTour;
    Engine::Ref<Engine::SceneObject> _objBadge;
    Engine::Ref<Engine::Label> _lblPractice;
    Engine::Ref<Engine::Graphic> _imgBack;
};

/// The art at the top of a room's card.
class RoomHeader final : public Engine::Behaviour {
public:
    void SetGray(bool isGray);

    FIELDS(FIELD(_image))

private:
    Engine::Ref<Engine::Graphic> _image;
};

/// A line on a card about how hard the room is.
class RoomRuleCell final : public Engine::Behaviour {
public:
    void SetTitle(std::string_view title);
    void SetValue(std::string_view value);

    FIELDS(FIELD(_lblTitle), FIELD(_lblValue))

private:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblValue;
};

/// The card of one room: its stakes, prizes and pins. A locked one is grey.
class RoomView final : public UIScrollViewCell {
public:
    using ConsumableType = Shared::Messages::Configs::ConsumableType;

    // Events tell the room's id, unless they say otherwise.
    Engine::Event<int32_t> OnPlayClick;
    Engine::Event<int32_t> OnPracticePlayClick;
    Engine::Event<int32_t> OnDebugPracticePlayClick;
    Engine::Event<int32_t> OnAudienceTooltipClicked;
    Engine::Event<int32_t> OnControlTooltipClicked;
    Engine::Event<int32_t> OnPinTooltipClicked;
    Engine::Event<> OnAdConsumableButtonClicked;
    Engine::Event<ConsumableType> OnConsumableIconClicked;

    /// The part of the menu's own state that its cards show.
    struct MenuState {
        bool IsAnyPracticeViewed = false;
        std::optional<ConsumableType> NextAdConsumable; ///< The booster that can be had for an advertisement.
        const Shared::Messages::Configs::PinLayoutConfig* PinLayouts = nullptr;
    };
    void Setup(const Shared::Messages::Configs::RoomGame& room, const Client::VisualRoomData* visual,
               const Client::PlayerData& player, const MenuState& menu);
    UIButton* GetPlayButton() const { return _btnPlay->Button(); }

    void ShowView(int priority) override;
    void HideView() override;
    void UpdatePageProgress(float progress) override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(HeaderObjectParent), FIELD(_scaledRoot), FIELD(_lblTitle),
           FIELD(_lblAudience), FIELD(_lblPrize), FIELD(_winRatingLbl), FIELD(_loseRatingLbl), FIELD(_btnPlay),
           FIELD(_consumableHolder), FIELD(_imgRatingSaver), FIELD(_imgRatingMultiplier), FIELD(_objRulesRoot),
           FIELD(_controlRule), FIELD(_pinsRule), FIELD(_btnAudienceTooltip), FIELD(_btnControlTooltip),
           FIELD(_btnPinTooltip), FIELD(_btnPractice), FIELD(_btnDebugPractice), FIELD(_btnAdConsumable),
           FIELD(_imgTopPanel), FIELD(_imgMainPanel), FIELD(_clrDisabled))

private:
    void ShowAudience(int32_t audience, float charisma);
    void ShowPinLayouts(const Shared::Messages::Configs::RoomGame& room,
                        const Shared::Messages::Configs::PinLayoutConfig* config);
    void ShowPractice(int32_t lastUnlockedRoom, bool isUnlocked, bool isAnyPracticeViewed);
    void ShowConsumables(const Client::PlayerData& player, bool isUnlocked, std::optional<ConsumableType> offered);
    void RaiseOnClick(UIButton& button, Engine::Event<int32_t>& event);
    void RaiseOnClick(TooltipButton& button, Engine::Event<int32_t>& event);

    Engine::Ref<Engine::SceneObject> HeaderObjectParent;
    Engine::Ref<Engine::SceneObject> HeaderObject;
    /// The card's content, which gets smaller the farther the card is from the middle.
    Engine::Ref<Engine::SceneObject> _scaledRoot;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblAudience;
    Engine::Ref<Engine::Label> _lblPrize;
    Engine::Ref<Engine::Label> _winRatingLbl;
    Engine::Ref<Engine::Label> _loseRatingLbl;
    Engine::Ref<RoomPlayButton> _btnPlay;
    Engine::Ref<RoomConsumablesHolder> _consumableHolder;
    Engine::Ref<Engine::SceneObject> _imgRatingSaver;
    Engine::Ref<Engine::SceneObject> _imgRatingMultiplier;
    Engine::Ref<Engine::SceneObject> _objRulesRoot;
    Engine::Ref<RoomRuleCell> _controlRule;
    Engine::Ref<RoomRuleCell> _pinsRule;
    Engine::Ref<TooltipButton> _btnAudienceTooltip;
    Engine::Ref<TooltipButton> _btnControlTooltip;
    Engine::Ref<TooltipButton> _btnPinTooltip;
    Engine::Ref<RoomPracticeButton> _btnPractice;
    Engine::Ref<UIButton> _btnDebugPractice;
    Engine::Ref<AdConsumableButton> _btnAdConsumable;
    Engine::Ref<Engine::Graphic> _imgTopPanel;
    Engine::Ref<Engine::Graphic> _imgMainPanel;
    Engine::Color _clrDisabled{0.42f, 0.4f, 0.55f, 1.0f};

    int32_t _roomId = 0;
    /// The cells are kept for later use, so that their number never falls.
    std::vector<Engine::Ref<PinLayoutCell>> _pinLayoutCells;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
