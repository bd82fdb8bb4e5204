/*
 * Joins the main menu's buttons and the room menu to events for its owner. The room menu's
 * controller is created once and lives as long as this one, while the subscriptions are made at
 * each showing and dropped before hiding.
 */
#include "screens/meta/MainMenuController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "screens/match/rooms/RoomMenuController.h"

namespace UISystem {

MainMenuController::MainMenuController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _roomMenuController(std::make_shared<RoomMenuController>(services))
{
}

MainMenuController::~MainMenuController() = default;

void MainMenuController::OnWindowDidShow()
{
    MainMenuView& view = *LocalView();
    _subscriptions.Add(view.BtnPlay->Command().OnClick, {*this, &MainMenuController::OnPlay});
    _subscriptions.Add(view.BtnPractice->Command().OnClick, {*this, &MainMenuController::OnPractice});
    _subscriptions.Add(_roomMenuController->OnPlay, [this] { OnMatchStart.Raise(); });
    _subscriptions.Add(_roomMenuController->OnNotEnoughSilverToPlayRoom,
                       [this](uint64_t missing) { OnNotEnoughSilverToPlayRoom.Raise(missing); });
}

void MainMenuController::OnWindowWillHide()
{
    // Clearing comes first, so nothing the room menu raises while it is hidden is passed on. It
    // also keeps the next showing from subscribing twice.
    _subscriptions.Clear();
    WindowsPool::Instance().HideWindow(_roomMenuController);
}

void MainMenuController::ShowRoomMenu()
{
    WindowsPool::Instance().ShowWindow(_roomMenuController, WindowLayer::Normal);
}

void MainMenuController::OnPractice(UIButton& /*button*/)
{
    // Practice needs a room id of at least 1: a stored 0 becomes 1, and 4 stays 4.
    OnPracticeStart.Raise(std::max(_services.PlayerData().LastUnlockerRoomId().Get(), 1));
}

} // namespace UISystem
