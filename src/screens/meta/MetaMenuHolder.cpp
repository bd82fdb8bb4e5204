/*
 * Connects the main menu with the room menu and passes their choices on to whoever listens to the
 * holder's own events. The constructor creates both windows once and subscribes to them; after
 * that, showing and hiding only moves the same two windows in and out of the windows pool. Offers,
 * the wheel, the calendar and the message about missing silver all go through one helper, which
 * shows a notice with a title.
 */
#include "screens/meta/MetaMenuHolder.h"

#include "engine/base/Format.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/meta/MainMenuController.h"
#include "ui/windows/NoticeWindow.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

namespace {

std::shared_ptr<BaseController> ShowNotice(const std::string& title, const Engine::Action<>& onClose = {})
{
    const auto window = std::make_shared<NoticeWindow>(title);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // The callback is captured by copy, as the notice may be closed long after the caller's
    // reference is gone.
    window->OnWindowWasHidden.Add([onClose](BaseController&) { onClose(); });
    return window;
}

} // namespace

MetaMenuHolder::MetaMenuHolder(Client::CoreLoop::CoreServices& services)
    : _mainMenu(std::make_shared<MainMenuController>(services))
    , _roomMenu(std::make_shared<RoomMenuController>(services))
{
    _mainMenu->OnRoomsClick.Add({*this, &MetaMenuHolder::ShowRoomMenu});
    _roomMenu->OnPlay.Add({*this, &MetaMenuHolder::StartMatch});
    _roomMenu->OnNotEnoughSilverToPlayRoom.Add({*this, &MetaMenuHolder::OnNotEnoughSilver});
    _mainMenu->OnPracticeStart.Add({*this, &MetaMenuHolder::StartPractice});
}

void MetaMenuHolder::Show() { WindowsPool::Instance().ShowWindow(_mainMenu, WindowLayer::Default); }

void MetaMenuHolder::Hide()
{
    WindowsPool::Instance().HideWindow(_roomMenu);
    WindowsPool::Instance().HideWindow(_mainMenu);
}

void MetaMenuHolder::ShowRoomMenu() { WindowsPool::Instance().ShowWindow(_roomMenu, WindowLayer::Normal); }

void MetaMenuHolder::OnNotEnoughSilver(uint64_t missing)
{
    ShowNotice(Engine::Format("{0} silver is missing", missing));
}

void MetaMenuHolder::ShowSpecialOffer(Engine::Action<> onClose) { ShowNotice("Special offer", onClose); }

void MetaMenuHolder::ShowAdSpecialOffer(Engine::Action<> onClose)
{
    ShowNotice("Special offer for an advertisement", onClose);
}

// Hands back the notice itself, so that the caller can follow it through OnWindowWasHidden.
std::shared_ptr<BaseController> MetaMenuHolder::ShowWheelOfFortune() { return ShowNotice("Wheel of fortune"); }

std::shared_ptr<BaseController> MetaMenuHolder::ShowFreeCalendar() { return ShowNotice("Calendar of rewards"); }

} // namespace UISystem
