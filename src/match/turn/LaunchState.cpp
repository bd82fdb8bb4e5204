/*
 * Turns the release of the slingshot into a rolling ball. OnEnter opens the ball menu and the
 * slingshot and borrows the conversion tables; HandleBallThrow then works out the speed, launches
 * the ball, tells the listeners about speed and power and moves on to the throw's result. Derived
 * states can step in through hooks before and after the launch. The tables are given back in
 * OnExit, so whatever needs them has to happen before the state is left.
 */
#include "match/turn/LaunchState.h"

#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Stats.h"
#include "lane/Launch.h"
#include "lane/control/SlingshotModule.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"

using Client::ConfigLocator;
using Client::GameParameters;
using Shared::Messages::Configs::StatConversionConfig;

namespace Gameplay {

namespace {

/// Gives the place of a throw's speed between the one that earns nothing yet (0) and the highest there is (1). Speeds
/// outside of them give less than 0 or more than 1.
float GetSpeedPercent(float speed, const StatConversionConfig& conversion)
{
    // With a slowest speed of 5 and a fastest of 25, a speed of 20 gives 15 / 20 = 0.75, and 30
    // gives 1.25. The fastest speed includes the overpower multiplier. Equal limits give 0, which
    // avoids a division by zero.
    const GameParameters& parameters = GameParameters::Default();
    const float slowest = parameters.FamePointMinSpeed;
    const float fastest =
        Shared::Messages::StatsConversionHelper::SpeedStatToSpeed(Game::Constants::MAX_STAT_VALUE, conversion)
        * parameters.AimOverpowerMaxMultiplier;
    return fastest == slowest ? 0.0f : (speed - slowest) / (fastest - slowest);
}

} // namespace

void LaunchState::OnEnter()
{
    ISlingshot& slingshot = _context.Hud.SlingshotModule();
    UISystem::BallSelectMenu& menu = _context.Hud.BallSelectMenu();
    _statConvertionConfig = ConfigLocator::BorrowTypedConfig<StatConversionConfig>();
    _isCalculatedChancesForBalls = false;
    // The handlers are added before the menu and the slingshot are switched on, so that nothing
    // these raise on the way is missed.
    _subscriptions.Add(slingshot.OnAimEnded, {*this, &LaunchState::OnLetGo});
    _subscriptions.Add(slingshot.OnBallThrow, {*this, &LaunchState::HandleBallThrow});
    _subscriptions.Add(menu.OnBallSelectMenuSwitched, {*this, &LaunchState::HandleBallSelectMenuSwitched});

    _context.Scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(true);
    menu.SwitchState(true);
    menu.SwitchBallSelect(true);
    slingshot.SwitchState(true);
    _context.Scene.TrackFriction->AddConsoleCommands();
}

void LaunchState::OnExit()
{
    _subscriptions.Clear();
    _statConvertionConfig.reset();
    _context.Scene.TrackFriction->RemoveConsoleCommands();
}

void LaunchState::HandleBallSelectMenuSwitched(bool /*isOpened*/)
{
    // The chances are calculated at the first switch of the menu, whether it opens or closes, and
    // not again until the state is entered anew.
    if (!std::exchange(_isCalculatedChancesForBalls, true))
        _context.EffectHelper.CalculateChances();
}

void LaunchState::HandleBallThrow(Engine::Vector3 force)
{
    ObjectHolder& scene = _context.Scene;
    const float power = _context.Hud.SlingshotModule().SpeedProgress().Get();
    // The hook runs before the pins get the power and before the speed is calculated, so what a
    // derived state changes here can still affect this throw.
    OnRelease(power);

    scene.PinHolder->ApplyThrowPower(power);
    scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(false);

    const float speed = CalculateLaunchSpeed(_context.Services.PlayerData().PlayerIngameModel().Speed.Get(),
                                             &_context.EffectHelper, &_context.BallSelect);
    Launch(force, speed);
    TellThrow(speed, power);
    scene.TrackFriction->RemoveConsoleCommands();
    scene.TrackFriction->IsTracked = true;

    OnLaunched();
    // Listeners hear of the throw while this state is still current; the switch comes last because
    // leaving clears the subscriptions and the tables.
    _context.OnThrowEnded.Raise();
    _context.SwitchState(TurnState::ThrowResult);
}

void LaunchState::Launch(Engine::Vector3 force, float speed)
{
    Client::IPlayerData& player = _context.Services.PlayerData();
    Ball& ball = *_context.Scene.Ball;
    // The speed stat is taken as a percentage: 50 gives a multiplier of 0.5.
    ball.SetSoundMultiplier(static_cast<float>(player.PlayerItemStats().SpeedStat().Get()) / 100.0f);
    ball.SetAnimatedThrowSpeed(_context.Hud.SlingshotModule().AnimatedThrowSpeed());
    // Without the tables nobody knows how a ball spins, so it just rolls.
    const StatConversionConfig noTables;
    const auto [velocity, angularVelocity] =
        CalculateLaunch(force, speed, player.PlayerIngameModel().LoftAngle.Get(), player.BallModel().Spin.Get(),
                        _statConvertionConfig ? *_statConvertionConfig : noTables);
    ball.ThrowBall(velocity, angularVelocity);
}

void LaunchState::TellThrow(float speed, float power)
{
    // The power is stored before the event goes out, so listeners can already find it in the
    // context.
    _context.StateContext.ThrowPower = power;
    const float percent = _statConvertionConfig ? GetSpeedPercent(speed, *_statConvertionConfig) : 0.0f;
    const auto loft = static_cast<float>(_context.Services.PlayerData().PlayerIngameModel().Loft.Get());
    // The loft is scaled by the power and rounded up: a power of 0.55 with a loft of 13 gives
    // 7.15, which is told as 8.
    _context.PhysicSubject.OnThrow(percent, static_cast<int32_t>(std::ceil(power * loft)), power);
}

} // namespace Gameplay
