/*
 * Runs experiments in the scripted match scene. The base state builds the match, asks Rack for the
 * balls while it sets up the HUD, and calls StartSteps once player control exists. From there a
 * step controller leads the match until its end event reaches HandleEnded.
 */
#include "core/loop/states/ExperimentGameState.h"

#include "core/data/PlayerData.h"
#include "core/loop/states/ScriptedMatch.h"
#include "devtools/ExperimentModule.h"

using Shared::Messages::Entities::BaseUpgradeableEntity;
using UISystem::BallSelectModule;

namespace Client::CoreLoop {

ExperimentGameState::ExperimentGameState(CoreLoopStateMachine& context)
    : ScriptedGameState(context)
{
}
ExperimentGameState::~ExperimentGameState() = default;

BallSelectModule::BallItems ExperimentGameState::Rack() const
{
    const PlayerInventory& inventory = _context.PlayerData().PlayerInventory();
    BallSelectModule::BallItems rack;
    // A player without a rackspot gets an empty rack.
    if (!inventory.Rackspot())
        return rack;
    // An id that names no owned ball gives none.
    for (const Text& id : inventory.Rackspot()->Entities)
        if (const auto ball = inventory.GetCastedEntity<BaseUpgradeableEntity>(id))
            rack.push_back(std::make_shared<BallSelectModule::MatchBallState>(id, ball->Level));
    return rack;
}

void ExperimentGameState::StartSteps(Match& match)
{
    _experimentIngameStepController = std::make_unique<ExperimentIngameStepController>(
        _context, match.Scene, *match.Score, match.MatchSubject, match.BallSelect, *match.PlayerControl, *match.Hud,
        match.EffectHelper, _context.GetCastedRootObject<ExperimentSceneHolder>());
    // Subscribed before Start, so that an end raised during Start is not missed. The base state's
    // OnExit clears the subscription.
    _subscriptions.Add(_experimentIngameStepController->OnExperimentEnded, {*this, &ExperimentGameState::HandleEnded});
    _experimentIngameStepController->Start();
}

} // namespace Client::CoreLoop
