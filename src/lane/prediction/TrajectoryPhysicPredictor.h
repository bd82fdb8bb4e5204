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

/// Gives the two changes of velocity of a throw when they do not come from the slingshot.
class IPredictorDataProvider {
public:
    virtual Engine::Vector3 GetLinearForce() const = 0;
    virtual Engine::Vector3 GetAngularForce() const = 0;

protected:
    ~IPredictorDataProvider() = default;
};

/// Throws a proxy ball down a lane of its own whenever the aim changed, and has its way drawn. The steps are those of
/// the real throw, so that both balls roll alike.
class TrajectoryPhysicPredictor final : public Engine::Behaviour {
public:
    const IPredictorDataProvider* DataProvider = nullptr;

    void SetPhysicScene(Engine::PhysicsScene& physicScene);
    void SetTrajectoryRenderer(TrajectoryPredictionRenderer& renderer);
    /// Takes the real ball.
    void SetTargetObject(Engine::SceneObject* target);
    void SetTrackFriction(TrackFriction* trackFriction) { _trackFriction = trackFriction; }
    void SetPlayerData(Client::IPlayerData& playerData);
    void SetSlingshotModule(ISlingshot& slingshot);
    void SetBallSelectModule(IBallChoice& ballChoice);
    void SetExtraEffectHelper(ExtraEffectHelper& effectHelper);

    bool IsTracked() const { return _isTracked; }
    void SetTracked(bool isTracked);
    void SwitchBorders(bool isEnabled) { _objBorderHolder->SetActive(isEnabled); }
    /// Asks for a prediction after one of the next frames, while the ball is tracked.
    void RequestPrediction() { _isPredictionRequested = true; }
    void Reset();
    /// Forgets everything about the match.
    void ClearPredictor();

    /// Gives the points of the last prediction, on the lane.
    const std::vector<Engine::Vector3>& PredictedPath() const { return _mockPosition; }
    /// Predicts at once, whether a prediction was requested or not.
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
    /// The config is held while the ball is tracked.
    std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> _statConversionConfig;
    Engine::Subscriptions _subscriptions;

    bool _isTracked = false;
    bool _isPredictionRequested = false;
    int _predictionDelay = 0; ///< The frames to wait before the way is foretold.

    // The values that the last prediction was made for.
    SlingshotMode _aimMode = SlingshotMode::None;
    int32_t _spin = NO_SPIN;
    float _speedProgress = 0.0f;
    Engine::Vector3 _previousAimDirection = Engine::Vector3::FORWARD;
    Engine::Vector3 _prevBallPosition;

    /// The place where the ball rests. While the player aims, the ball is elsewhere.
    Engine::Vector3 _cachedTargetPosition;
    std::vector<Engine::Vector3> _mockPosition;
};

} // namespace Gameplay
