#include "screens/match/rooms/RoomMenuController.h"

#include <algorithm>
#include <iterator>

#include "core/data/ConfigLocator.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/ui/Image.h"
#include "foundation/sound/SoundBehaviour.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/events/LavaEvent.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/match/AdConsumableButton.h"
#include "screens/match/PracticeModule.h"
#include "screens/match/rooms/PrepareMatchController.h"
#include "screens/match/rooms/RoomView.h"
#include "screens/match/rooms/SelectPinLayoutPopupController.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Client::ConfigLocator;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Configs::PinLayoutConfig;
using Shared::Messages::Configs::RoomGame;
using Shared::Messages::Configs::RoomsConfig;
using Shared::Messages::Models::Prototypes::LavaEvent::LavaEventState;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

namespace {

constexpr const char* BACKGROUND_PATH = "Assets/AssetBundles/Textures/Rooms/MM_back.jpg";
constexpr const char* LAVA_BACKGROUND_PATH = "Assets/AssetBundles/Textures/Rooms/PIC_event_loading_room.png";

/// Gives the look of a room, or null when this version has none.
const Client::VisualRoomData* LookOf(const std::shared_ptr<RoomGame>& room)
{
    return Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(room->RoomId);
}

} // namespace

RoomMenuController::RoomMenuController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _prepareMatchController(std::make_shared<PrepareMatchController>(services))
{
}

RoomMenuController::~RoomMenuController() = default;

void RoomMenuController::OnWindowDidShow()
{
    _roomsConfig = ConfigLocator::BorrowTypedConfig<RoomsConfig>();
    _pinLayoutConfig = ConfigLocator::BorrowTypedConfig<PinLayoutConfig>();
    // The server may already have rooms that only a later version can show.
    if (_roomsConfig)
        std::ranges::copy_if(_roomsConfig->RoomsGame, std::back_inserter(_rooms), &LookOf);
    if (_pinLayoutConfig)
        for (const auto& room : _rooms)
            std::erase_if(room->PinLayouts.Items(),
                          [this](const auto& rack) { return !_pinLayoutConfig->GetLayout(rack->LayoutID); });
    RoomMenuView& view = *LocalView();
    UIDynamicScrollView& scroll = *view._roomScroll;
    scroll.Setup(*this, *this);
    scroll.ResetScroll();
    scroll.ScrollToIndex(StartingCard(), /*animated=*/false);
    _services.PracticeModule().ClearPracticeInfo();
    _subscriptions.Add(scroll.OnScrollDragEnd, [sound = view._scrollSoundHolder] {
        if (sound)
            sound->Play();
    });

    CloseWith({view._btnClose});
    view._btnClose->Owner()->SetActive(!_services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Fifth));
    _subscriptions.Add(_services.PlayerData().ConsumablesData().OnConsumablesUpdated,
                       {*this, &RoomMenuController::OnConsumablesUpdated});
    _subscriptions.Add(_services.AdIntegration().AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::Consumable)
            OnConsumablesUpdated();
    });
    OnConsumablesUpdated();

    const auto& lava = _services.PlayerData().LavaEvent().Get();
    const bool isLavaOn = lava && lava->State == LavaEventState::Started;
    view._backgroundImg->SetSprite(
        ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(isLavaOn ? LAVA_BACKGROUND_PATH : BACKGROUND_PATH));
}

void RoomMenuController::OnWindowWillHide()
{
    _selectPinLayoutController.reset();
    if (RoomMenuView* view = LocalView())
        view->_roomScroll->Clear();
    _rooms.clear();
    _roomsConfig.reset();
    _pinLayoutConfig.reset();
}

/// Gives the card of the last practice's room, or else of the dearest room that the player can pay.
int RoomMenuController::StartingCard() const
{
    const Client::PracticeModule& practice = _services.PracticeModule();
    if (practice.HasPracticeInfo()) {
        const auto practised =
            std::ranges::find_if(_rooms, [&](const auto& room) { return room->RoomId == practice.RoomId(); });
        if (practised != _rooms.end())
            return static_cast<int>(practised - _rooms.begin());
    }
    const auto& player = _services.PlayerData();
    const auto& unlocked = player.UnlockedRooms().Get();
    int best = 0;
    int32_t bestStake = 0;
    for (size_t i = 0; i < _rooms.size(); ++i) {
        const int32_t stake = _rooms[i]->BuyInSilver;
        const bool isUnlocked = std::ranges::find(unlocked, _rooms[i]->RoomId) != unlocked.end();
        if (!isUnlocked || stake <= bestStake || player.CurrenrySilver().Get() < static_cast<uint64_t>(stake))
            continue;
        bestStake = stake;
        best = static_cast<int>(i);
    }
    return best;
}

UIButton* RoomMenuController::GetCurrentRoomPlayButton() const
{
    const RoomMenuView* view = LocalView();
    if (!view)
        return nullptr;
    const UIDynamicScrollView& scroll = *view->_roomScroll;
    const auto* card = dynamic_cast<RoomView*>(scroll.GetCellForIndex(scroll.CurrentPageIndex()));
    return card ? card->GetPlayButton() : nullptr;
}

// --- The cards

int RoomMenuController::GetCellsCount() { return static_cast<int>(_rooms.size()); }

void RoomMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const auto& room = _rooms[static_cast<size_t>(index)];
    dynamic_cast<RoomView&>(cell).Setup(
        *room, LookOf(room), _services.PlayerData(),
        {_services.PracticeModule().IsAnyPracticeViewed(), _nextConsumableType, _pinLayoutConfig.get()});
}

void RoomMenuController::CellWillDraw(UIScrollViewCell& cell)
{
    auto& room = dynamic_cast<RoomView&>(cell);
    cell.Handlers.Add(room.OnPlayClick, {*this, &RoomMenuController::HandlePlayClick});
    cell.Handlers.Add(room.OnPracticePlayClick, {*this, &RoomMenuController::HandlePracticeClick});
    cell.Handlers.Add(room.OnDebugPracticePlayClick, {*this, &RoomMenuController::ShowPinLayouts});
    cell.Handlers.Add(room.OnAudienceTooltipClicked, {*this, &RoomMenuController::HandleAudienceTooltipClick});
    cell.Handlers.Add(room.OnControlTooltipClicked, {*this, &RoomMenuController::HandleControlTooltipClick});
    cell.Handlers.Add(room.OnPinTooltipClicked, {*this, &RoomMenuController::HandlePinTooltipClick});
    cell.Handlers.Add(room.OnAdConsumableButtonClicked, {*this, &RoomMenuController::HandleAdConsumableClick});
    cell.Handlers.Add(room.OnConsumableIconClicked, {*this, &RoomMenuController::HandleConsumableIconClick});
}

// --- Boosters

void RoomMenuController::OnConsumablesUpdated()
{
    const bool wasOffered = std::exchange(_nextConsumableType, FindAdConsumable(_services)).has_value();
    if (wasOffered != _nextConsumableType.has_value()
        || _services.PlayerData().ConsumablesData().IsConsumablesForFirstThrowChanged())
        LocalView()->_roomScroll->ReloadData();
}

void RoomMenuController::HandleAdConsumableClick()
{
    _services.ClientAnalytic().TrackEvent("cons_watch", {{"cons_watch_source", "room_menu"}});
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::Consumable);
}

void RoomMenuController::HandleConsumableIconClick(ConsumableType type)
{
    _services.ClientAnalytic().TrackEvent("rooms_booster", {{"booster_type", std::string(Engine::EnumName(type))}});
    const auto* look = Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(type);
    if (!look)
        return;
    const auto info = std::make_shared<ConsumableInfoWindowController>();
    WindowsPool::Instance().ShowWindow(info, Layer());
    info->Setup(look->Name, look->Description, look->BigIcon);
}

// --- Practice

void RoomMenuController::TrackRoom(const char* event, int32_t roomId) const
{
    _services.ClientAnalytic().TrackEvent(event, {{"room_id", roomId}});
}

void RoomMenuController::HandlePracticeClick(int32_t roomId)
{
    TrackRoom("rooms_practice", roomId);
    _services.PracticeModule().SetAnyPracticeViewed(true);
    LocalView()->_roomScroll->ReloadData(); // The badges disappear.
    ShowPinLayouts(roomId);
}

void RoomMenuController::ShowPinLayouts(int32_t roomId)
{
    if (!_selectPinLayoutController) {
        _selectPinLayoutController = std::make_shared<SelectPinLayoutPopupController>(_services);
        _selectPinLayoutController->OnPracticePlayClick.Add(
            {*this, &RoomMenuController::HandlePracticePinLayoutSelected});
    }
    WindowsPool::Instance().ShowWindow(_selectPinLayoutController, WindowLayer::High);
    _selectPinLayoutController->Setup(roomId);
}

void RoomMenuController::HandlePracticePinLayoutSelected(int32_t roomId, const Engine::Text& pinLayoutId)
{
    OnPlayPractice.Raise(roomId, pinLayoutId);
}

// --- The way into a match

void RoomMenuController::HandlePlayClick(int32_t roomId)
{
    const auto& player = _services.PlayerData();
    _services.ClientAnalytic().TrackFirstSteps("rooms_play", {{"room_id", roomId}});
    const auto room = _roomsConfig->GetRoomData(roomId);
    const uint64_t silver = player.CurrenrySilver().Get();
    const auto stake = static_cast<uint64_t>(std::max(room->BuyInSilver, 0));
    if (silver < stake) {
        OnNotEnoughSilverToPlayRoom.Raise(stake - silver);
        return;
    }
    StopWaitingForMatch();
    _prepareMatchController->SelectedRoomId = roomId;
    WindowsPool::Instance().ShowWindow(_prepareMatchController, WindowLayer::High);
    _prepareMatchController->OnMatchFound.Add({*this, &RoomMenuController::OnMatchFound});
    _prepareMatchController->OnCancelMatch.Add({*this, &RoomMenuController::OnMatchCancel});
}

void RoomMenuController::OnMatchFound()
{
    StopWaitingForMatch();
    OnPlay.Raise();
}

void RoomMenuController::OnMatchCancel()
{
    _prepareMatchController->HideWindow(); // The server may still come with a match.
}

void RoomMenuController::StopWaitingForMatch()
{
    _prepareMatchController->OnMatchFound.Remove({*this, &RoomMenuController::OnMatchFound});
    _prepareMatchController->OnCancelMatch.Remove({*this, &RoomMenuController::OnMatchCancel});
    _services.NetworkLayer().UnRegisterAllHandlers(_prepareMatchController.get());
}

} // namespace UISystem
