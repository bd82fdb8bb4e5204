#pragma once

#include <memory>
#include <vector>

#include "core/services/CoreServices.h"
#include "engine/base/Subscriptions.h"
#include "model/match/PlayerMatchData.h"

namespace Gameplay {
class ExtraEffectHelper;
class MatchSubject;
class ObjectHolder;
class PlayerControllWrapper;
enum class TurnState : int32_t;
} // namespace Gameplay
namespace Shared::Messages {
struct MatchData;
}
namespace UISystem {
class BallSelectModule;
class InGameController;
} // namespace UISystem

namespace Tutorial {

/// The parts that guided throws work with. All of them outlive the throws.
struct GuideParts {
    Client::CoreLoop::CoreServices& Services;
    Gameplay::ObjectHolder& Scene;
    Shared::Messages::MatchData& Score;
    Gameplay::MatchSubject& MatchSubject;
    UISystem::BallSelectModule& BallSelect;
    Gameplay::PlayerControllWrapper& PlayerControl;
    UISystem::InGameController& Hud;
    Gameplay::ExtraEffectHelper& EffectHelper;
};

enum class StepState {
    None,
    Done,
    Failed, ///< The throw missed what the step is about, so the same step comes again.
};

/// One lesson or experiment: a throw that is repeated until it says that it is done.
class GuidedStep : public Engine::Object {
public:
    Engine::Event<StepState> OnStepEnded;

    virtual ~GuidedStep() = default;

    /// Gives the pins that stand before the throw.
    virtual Engine::List<int32_t> InitialPins() const;
    /// Prepares each throw.
    virtual void Setup() = 0;
    virtual void Start() = 0;
    /// Runs in place of `Start` after a throw that failed.
    virtual void Restart() { Start(); }
    virtual void OnBallThrow() = 0;
    /// Runs when the pins are counted.
    virtual void OnResult() { }
    /// Runs when the player has seen the effects of the throw.
    virtual void OnThrowFXEnded() = 0;
    /// Runs after each throw.
    virtual void Stop() { }

protected:
    explicit GuidedStep(const GuideParts& parts)
        : _parts(parts)
    {
    }

    /// Hides everything that a single throw does not need, and offers one ball.
    void SwitchMonitorsOff() const;
    void SelectBall(int index) const;
    /// Shows the way that the ball would take.
    void Predict() const;
    /// Moves the ball away from its spot, in metres to the right.
    void MoveBall(float distance, float seconds) const;

    const GuideParts _parts;
    Engine::Subscriptions _subscriptions;
};

/// Leads the player through steps, one after the other, on a score sheet that begins anew with each throw. A throw that
/// never came, since the time ran out, does not count.
class GuidedThrows : public Engine::Object {
public:
    Engine::Event<> OnEnded; ///< The last step is done.

    virtual ~GuidedThrows();

    /// Starts the steps once the camera has come to the player.
    void Start();

protected:
    explicit GuidedThrows(const GuideParts& parts);

    void AddStep(std::unique_ptr<GuidedStep> step) { _steps.push_back(std::move(step)); }
    virtual void OnStepDone(const GuidedStep& /*step*/) { }

    const GuideParts _parts;

private:
    GuidedStep& ActiveStep() { return *_steps[_activeStep]; }
    void Begin();
    void StartThrow();
    void ResetMatchData();
    void OnTurnStateChanged(Gameplay::TurnState state);
    void OnBallThrow(Engine::Vector3 force);
    void OnTurnEnded();
    void OnThrowFXEnded();
    void OnStepEnded(StepState state);

    std::vector<std::unique_ptr<GuidedStep>> _steps;
    size_t _activeStep = 0;
    StepState _lastState = StepState::None; ///< The last result of the active step.
    bool _isThrown = false;
    Shared::Messages::PlayerFrameData _playerFrameData;
    Engine::Subscriptions _transition;
    Engine::Subscriptions _throw;
};

} // namespace Tutorial
