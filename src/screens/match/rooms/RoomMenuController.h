#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "core/services/Forward.h"
#include "model/entities/Entities.h"
#include "ui/scroll/ScrollViewData.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

class SoundBehaviour;
namespace Engine {
class Image;
}
namespace Shared::Messages::Configs {
struct PinLayoutConfig;
struct RoomGame;
struct RoomsConfig;
} // namespace Shared::Messages::Configs

namespace UISystem {

class PrepareMatchController;
class SelectPinLayoutPopupController;
class UIButton;
class UIDynamicScrollView;

class RoomMenuView final : public BaseView {
public:
    Engine::Ref<UIDynamicScrollView> _roomScroll;
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<SoundBehaviour> _scrollSoundHolder;
    Engine::Ref<Engine::Image> _backgroundImg;

    FIELDS(FIELDS_OF(BaseView), FIELD(_roomScroll), FIELD(_btnClose), FIELD(_scrollSoundHolder), FIELD(_backgroundImg))
};

/// The window in which the player chooses a lane for the next match. Each room has a card, which is one page of a list.
class RoomMenuController final : public WindowController<RoomMenuView>,
                                 public IScrollViewDataSource,
                                 public IScrollViewDelegate {
public:
    Engine::Event<> OnPlay; ///< A match was found.
    Engine::Event<int32_t, const Engine::Text&> OnPlayPractice; ///< Tells the room and the pin layout.
    Engine::Event<uint64_t> OnNotEnoughSilverToPlayRoom; ///< Tells how much silver is missing.

    explicit RoomMenuController(Client::CoreLoop::CoreServices& services);
    ~RoomMenuController() override;

    /// Gives the button of the card in the middle, or null while there is none.
    UIButton* GetCurrentRoomPlayButton() const;
    /// Stops waiting for any match, also for one that the player has cancelled, and that the server may begin all the
    /// same.
    void StopWaitingForMatch();

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using ConsumableType = Shared::Messages::Configs::ConsumableType;

    int StartingCard() const;
    /// Finds the booster that the cards offer for an advertisement.
    void OnConsumablesUpdated();

    void HandlePlayClick(int32_t roomId);
    void HandlePracticeClick(int32_t roomId);
    void ShowPinLayouts(int32_t roomId);
    void HandlePracticePinLayoutSelected(int32_t roomId, const Engine::Text& pinLayoutId);
    void HandleAudienceTooltipClick(int32_t roomId) { TrackRoom("rooms_audience", roomId); }
    void HandleControlTooltipClick(int32_t roomId) { TrackRoom("rooms_control", roomId); }
    void HandlePinTooltipClick(int32_t roomId) { TrackRoom("rooms_pins", roomId); }
    void HandleAdConsumableClick();
    void HandleConsumableIconClick(ConsumableType type);
    void TrackRoom(const char* event, int32_t roomId) const;
    void OnMatchFound();
    void OnMatchCancel();

    Client::CoreLoop::CoreServices& _services;
    std::shared_ptr<PrepareMatchController> _prepareMatchController;
    /// The window that was made for this showing.
    std::shared_ptr<SelectPinLayoutPopupController> _selectPinLayoutController;
    std::optional<ConsumableType> _nextConsumableType; ///< The booster that is offered on the cards.
    /// The config of the rooms, which is null while the window is hidden.
    std::shared_ptr<Shared::Messages::Configs::RoomsConfig> _roomsConfig;
    /// There is a card for each room, in this order.
    std::vector<std::shared_ptr<Shared::Messages::Configs::RoomGame>> _rooms;
    /// The config of the pin layouts, which is null while the window is hidden.
    std::shared_ptr<Shared::Messages::Configs::PinLayoutConfig> _pinLayoutConfig;
};

} // namespace UISystem
