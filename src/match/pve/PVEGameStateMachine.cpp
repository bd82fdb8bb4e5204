/*
 * Builds a tower match from the level selected in the router and moves it between its states. The
 * constructor puts the tower's values into a room, fills the match rules, and then connects the
 * player's leaving and the frame timer to their handlers. Each finished turn or expired timer
 * leads through OnTurnEnded to another turn or to the end, while leaving goes to the end directly.
 * The states share the rules, the pin monitor and the tower window through this object.
 */
#include "match/pve/PVEGameStateMachine.h"

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/local_match/PVENetworkRouter.h"
#include "match/MatchSetup.h"
#include "model/Lookups.h"
#include "model/fame/FameLevels.h"
#include "screens/events/PlayerFame.h"
#include "ui/windows/WindowsPool.h"

using Client::ConfigLocator;
using Shared::Messages::FindBy;
using namespace Shared::Messages::Configs;
using UISystem::WindowLayer;
using UISystem::WindowsPool;

namespace Gameplay {

namespace {

/// Gives the tower's room with the tower's own values.
std::shared_ptr<RoomGame> RoomOf(const PVELevel& tower)
{
    // The room is copied before the tower's values go in, so the configured room stays unchanged.
    // The tower's RoomId must name an existing room.
    const auto room = std::make_shared<RoomGame>(*FindRoom(tower.RoomId));
    room->AccuracyMultiplier = tower.AccuracyMultiplier;
    room->PinWeightMultiplier = tower.PinWeightMultiplier;
    room->PowerToBallMass = tower.PowerToBallMass;
    return room;
}

/// Gives the type that belongs to the tower's place in its step.
HSVTowerType TypeOf(const Network::PVENetworkRouter& router)
{
    const auto config = ConfigLocator::BorrowTypedConfig<FameLevelConfig>();
    // Each lookup needs the result of the one before, so a gap anywhere in the chain ends in Blue.
    const auto level = config ? config->GetFameLevelById(router.SelectedFameLevel()) : nullptr;
    const auto step = level ? FindBy(level->FameSteps, &FameStep::FameStepId, router.SelectedFameStep()) : nullptr;
    const auto place =
        step ? FindBy(step->PVELevels, &PVELevelOrder::PVELevelID, router.SelectedPVELevel()->PVELevelId) : nullptr;
    // The order is cast as it is, so the configured orders have to match the values of
    // HSVTowerType.
    return place ? static_cast<HSVTowerType>(place->Order) : HSVTowerType::Blue;
}

} // namespace

// The base class is initialised first, so the controller is dereferenced there before the pointer
// is moved into its member.
PVEGameStateMachine::PVEGameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                                         std::shared_ptr<UISystem::PVEInGameController> inGameController,
                                         const Network::PVENetworkRouter& router)
    : MatchMachine(services, objectHolder, *inGameController, RoomOf(*router.SelectedPVELevel()), /*consumables=*/{})
    , _inGameController(std::move(inGameController))
    , _pinBehaviourModule(*objectHolder.PinHolder)
    , _matchModule(services.PlayerData())
    , _towerController(std::make_shared<UISystem::PVEIngameTowerController>(services, _matchModule))
{
    using namespace Client::PlayerFame;
    const auto step = FindStep(services.PlayerData(), router.SelectedFameLevel(), router.SelectedFameStep());
    // The negated check passes true for a tower that the player has not won yet.
    _matchModule.Setup(router.SelectedFameLevel(), router.SelectedFameStep(), router.SelectedPVELevel(),
                       !IsTowerWon(step, router.SelectedPVELevel()->PVELevelId), TypeOf(router));
    // The handlers are connected after the setup, so neither can run on rules that are still
    // empty.
    _inGameController->OnMatchLeave() = {*this, &PVEGameStateMachine::HandleMatchLeave};
    _matchModule.OnFrameTimerEnded = {*this, &PVEGameStateMachine::HandleFrameTimerEnded};
}

// The window may be open when the match goes away, and its callback may point to a state that goes
// with it.
PVEGameStateMachine::~PVEGameStateMachine() { HideTower(); }

// --- What the states share

void PVEGameStateMachine::ShowTower(Engine::Action<> onAnimationEnded)
{
    WindowsPool::Instance().ShowWindow(_towerController, WindowLayer::High);
    // The new callback replaces the old one, so only the latest caller hears of the animation's
    // end.
    _towerController->OnAnimationEnded = std::move(onAnimationEnded);
}

void PVEGameStateMachine::HideTower()
{
    // Cleared before hiding, so that closing the window cannot report an end to a state that has
    // moved on.
    _towerController->OnAnimationEnded = {};
    WindowsPool::Instance().HideWindow(_towerController);
}

void PVEGameStateMachine::UpdatePinMonitor()
{
    UISystem::PVEPinMonitorScreen& monitor = _inGameController->PinMonitor();
    // The layout of the frame is set before the pins that still stand in it. A current frame must
    // exist, as its rules are read below.
    monitor.SetupPinLayout(_matchModule.CurrentPins());
    monitor.SetupPins(Scene().PinHolder->GetPinsUpIndices());
    monitor.SetupFrameRules(*_matchModule.CurrentFrame(), _matchModule.FrameCompletedThrows());
}

// --- The way of the match

void PVEGameStateMachine::OnTurnEnded()
{
    SwitchState(_matchModule.IsMatchCompleted() ? InGameState::End : InGameState::Turn);
}

void PVEGameStateMachine::HandleMatchLeave()
{
    // The match goes on while the player is asked, and may be won meanwhile.
    if (CurrentStateType() == InGameState::End && _matchModule.IsWon())
        return;
    // Recorded before the switch, because the end state asks IsPlayerLeave to leave out the loss
    // notice and the last-chance window.
    _matchModule.OnPlayerLeave();
    SwitchState(InGameState::End);
}

void PVEGameStateMachine::HandleFrameTimerEnded()
{
    // A timer that runs out after the match has ended must not finish another turn.
    if (CurrentStateType() == InGameState::End)
        return;
    // Time can run out in the middle of a throw, so the pins and the slingshot are put to rest
    // before the next state begins.
    _pinBehaviourModule.OnEndThrow();
    _pinBehaviourModule.Reset();
    _inGameController->SlingshotModule().SwitchState(false);
    OnTurnEnded();
}

void PVEGameStateMachine::OnMainMenu()
{
    _matchModule.Clear();
    // Both callbacks are cut before the exit is announced, so neither the timer nor the leave
    // button can move a match that is over.
    _matchModule.OnFrameTimerEnded = {};
    _inGameController->OnMatchLeave() = {};
    OnExitClick.Raise();
}

} // namespace Gameplay
