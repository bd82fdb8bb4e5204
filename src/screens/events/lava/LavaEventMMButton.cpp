#include "screens/events/lava/LavaEventMMButton.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/events/LavaEvent.h"
#include "network/NetworkLayer.h"
#include "screens/events/EventModule.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;

namespace UISystem {

void LavaEventMMButton::Setup(Client::CoreLoop::CoreServices& services)
{
    Hide();
    _services = &services;
    _mainWindow = std::make_shared<LavaEventMainWindowController>(services);
    _endWindow = std::make_shared<LavaEventEndWindowController>(services);
    _startWindow = std::make_shared<LavaEventStartWindowController>(services);
    _countdown = std::make_unique<LavaEventCountdown>();
    _countdown->Start(services.PlayerData(), *_timerLbl);
    _subscriptions.Add(_button->Command().OnClick, {*this, &LavaEventMMButton::HandleClick});
    _subscriptions.Add(_startWindow->OnStartPressed, {*this, &LavaEventMMButton::StartEvent});
    Bind(_subscriptions, services.PlayerData().LavaEvent(), [this](const auto&) { OnEventChanged(); });
    using Joining = Client::PendingRequest<StartLavaEventResponse>;
    _joining =
        std::make_unique<Joining>(services.NetworkLayer(), Joining::Handler(*this, &LavaEventMMButton::OnEventStarted));
}

void LavaEventMMButton::Hide()
{
    if (!_services)
        return;
    _subscriptions.Clear();
    _joining.reset();
    _countdown.reset();
    _services = nullptr;
}

void LavaEventMMButton::OnEventChanged()
{
    const auto& event = _services->PlayerData().LavaEvent().Get();
    if (!event)
        return;
    const bool isNew = event->State == LavaEventState::NotStarted;
    _badge->SetActive(isNew);
    if (!isNew)
        return;
    // Open windows are about the last event.
    WindowsPool::Instance().HideWindow(_mainWindow);
    WindowsPool::Instance().HideWindow(_endWindow);
}

void LavaEventMMButton::HandleClick(UIButton& /*button*/)
{
    WindowsPool& windows = WindowsPool::Instance();
    _services->ClientAnalytic().TrackEvent("lava_event_mm");
    const auto event = _services->PlayerData().LavaEvent().Get();
    if (!event)
        return;
    switch (event->State) {
    case LavaEventState::NotStarted:
        windows.ShowWindow(_startWindow, WindowLayer::High);
        _startWindow->SetWaiting(_joining->IsWaiting());
        break;
    case LavaEventState::Started:
        windows.ShowWindow(_mainWindow, WindowLayer::High);
        _mainWindow->ShowCurrentState(/*withStartAnimation=*/false);
        break;
    case LavaEventState::Win:
    case LavaEventState::Loose:
        windows.ShowWindow(_endWindow, WindowLayer::High);
        break;
    }
}

void LavaEventMMButton::StartEvent()
{
    _services->ClientAnalytic().TrackEvent("lava_event_join");
    _joining->Await(_services->EventModule().StartLavaEvent());
    _startWindow->SetWaiting(true);
}

void LavaEventMMButton::OnEventStarted(const std::shared_ptr<StartLavaEventResponse>& response)
{
    if (!_startWindow->IsActive())
        return; // The player has gone on, maybe to a match.
    _startWindow->SetWaiting(false);
    if (!response || response->Error)
        return; // The player may try again.
    WindowsPool::Instance().HideWindow(_startWindow);
    WindowsPool::Instance().ShowWindow(_mainWindow, WindowLayer::High);
    _mainWindow->ShowCurrentState(/*withStartAnimation=*/true);
}

} // namespace UISystem
