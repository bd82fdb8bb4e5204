#pragma once

#include <memory>

#include "app/states/MatchState.h"
#include "engine/base/Subscriptions.h"
#include "screens/match/BallSelectModule.h"

namespace Gameplay {
class MatchSubject;
class PhysicSubject;
class PlayerControllWrapper;
} // namespace Gameplay

namespace Tutorial {
struct GuideParts;
}

namespace Client::CoreLoop {

/// Plays a match of one player whose throws are led by the tutorial or by an experiment. It is always played on the
/// first room's lane, without the states of an ordinary match.
class ScriptedGameState : public CoreState, public MatchParameters {
public:
    explicit ScriptedGameState(CoreLoopStateMachine& context);
    ~ScriptedGameState() override;

    void SetParameters(std::shared_ptr<Shared::Messages::MatchSyncResponse> parameters) override;
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;

protected:
    struct Match;

    // Tutorial and experiments differ in these functions.
    virtual void SetupChances(Match& /*match*/) { }
    virtual void SetupNicks(Match& /*match*/) { }
    virtual UISystem::BallSelectModule::BallItems Rack() const = 0;
    virtual float PinMassFactor() const { return 1.0f; }
    /// Makes the object that leads the player's throws.
    virtual void StartSteps(Match& match) = 0;
    Tutorial::GuideParts Parts(Match& match) const;

    void HandleEnded() { _context.SwitchState(CoreLoopState::Loading); }

    Engine::Subscriptions _subscriptions; ///< These subscriptions last to the end of the match.

private:
    void OnPhysicsLoaded();
    void StartGame();

    std::shared_ptr<Shared::Messages::MatchSyncResponse> _matchSyncResponse;
    std::unique_ptr<Match> _match; ///< The match since the state was last entered.
};

} // namespace Client::CoreLoop
