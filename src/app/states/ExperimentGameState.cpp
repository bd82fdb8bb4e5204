/*
 * Fills a scripted match with the player's rack and a controller that runs the current experiment
 * stage. Leaving through the HUD and finishing the steps both lead to HandleEnded. On exit the
 * controller goes first, then the stage is completed, then the base class cleans up.
 */
#include "app/states/ExperimentGameState.h"

#include "app/states/ScriptedMatch.h"
#include "core/data/PlayerData.h"
#include "devtools/ExperimentIngameStepController.h"

using Shared::Messages::Entities::BaseUpgradeableEntity;
using UISystem::BallSelectModule;

namespace Client::CoreLoop {

ExperimentGameState::ExperimentGameState(CoreLoopStateMachine& context)
    : ScriptedGameState(context)
{
}
// The header only declares the controller's class, and the unique_ptr needs the full type to
// delete it, so the destructor is defined here.
ExperimentGameState::~ExperimentGameState() = default;

BallSelectModule::BallItems ExperimentGameState::Rack() const
{
    // A player without a rack spot gets an empty rack. Otherwise the balls keep the order of the
    // spot's ids.
    const PlayerInventory& inventory = _context.PlayerData().PlayerInventory();
    BallSelectModule::BallItems rack;
    if (!inventory.Rackspot())
        return rack;
    // An id that names no owned ball adds none.
    for (const Text& id : inventory.Rackspot()->Entities)
        if (const auto ball = inventory.GetCastedEntity<BaseUpgradeableEntity>(id))
            rack.push_back(
                std::make_shared<BallSelectModule::MatchBallState>(BallSelectModule::MatchBallState{id, ball->Level}));
    return rack;
}

void ExperimentGameState::StartSteps(Match& match)
{
    match.Hud->OnMatchLeave() = {*this, &ExperimentGameState::HandleEnded};
    // The stage is read here, so it must not be completed before the steps are built.
    _experimentIngameStepController =
        std::make_unique<ExperimentIngameStepController>(Parts(match), _context.ExperimentModule().CurrentStage(),
                                                         _context.GetCastedRootObject<ExperimentSceneHolder>());
    // Subscribing before Start means that an end raised during Start is heard too.
    _subscriptions.Add(_experimentIngameStepController->OnEnded, {*this, &ExperimentGameState::HandleEnded});
    _experimentIngameStepController->Start();
}

void ExperimentGameState::OnExit()
{
    _experimentIngameStepController.reset(); // The end of the controller puts back what a throw has changed.
    _context.ExperimentModule().CompleteStage();
    ScriptedGameState::OnExit();
}

} // namespace Client::CoreLoop
