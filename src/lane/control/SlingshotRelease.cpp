/*
 * Carries the ball from the swinging aim to the launch. While the mode is Aim, each frame measures
 * the pull, shows it and moves the swing on. ThrowBall then starts the throw: the ball either
 * flies back by itself in OnUpdate or goes to the bowler, whose animation calls back. Both ways
 * meet in HandleAnimatedThrow, which begins the toss, and TossAnimatedEnded raises the launch
 * event. The mode decides which step OnUpdate takes, and _throw keeps the ball's path between
 * frames.
 */
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"
#include "foundation/utilities/MathExtensions.h"
#include "lane/Ball.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/control/SlingshotModule.h"
#include "lane/scene/GameAnimationsStateController.h"
#include "lane/scene/UnitAnimator.h"

namespace Gameplay {

using Client::GameParameters;
using Engine::Vector3;
using MathExtensions::MathExtensionMethods;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

void SlingshotModule::OnUpdate()
{
    if (!_ball || !_look.HasSlingshot())
        return;
    if (_mode == SlingshotMode::Aim) {
        UpdateAim();
    } else if (_mode == SlingshotMode::Swing && _throw.IsFlyingBack() && _throw.FlyBack()) {
        HideSlingshot();
        HandleAnimatedThrow();
    }
    // The frame that takes the ball through the slingshot begins the toss, too.
    if (_mode == SlingshotMode::Toss && _throw.Toss())
        TossAnimatedEnded();
}

// --- While the aim swings

void SlingshotModule::ReadEffects()
{
    _aim.SpeedMultiplier = AccuracyMultiplier * _aimSpeedMultiplier * PlayerAccuracyMultiplier;
    _aim.IsFocused = ExtraEffectHelper && ExtraEffectHelper->EffectType().Get() == Client::ExtraEffectType::Focus;
}

// The power is measured first, because the view and the ball's place are drawn from it. The
// effects are read again before each swing, so one that begins or ends during the aim counts at
// once.
void SlingshotModule::UpdateAim()
{
    constexpr float WIDEST = 3.0f; ///< The most degrees by which the view widens beyond what it was before the pull.
    UpdatePower();
    _touch.SetSeenPower(_aim.Power());
    const float fullPull = GameParameters::Default().AimOverpowerMaxMultiplier;
    if (_controlHolder->IsPlayerTurn())
        _look.Widen(MathExtensionMethods::MapValue(_aim.Power(), 0.0f, fullPull, 0.0f, WIDEST));
    UpdateBallPosition();

    ReadEffects();
    _aim.Swing(Engine::Clock::DeltaTime());
    ShowSwing();
    if (_controlHolder->IsPlayerTurn())
        _pullFeel->Follow(_aim.Power(), _aim.SwingAngle());
}

void SlingshotModule::UpdatePower()
{
    _aim.SetPull((_look.Place() - _transformPosition).Length());
    _look.ShowPower(_aim.Power());
}

// The overpower counts squared, so the shaking sets in gently: an overpower of 0.5 allows a shift
// of at most 0.005 * 0.25 = 0.00125 on each axis. ShowPulled sets the place afresh, so the shifts
// do not add up.
void SlingshotModule::UpdateBallPosition()
{
    constexpr float TREMBLE = 0.005f;
    constexpr float STILL_SHARE = 0.7f; ///< The share of the frames in which the ball is still.
    const float overpower = MathExtensionMethods::MapValue(
        _aim.Power(), 1.0f, GameParameters::Default().AimOverpowerMaxMultiplier, 0.0f, 1.0f);
    Engine::Random& random = Engine::Random::Shared();
    Vector3 tremble;
    if (random.Range(0.0f, 1.0f) > STILL_SHARE)
        tremble =
            Vector3(random.Range(-TREMBLE, TREMBLE), 0.0f, random.Range(-TREMBLE, TREMBLE)) * (overpower * overpower);

    Engine::SceneObject& ball = *_ball->Owner();
    _throw.ShowPulled(ball, Line(), _aim.Power());
    ball.SetPosition(ball.Position() + tremble);
}

// --- Let go

void SlingshotModule::ThrowBall()
{
    _helpHand->StopTimer();
    TickTimer& timer = Director::Instance().SimpleTimer();
    timer.StopTimer(TickTimer::TimerType::TurnDuration);
    timer.StopTimer(TickTimer::TimerType::ThrowAimDuration);
    OnAimEnded.Raise();
    _isTouchEnabled = false;

    _throwStatus.Set(_aim.Rate(), /*forced=*/true);
    _throwResultDisplay->ShowResult(_throwStatus);

    // The stored loft is divided by 100, so 50 gives 0.5; without player data the arc is the
    // lowest.
    const float loft = _playerData ? static_cast<float>(_playerData->PlayerIngameModel().Loft.Get()) / 100.0f : 0.0f;
    _ball->SwitchFreeze(true);
    // Begin picks the way back from _throwVisual, so IsFlyingBack can be asked only after it.
    // OnUpdate moves a ball that flies by itself only while the mode is Swing, which is not set
    // here.
    _throw.Begin({_ball->Owner(), _transformPosition, Line(), _aim.ThrowDirection(), _aim.Power(),
                  Engine::Clamp01(loft), _throwVisual});
    if (!_throw.IsFlyingBack())
        GiveBallToBowler();
    if (_cameraController)
        _cameraController->OnStartMove(_throwVisual, _aim.Power());
    _throwSound->Play(SoundTypes::ThrowBall);
}

void SlingshotModule::GiveBallToBowler()
{
    constexpr float HAND_OFFSET = 0.08535f;
    // The pull has enlarged the ball, which goes into the hand at its own size.
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _look.HandToBowler();
    HideSlingshot();
    if (!UnitAnimator)
        return HandleAnimatedThrow();
    UnitAnimator->BallTransform = _ball->Owner();
    UnitAnimator->MoveToSide(_look.Place().x - HAND_OFFSET);
    // The handler is added before the animation starts, so that the throw is not missed.
    // HandleAnimatedThrow removes it again, or it would stay for the next throw.
    UnitAnimator->OnAnimatedThrow.Add({*this, &SlingshotModule::HandleAnimatedThrow});
    UnitAnimator->StartThrowAnimation(_throwVisual);
}

void SlingshotModule::HideSlingshot()
{
    _look.HideAim();
    _look.Hide();
    _look.SwitchFollower(true);
}

void SlingshotModule::HandleAnimatedThrow()
{
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _look.FillPouch();
    if (UnitAnimator) {
        UnitAnimator->BallTransform = nullptr;
        UnitAnimator->OnAnimatedThrow.Remove({*this, &SlingshotModule::HandleAnimatedThrow});
    }
    // BeginToss sets the number of frames that Toss counts down, so it comes before the mode that
    // lets OnUpdate call Toss.
    _throw.BeginToss();
    _mode.Set(SlingshotMode::Toss);
}

void SlingshotModule::TossAnimatedEnded()
{
    _mode.Set(SlingshotMode::None);
    _ball->SwitchFreeze(false);
    _ball->SwitchForAim(false);
    _ball->RenderRotator().SetUpdated(true);
    // A flick whose points have the powers 0.9, 0.5 and 0.2 is launched with 0.9. This power must
    // be back before ThrowForce is asked, and it is cleared only after the event.
    if (const auto power = _touch.PowerBeforeFlick())
        _aim.SetPower(*power);
    Send(ReplayCommandType::ThrowBall, ReplayCommandState::Execute, Engine::EMPTY);
    OnBallThrow.Raise(ThrowForce());
    _aim.SetPower(0.0f);
    _look.Widen(0.0f);
}

} // namespace Gameplay
