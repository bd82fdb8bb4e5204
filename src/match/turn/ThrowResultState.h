#pragma once

#include <optional>

#include "engine/base/Subscriptions.h"
#include "match/turn/BallWatch.h"
#include "match/turn/Spectators.h"
#include "match/turn/ThrowMachine.h"

namespace Gameplay {

/// Watches ball and pins until the result of the throw is settled, tells what happens to them, and lets luck have its
/// turn.
class ThrowResultState : public BaseTurnState {
public:
    /// The limits in which the kinds of matches differ.
    struct Patience {
        float FellOffY = -0.75f; ///< A ball below this height has left the lane.
        float SkipWaitingDuration = 1.0f; ///< The wait for a ball that will hit nothing, in seconds.
    };

    explicit ThrowResultState(ThrowMachine& context)
        : ThrowResultState(context, Patience())
    {
    }
    ThrowResultState(ThrowMachine& context, Patience patience);

    void OnEnter() override;
    void Execute(float deltaTime) override;
    void OnExit() override;

protected:
    virtual void OnLuckSwitched(bool /*isAtWork*/) { }
    virtual float LuckyTossPower() const { return 1.0f; }
    /// The result is settled, and the turn about to end.
    virtual void OnSettled() { }

private:
    enum class WaitState { None, StartDelay, BallAction, SkipWaiting, PinAction, ScoreAction, PostDelay, ExtraEffect };

    // These times are in seconds.
    static constexpr float START_DELAY_DURATION = 0.01f;
    static constexpr float PIN_ACTION_DURATION = 5.0f;
    static constexpr float POST_DELAY_DURATION = 1.0f;
    static constexpr float SCORE_DURATION = 0.5f;
    static constexpr float EXTRA_EFFECT_DURATION = 1.5f;

    void Go(WaitState state);
    void TossPin();
    void End();

    bool IsBallMoving() const;
    bool CanApplyLuckEffect() const;
    bool CanThrowBeSkipped() const;

    void HandleBallCollisionWithPin(const Engine::Contact& contact);
    void HandleBallCollisionWithTrack();
    void HandleBallCollisionWithGutter();
    void HandleCameraMovementEnded();

    const Patience _patience;
    WaitState _state = WaitState::None;
    float _stateTime = 0.0f; ///< The seconds spent in the current state.
    bool _isFirstFrame = false; ///< Whether this is the first frame of the current state.
    bool _isThrown = false;
    BallWatch _watch;
    std::optional<Spectators> _spectators; ///< They watch as long as a ball that was thrown is on its way.
    Engine::Subscriptions _subscriptions;
};

} // namespace Gameplay
