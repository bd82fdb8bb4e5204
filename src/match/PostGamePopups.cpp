#include "match/PostGamePopups.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "integrations/ClientAnalytic.h"
#include "model/events/LavaEvent.h"
#include "model/events/WheelOfFortune.h"
#include "model/match/MatchMessages.h"
#include "network/NetworkLayer.h"
#include "screens/events/EventModule.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/match/rooms/NewRoomPopupController.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "ui/windows/WindowsPool.h"

using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;
using Shared::Messages::MatchCompleted;
using namespace UISystem;

namespace Gameplay {

PostGamePopups::PostGamePopups(Client::CoreLoop::CoreServices& services, Network::CustomNetworkMode mode,
                               int32_t lastUnlockedRoom, Engine::Action<> exitToMainMenu)
    : _services(services)
    , _mode(mode)
    , _lastUnlockedRoom(lastUnlockedRoom)
    , _exit(std::move(exitToMainMenu))
    , _interstitial(services.AdIntegration())
{
    _interstitial.OnInterstitialFlowEnded.Add({*this, &PostGamePopups::GoOn});
    _chain.Add({*this, &PostGamePopups::TryShowInterstitial});
    _chain.Add({*this, &PostGamePopups::TryShowRoomUnlockPopup});
    _chain.Add({*this, &PostGamePopups::TryShowLeaguePopup});
    _chain.Add({*this, &PostGamePopups::ExitToMainMenu});
}

void PostGamePopups::Start(bool shouldSkipInterstitial)
{
    _shouldSkipInterstitial = shouldSkipInterstitial;
    GoOn();
}

bool PostGamePopups::HasWon() const
{
    const auto& result = _services.PlayerData().LastMatchData().LastMatchCompleted().Get();
    return result && result->State == MatchCompleted::CompletedState::Win;
}

bool PostGamePopups::TryShowInterstitial()
{
    return _mode == Network::CustomNetworkMode::None && HasWon() && !_shouldSkipInterstitial
        && _interstitial.TryShowInterstitial(Client::AdIntegration::PlacementId::InterstitialPvpWin);
}

bool PostGamePopups::TryShowRoomUnlockPopup()
{
    const int32_t room = _services.PlayerData().LastUnlockerRoomId().Get();
    if (!HasWon() || room <= 1 || _lastUnlockedRoom == 0 || room == _lastUnlockedRoom)
        return false;
    _popup = std::make_shared<NewRoomPopupController>(room);
    _popup->OnWindowWasHidden.Add({*this, &PostGamePopups::OnNewRoomClosed});
    WindowsPool::Instance().ShowWindow(_popup, WindowLayer::Default);
    return true;
}

void PostGamePopups::OnNewRoomClosed(BaseController& /*popup*/)
{
    // The wheel has better prizes in better rooms.
    _services.NetworkLayer().Ask<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsRequest>();
    GoOn();
}

/// Shows the event once for each match that has counted.
bool PostGamePopups::TryShowLavaEvent()
{
    Client::EventModule& module = _services.EventModule();
    const auto event = _services.PlayerData().LavaEvent().Get();
    if (!event || !event->CurrentStage || event->State == LavaEventState::NotStarted)
        return false;
    // A fall is a step too, though it counts as no win.
    const int32_t step = event->CurrentStage->GameOrder + (event->State == LavaEventState::Loose);
    if (module.LastShowedEventStage() == step)
        return false;
    module.SetLastShowedEventStage(step);
    const auto window = std::make_shared<LavaEventMainWindowController>(_services);
    window->OnWindowWasHidden.Add({*this, &PostGamePopups::OnLavaClosed});
    _popup = window;
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    window->PlayJumpAnimation();
    return true;
}

void PostGamePopups::OnLavaClosed(BaseController& /*popup*/)
{
    if (!TryShowLavaWinners())
        GoOn();
}

bool PostGamePopups::TryShowLavaWinners()
{
    const auto event = _services.PlayerData().LavaEvent().Get();
    if (!event || event->State != LavaEventState::Win)
        return false;
    std::vector<std::string> others = _services.EventModule().GetGeneratedAvatars();
    others.resize(std::min(others.size(), static_cast<size_t>(std::max(event->CurrentStage->Players - 1, 0))));
    _services.ClientAnalytic().TrackEvent("lava_event_win", {{"lava_event_winners", event->CurrentStage->Players}});
    _popup = std::make_shared<LavaEventWinWindowController>(_services, std::move(others));
    _popup->OnWindowWasHidden.Add({*this, &PostGamePopups::OnPopupClosed});
    WindowsPool::Instance().ShowWindow(_popup, WindowLayer::Default);
    return true;
}

/// The league's table is shown to players who have climbed in it, unless there is news from the lava.
bool PostGamePopups::TryShowLeaguePopup()
{
    if (TryShowLavaEvent())
        return true;
    if (!HasWon() || !_services.LeagueModule().IsUnlocked())
        return false;
    const auto changes = _services.PlayerData().LastMatchData().LastMatchCompleted().Get()->LeagueChanges;
    if (!changes || changes->CurrentChartPosition >= changes->LastChartPosition)
        return false;
    _services.ClientAnalytic().TrackEvent("leagues_show_status_popup", {{"leagues_show_status_popup_source", "match"}});
    const auto popup = std::make_shared<LeagueInfoPopupController>(_services);
    popup->OnWindowWasHidden.Add({*this, &PostGamePopups::OnPopupClosed});
    _popup = popup;
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Default);
    popup->RunPlayerProgress(changes);
    return true;
}

bool PostGamePopups::ExitToMainMenu()
{
    _exit();
    return true;
}

} // namespace Gameplay
