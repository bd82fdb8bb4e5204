/*
 * Draws the line that the ball is expected to take, by rolling a mock ball through a physics
 * scene. The setters connect it to the ball, the player, the slingshot and the renderer, whose
 * changes only ask for a prediction. While tracking is on, OnLateUpdate answers such requests,
 * with a pause after each prediction. PredictTrajectory launches the mock, RollMock steps it and
 * gathers the points, and the renderer gets them. For a throw from the slingshot, SetTracked must
 * have borrowed the config first.
 */
#include "lane/prediction/TrajectoryPhysicPredictor.h"

#include <algorithm>
#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Clock.h"
#include "lane/Launch.h"
#include "lane/PhysicHelper.h"
#include "model/match/MatchTuning.h"

namespace Gameplay {

using Engine::Vector3;
using Shared::Messages::Configs::StatConversionConfig;

namespace {

constexpr int EXPECTED_ITERATION_COUNT = 50;
// This is twelve times the expected count, and it ends the loop for a ball that hardly gets on or
// turns back.
constexpr int MAX_ITERATION_COUNT = 600;
constexpr float CLAMP_BALL_X_POSITION = 0.6f;
constexpr float MAX_BALL_Z_POSITION = 17.5f;
constexpr float SPEED_PROGRESS_MIN_DELTA = 0.05f;
constexpr int32_t TILT_MIN_DELTA = 1;
// As this is squared, the ball must move by more than about 0.0032 to count.
constexpr float BALL_POSITION_MIN_SQR_DELTA = 1e-5f;
constexpr int PREDICTION_DELAY_TICK_COUNT = 1;
constexpr float INTERSECTED_POSITION_Z = 0.0f;

Vector3 OnLane(float x, float z) { return {x, Game::Constants::TRAJECTORY_RENDER_Y_POSITION, z}; }

} // namespace

// --- What it works with

void TrajectoryPhysicPredictor::SetPhysicScene(Engine::PhysicsScene& physicScene)
{
    _physicScene = physicScene;
    // The limits are lifted so that they do not slow down a fast or strongly spinning launch.
    // Being kinematic, the mock rests until a prediction needs it.
    _mockObject->SetMaxDepenetrationVelocity(UNLIMITED_VELOCITY);
    _mockObject->SetMaxAngularVelocity(UNLIMITED_VELOCITY);
    _mockObject->SetKinematic(true);
}

void TrajectoryPhysicPredictor::SetTrajectoryRenderer(TrajectoryPredictionRenderer& renderer)
{
    _trajectoryRenderer = renderer;
    renderer.Clear();
}

void TrajectoryPhysicPredictor::SetTargetObject(Engine::SceneObject* target)
{
    _targetTransform = target;
    // Both places start equal, so a new target does not look like a moved ball to OnUpdate.
    if (target)
        _cachedTargetPosition = _prevBallPosition = target->Position();
}

void TrajectoryPhysicPredictor::SetPlayerData(Client::IPlayerData& playerData)
{
    _playerData = &playerData;
    Bind(_subscriptions, playerData.BallModel().Spin, {*this, &TrajectoryPhysicPredictor::OnSpinChanged});
}

void TrajectoryPhysicPredictor::SetSlingshotModule(ISlingshot& slingshot)
{
    // The module is stored first, as HandleAimDirectionChanged reads it.
    _slingshotModule = slingshot;
    _subscriptions.Add(slingshot.OnAimDirectionChanged, {*this, &TrajectoryPhysicPredictor::HandleAimDirectionChanged});
    Bind(_subscriptions, slingshot.Mode(), {*this, &TrajectoryPhysicPredictor::OnSlingshotModeChanged});
    Bind(_subscriptions, slingshot.SpeedProgress(),
         {*this, &TrajectoryPhysicPredictor::OnSlingshotSpeedProgressChanged});
}

void TrajectoryPhysicPredictor::SetBallSelectModule(IBallChoice& ballChoice)
{
    _ballSelectModule = ballChoice;
    _subscriptions.Add(ballChoice.OnBallSelected, {*this, &TrajectoryPhysicPredictor::HandleBallSelect});
}

void TrajectoryPhysicPredictor::SetExtraEffectHelper(ExtraEffectHelper& effectHelper)
{
    _effectHelper = effectHelper;
    Bind(_subscriptions, effectHelper.EffectType(), {*this, &TrajectoryPhysicPredictor::HandleExtraEffectTypeChanged});
}

void TrajectoryPhysicPredictor::SetTracked(bool isTracked)
{
    _isTracked = isTracked;
    if (!isTracked) {
        _statConversionConfig.reset();
        if (_trajectoryRenderer)
            _trajectoryRenderer->Clear();
    } else if (!_statConversionConfig) {
        // The config may still be held from before a throw, because OnSlingshotModeChanged stops
        // the tracking without giving it back.
        _statConversionConfig = Client::ConfigLocator::BorrowTypedConfig<StatConversionConfig>();
    }
}

void TrajectoryPhysicPredictor::Reset()
{
    // A waiting request is dropped too, or a later OnLateUpdate would draw the line again.
    _isPredictionRequested = false;
    if (_trajectoryRenderer)
        _trajectoryRenderer->Clear();
}

void TrajectoryPhysicPredictor::ClearPredictor()
{
    // The subscriptions go first, so that no handler is called once the references it reads are
    // gone.
    _subscriptions.Clear();
    _statConversionConfig.reset();
    _isTracked = false;
    _isPredictionRequested = false;
    _aimMode = SlingshotMode::None;
    _spin = NO_SPIN;
    _speedProgress = 0.0f;
    _previousAimDirection = Vector3::FORWARD;
    _playerData = nullptr;
    _trajectoryRenderer = nullptr;
    _targetTransform = nullptr;
    _trackFriction = nullptr;
    _slingshotModule = nullptr;
    _ballSelectModule = nullptr;
    _effectHelper = nullptr;
}

// --- When the way changes

void TrajectoryPhysicPredictor::HandleAimDirectionChanged(float /*directionAngle*/)
{
    const Vector3 direction = _slingshotModule->AimDirection();
    // The turn is measured from the last direction that counted, so slow turning adds up until it
    // passes the threshold.
    if (Angle(_previousAimDirection, direction) <= Game::Constants::AIM_DIRECTION_CHANGE_THRESHOLD)
        return;
    _previousAimDirection = direction;
    RequestPrediction();
}

void TrajectoryPhysicPredictor::OnSlingshotModeChanged(const SlingshotMode& mode)
{
    _aimMode = mode;
    // The line stays until the ball has left the slingshot.
    if (mode == SlingshotMode::Swing || mode == SlingshotMode::Toss)
        _isTracked = false;
}

void TrajectoryPhysicPredictor::OnSlingshotSpeedProgressChanged(const float& speedProgress)
{
    if (_trajectoryRenderer)
        _trajectoryRenderer->SetSpeedProgress(speedProgress);
    // The change is measured from the last value kept: after 0.50, 0.54 is passed over and 0.56
    // counts. Zero is kept whatever the difference, but asks for no prediction.
    if (speedProgress > 0.0f && std::abs(speedProgress - _speedProgress) <= SPEED_PROGRESS_MIN_DELTA)
        return;
    _speedProgress = speedProgress;
    if (speedProgress > 0.0f)
        RequestPrediction();
}

void TrajectoryPhysicPredictor::OnSpinChanged(const int32_t& spin)
{
    // The difference is taken in 64 bits, as that of two distant 32-bit values could overflow.
    // After 4, a spin of 5 is passed over and 6 counts.
    if (std::abs(int64_t{spin} - _spin) <= TILT_MIN_DELTA)
        return;
    _spin = spin;
    RequestPrediction();
}

void TrajectoryPhysicPredictor::HandleExtraEffectTypeChanged(const Client::ExtraEffectType& type)
{
    if (type == Client::ExtraEffectType::Critical)
        RequestPrediction();
}

void TrajectoryPhysicPredictor::HandleBallSelect(const Engine::Text& /*ballId*/)
{
    if (_playerData)
        _mockObject->SetMass(_playerData->BallModel().Mass);
}

void TrajectoryPhysicPredictor::OnUpdate()
{
    // During the aim the cached place is left alone, so the line starts where the ball lay and not
    // where it is pulled to.
    if (!_isTracked || !_targetTransform || (_aimMode != SlingshotMode::None && _aimMode != SlingshotMode::Move))
        return;
    _cachedTargetPosition = _targetTransform->Position();
    if (_trajectoryRenderer)
        _trajectoryRenderer->SetBallPosition(_cachedTargetPosition);
    if ((_cachedTargetPosition - _prevBallPosition).SqrLength() > BALL_POSITION_MIN_SQR_DELTA) {
        _prevBallPosition = _cachedTargetPosition;
        RequestPrediction();
    }
}

void TrajectoryPhysicPredictor::OnLateUpdate()
{
    if (!_isTracked || !_isPredictionRequested)
        return;
    // The delay counts down only while a request waits. After a prediction, the next request is
    // held back for one frame and answered in the following one, together with those that came
    // meanwhile.
    if (_predictionDelay > 0) {
        --_predictionDelay;
        return;
    }
    PredictTrajectory();
    _isPredictionRequested = false;
    _predictionDelay = PREDICTION_DELAY_TICK_COUNT;
}

// --- Prediction

void TrajectoryPhysicPredictor::PredictTrajectory()
{
    if (!_targetTransform || !_physicScene)
        return;
    Vector3 velocity;
    Vector3 angularVelocity;
    if (DataProvider) {
        velocity = DataProvider->GetLinearForce();
        angularVelocity = DataProvider->GetAngularForce();
        if (_trajectoryRenderer)
            _trajectoryRenderer->SetSpeedProgress(1.0f);
    } else if (_slingshotModule && _playerData && _statConversionConfig) {
        const Client::DummyPlayerModel& player = _playerData->PlayerIngameModel();
        // A ball that is not pulled yet is shown as if it rolled.
        const float speed = CalculateLaunchSpeed(player.Speed, _effectHelper.Get(), _ballSelectModule.Get());
        // The loft grows with the pull: a progress of 0.5 gives half of the player's loft angle.
        const Launch launch =
            CalculateLaunch(_slingshotModule->AimDirection(), speed, player.LoftAngle * _speedProgress,
                            _playerData->BallModel().Spin, *_statConversionConfig);
        velocity = launch.Velocity;
        angularVelocity = launch.AngularVelocity;
    }
    // RollMock divides by the speed, so a throw without velocity must end here. The old line
    // stays.
    if (velocity == Vector3::ZERO)
        return;

    _mockObject->Owner()->SetPosition(_cachedTargetPosition);
    _mockObject->Owner()->SetRotation({});
    // A kinematic body does not react to forces, so the mock is released before they are added.
    // VelocityChange leaves its mass out of account.
    _mockObject->SetKinematic(false);
    _mockObject->AddForce(velocity, Engine::ForceMode::VelocityChange);
    _mockObject->AddTorque(angularVelocity, Engine::ForceMode::VelocityChange);

    // A ball thrown upwards comes down after this time.
    const float flightSeconds = 2.0f * std::abs(velocity.y) / _physicScene->Gravity().Length();
    _mockPosition.clear();
    RollMock(velocity.Length(), flightSeconds);
    // Kinematic again, the mock is not carried on by later steps of the scene.
    _mockObject->SetKinematic(true);
    if (!_mockPosition.empty() && _trajectoryRenderer)
        _trajectoryRenderer->SetPositions(_mockPosition);
}

void TrajectoryPhysicPredictor::RollMock(float speed, float flightSeconds)
{
    const float drawnShare = _playerData ? _playerData->BallModel().Trajectory : 1.0f;
    const float endZ = drawnShare * MAX_BALL_Z_POSITION;
    // The full length is spread over 50 points: at a speed of 7, one comes every 17.5 / 7 / 50 =
    // 0.05 seconds, or 0.35 along the lane. A Trajectory of 0.5 ends the line at 8.75 but keeps
    // this spacing.
    const float pointSeconds = MAX_BALL_Z_POSITION / speed / EXPECTED_ITERATION_COUNT;
    float elapsed = 0.0f;
    float previousX = 0.0f;
    float previousZ = 0.0f;
    for (int pass = 0; pass <= MAX_ITERATION_COUNT; ++pass) {
        // These are copies, so cutting them at the edge changes the drawn line and not the mock.
        auto [x, y, z] = _mockObject->Position();
        if (z >= endZ)
            return;
        if (std::abs(x) >= CLAMP_BALL_X_POSITION) {
            const float edge = std::copysign(CLAMP_BALL_X_POSITION, x);
            // The last point was already on this edge, so the line ends there. A ball that has
            // come back in between is drawn further.
            if (previousX / edge >= 1.0f)
                return;
            // The point is moved back along the last stretch onto the edge: between (0.5, 8.0) and
            // (0.7, 8.4), x is 0.6 halfway, so z becomes 8.2.
            z = previousZ + (z - previousZ) * ((edge - previousX) / (x - previousX));
            x = edge;
        }
        if (z >= INTERSECTED_POSITION_Z) {
            if (previousZ < INTERSECTED_POSITION_Z) {
                // The line begins exactly at the crossing: between (0.10, -0.1) and (0.14, 0.3)
                // the share is 0.25, so x is 0.11.
                const float share = (INTERSECTED_POSITION_Z - previousZ) / (z - previousZ);
                _mockPosition.push_back(OnLane(previousX + (x - previousX) * share, INTERSECTED_POSITION_Z));
            } else {
                _mockPosition.push_back(OnLane(x, z));
            }
        }
        const bool isLanding = elapsed < flightSeconds && flightSeconds < elapsed + pointSeconds;
        const float seconds = isLanding ? elapsed + pointSeconds - flightSeconds : pointSeconds;
        // The scene is stepped in whole steps. At least one is needed, or a pass with a very short
        // time would leave the mock where it is.
        const int steps = std::max(1, static_cast<int>(std::lround(seconds / Engine::Clock::FIXED_STEP_SECONDS)));
        StepMock(steps);
        // The time of the steps really made is counted, as rounding can set it apart from the time
        // that was wanted.
        elapsed += static_cast<float>(steps) * Engine::Clock::FIXED_STEP_SECONDS;
        previousX = x;
        previousZ = z;
    }
    // The points gathered so far are still drawn by PredictTrajectory.
    Logger::Global().LogWarning("OVERFLOW ITERATION COUNT!!");
}

void TrajectoryPhysicPredictor::StepMock(int steps)
{
    // These are the very steps of the real throw: longer ones, or one friction for several, would bend a hook
    // otherwise.
    for (int step = 0; step < steps; ++step) {
        // The friction depends on the mock's place, which each step changes, so it is set anew
        // before the next one.
        ApplyFriction();
        _physicScene->Step(Engine::Clock::FIXED_STEP_SECONDS);
    }
}

void TrajectoryPhysicPredictor::ApplyFriction()
{
    // Without _trackFriction the material keeps the values that it has.
    if (_trackFriction)
        _trackMaterial->StaticFriction = _trackMaterial->DynamicFriction =
            _trackFriction->GetFrictionForPosition(_mockObject->Position());
}

} // namespace Gameplay
