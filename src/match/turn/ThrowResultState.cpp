#include "match/turn/ThrowResultState.h"

#include <algorithm>
#include <cmath>

#include "core/data/PlayerData.h"
#include "core/data/constants/Lane.h"
#include "lane/control/SlingshotModule.h"
#include "screens/match/hud/EffectHolders.h"

using namespace Game::Constants;

namespace Gameplay {

ThrowResultState::ThrowResultState(ThrowMachine& context, Patience patience)
    : BaseTurnState(context)
    , _patience(patience)
    , _watch(context.PhysicSubject)
{
}

void ThrowResultState::OnEnter()
{
    Ball& ball = *_context.Scene.Ball;
    _watch.Begin(ball);
    // When the time has run out there is nothing to watch, and the list of balls closes meanwhile.
    _isThrown = ball.ThrowForce() != Engine::Vector3();
    Go(_isThrown ? WaitState::StartDelay : WaitState::ScoreAction);
    _subscriptions.Add(_context.Scene.GameAnimationController->OnCameraMovementEnded,
                       {*this, &ThrowResultState::HandleCameraMovementEnded});
    if (!_isThrown)
        return; // Whoever listens to a ball's touches makes it heard, and this one only falls back on the lane.
    _spectators.emplace(_context.Scene);
    _subscriptions.Add(ball.OnCollisionWithPin, {*this, &ThrowResultState::HandleBallCollisionWithPin});
    _subscriptions.Add(ball.OnCollisionWithTrack, {*this, &ThrowResultState::HandleBallCollisionWithTrack});
    _subscriptions.Add(ball.OnCollisionWithGutter, {*this, &ThrowResultState::HandleBallCollisionWithGutter});
}

void ThrowResultState::OnExit()
{
    _state = WaitState::None;
    _spectators.reset();
    _subscriptions.Clear();
    _context.Hud.SlingshotModule().SwitchState(false);
}

void ThrowResultState::Go(WaitState state)
{
    _state = state;
    _stateTime = 0.0f;
    _isFirstFrame = true;
}

void ThrowResultState::Execute(float deltaTime)
{
    _watch.Update();
    if (_spectators)
        _spectators->Update(deltaTime);
    const bool isFirstFrame = std::exchange(_isFirstFrame, false);
    const auto hasLasted = [&](float seconds) { return _stateTime >= seconds; };

    switch (_state) {
    case WaitState::None:
        return;
    case WaitState::StartDelay:
        if (hasLasted(START_DELAY_DURATION))
            return Go(WaitState::BallAction);
        break;
    case WaitState::BallAction:
        if (CanThrowBeSkipped())
            return Go(WaitState::SkipWaiting);
        if (!IsBallMoving())
            return Go(WaitState::ScoreAction);
        break;
    case WaitState::SkipWaiting:
        if (hasLasted(_patience.SkipWaitingDuration) || !IsBallMoving())
            return Go(WaitState::ScoreAction);
        break;
    case WaitState::PinAction:
        if (hasLasted(PIN_ACTION_DURATION) || _context.Scene.PinHolder->HasSettled())
            return Go(WaitState::ScoreAction);
        break;
    case WaitState::ScoreAction:
        if (isFirstFrame)
            _context.Scene.TrackFriction->IsTracked = false;
        if (hasLasted(SCORE_DURATION)) {
            if (!_isThrown)
                return End(); // Luck helps a throw, and nobody who has made none.
            if (!CanApplyLuckEffect())
                return Go(WaitState::PostDelay);
            OnLuckSwitched(true);
            return Go(WaitState::ExtraEffect);
        }
        break;
    case WaitState::ExtraEffect:
        if (isFirstFrame)
            TossPin();
        // In the first frame the tossed pin has not moved yet.
        if (hasLasted(EXTRA_EFFECT_DURATION) || (!isFirstFrame && _context.Scene.PinHolder->HasSettled())) {
            OnLuckSwitched(false);
            return Go(WaitState::PostDelay);
        }
        break;
    case WaitState::PostDelay:
        if (hasLasted(POST_DELAY_DURATION))
            return End();
        break;
    }
    _stateTime += deltaTime;
}

void ThrowResultState::TossPin()
{
    const int tossed = _context.Scene.PinHolder->TryTossPins(LuckyTossPower());
    if (tossed >= 0)
        _context.PhysicSubject.OnPinTossed(tossed);
}

void ThrowResultState::End()
{
    Go(WaitState::None);
    OnSettled();
    _context.Scene.BallFollow->ApplyYRotation(0.0f);
    _context.OnTurnEnded.Raise();
}

// --- What is seen

bool ThrowResultState::IsBallMoving() const
{
    const Ball& ball = *_context.Scene.Ball;
    const Engine::Vector3 position = ball.Owner()->Position();
    return position.y >= _patience.FellOffY && position.z <= BallWatch::PAST_PINS_Z
        && ball.Velocity().Length() >= BALL_SLEEP_VELOCITY;
}

bool ThrowResultState::CanApplyLuckEffect() const
{
    return _context.EffectHelper.EffectType().Get() == Client::ExtraEffectType::Luck
        && _context.Scene.PinHolder->PinsUpCount() > 0;
}

bool ThrowResultState::CanThrowBeSkipped() const
{
    if (CanApplyLuckEffect())
        return false;
    const Ball& ball = *_context.Scene.Ball;
    return std::abs(ball.Owner()->Position().x) > TRACK_WIDTH_HALF || ball.Velocity().Length() < BALL_SLEEP_VELOCITY;
}

void ThrowResultState::HandleBallCollisionWithPin(const Engine::Contact& contact)
{
    if (_state == WaitState::BallAction || _state == WaitState::SkipWaiting) {
        _context.PhysicSubject.OnBallHitFirstPin(_context.StateContext.ThrowPower);
        Go(WaitState::PinAction);
    }
    _watch.OnPin(contact);
}

void ThrowResultState::HandleBallCollisionWithTrack()
{
    Ball& ball = *_context.Scene.Ball;
    ball.OnCollisionWithTrack.Remove({*this, &ThrowResultState::HandleBallCollisionWithTrack});
    const Client::DummyPlayerModel& player = _context.Services.PlayerData().PlayerIngameModel();
    const float speed = player.Speed.Get();
    const float share = speed > 0.0f ? ball.ThrowForce().Length() / speed : 0.0f;
    const float tossPower = std::clamp(static_cast<float>(player.Loft.Get()) / 100.0f * share, 0.0f, 1.0f);
    _context.PhysicSubject.OnBallHitLane(tossPower * tossPower);
}

void ThrowResultState::HandleBallCollisionWithGutter()
{
    _context.Scene.Ball->OnCollisionWithGutter.Remove({*this, &ThrowResultState::HandleBallCollisionWithGutter});
    _context.PhysicSubject.OnBallHitGutter();
}

void ThrowResultState::HandleCameraMovementEnded() { _context.Hud.ExtraEffectFXHolder().StopSpeedFX(); }

} // namespace Gameplay
