#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "core/data/StatTypes.h"
#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/TrackFriction.h"
#include "lane/control/ISlingshot.h"
#include "lane/prediction/TrajectoryPredictionRenderer.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

/// Where the two changes of velocity come from when it is not the slingshot.
class IPredictorDataProvider {
public:
    virtual Engine::Vector3 GetLinearForce() const = 0;
    virtual Engine::Vector3 GetAngularForce() const = 0;

protected:
    ~IPredictorDataProvider() = default;
};

/// Throws a proxy ball down a lane of its own whenever the aim changed, and has the way drawn that it took. The steps
/// are those of the real throw, so that both roll alike.
class TrajectoryPhysicPredictor final : public Engine::Behaviour {
public:
    const IPredictorDataProvider* DataProvider = nullptr;

    void SetPhysicScene(Engine::PhysicsScene& physicScene);
    void SetTrajectoryRenderer(TrajectoryPredictionRenderer& renderer);
    /// The real ball.
    void SetTargetObject(Engine::SceneObject* target);
    void SetTrackFriction(TrackFriction* trackFriction) { _trackFriction = trackFriction; }
    void SetPlayerData(Client::IPlayerData& playerData);
    void SetSlingshotModule(ISlingshot& slingshot);
    void SetBallSelectModule(IBallChoice& ballChoice);
    void SetExtraEffectHelper(ExtraEffectHelper& effectHelper);

    bool IsTracked() const { return _isTracked; }
    void SetTracked(bool isTracked);
    void SwitchBorders(bool isEnabled) { _objBorderHolder->SetActive(isEnabled); }
    /// Runs after one of the next frames, while it is tracked.
    void RequestPrediction() { _isPredictionRequested = true; }
    void Reset();
    /// Forgets the match.
    void ClearPredictor();

    /// Of the last prediction, on the lane.
    const std::vector<Engine::Vector3>& PredictedPath() const { return _mockPosition; }
    /// At once, whatever was requested.
    void PredictTrajectory();

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroyed() override { ClearPredictor(); }

    FIELDS(FIELD(_mockObject), FIELD(_trackMaterial), FIELD(_objBorderHolder))

private:
    static constexpr int32_t NO_SPIN = std::numeric_limits<int32_t>::max();

    void HandleAimDirectionChanged(float directionAngle);
    void OnSlingshotModeChanged(const SlingshotMode& mode);
    void OnSlingshotSpeedProgressChanged(const float& speedProgress);
    void OnSpinChanged(const int32_t& spin);
    void HandleExtraEffectTypeChanged(const Client::ExtraEffectType& type);
    void HandleBallSelect(const Engine::Text& ballId);

    void RollMock(float speed, float flightSeconds);
    void StepMock(int steps);
    void ApplyFriction();

    Engine::Ref<Engine::RigidBody> _mockObject;
    std::shared_ptr<Engine::PhysicsMaterial> _trackMaterial;
    Engine::Ref<Engine::SceneObject> _objBorderHolder;

    Engine::Ref<Engine::PhysicsScene> _physicScene;
    Engine::Ref<TrajectoryPredictionRenderer> _trajectoryRenderer;
    Engine::Ref<Engine::SceneObject> _targetTransform;
    Engine::Ref<TrackFriction> _trackFriction;
    Client::IPlayerData* _playerData = nullptr;
    Engine::Ref<ISlingshot> _slingshotModule;
    Engine::Ref<IBallChoice> _ballSelectModule;
    Engine::Ref<ExtraEffectHelper> _effectHelper;
    std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> _statConversionConfig; ///< while it is tracked
    Engine::Subscriptions _subscriptions;

    bool _isTracked = false;
    bool _isPredictionRequested = false;
    int _predictionDelay = 0; ///< frames

    // What the last prediction was made for.
    SlingshotMode _aimMode = SlingshotMode::None;
    int32_t _spin = NO_SPIN;
    float _speedProgress = 0.0f;
    Engine::Vector3 _previousAimDirection = Engine::Vector3::FORWARD;
    Engine::Vector3 _prevBallPosition;

    Engine::Vector3 _cachedTargetPosition; ///< where the ball rests; aimed with, it is elsewhere
    std::vector<Engine::Vector3> _mockPosition;
};

} // namespace Gameplay
