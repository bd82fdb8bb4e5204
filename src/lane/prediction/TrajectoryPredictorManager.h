#pragma once

#include "engine/base/Action.h"
#include "lane/prediction/TrajectoryPhysicPredictor.h"

namespace Gameplay {

/// Loads the lane on which throws are predicted, with physics of its own, beside the match's scene.
class TrajectoryPredictorManager final : public Engine::Behaviour {
public:
    static constexpr const char* PHYSIC_SCENE_NAME = "PhysicScene";

    void LoadPhysics(const Engine::Action<>& onloaded);
    /// Unloads the lane, also while it is still loading; the callback of the loading then never comes.
    void UnloadPhysics();
    /// Gives the predictor, which exists from the callback of the loading on.
    TrajectoryPhysicPredictor& TrajectoryPredictor() const { return *_trajectoryPredictor; }

    void OnCreated() override { _predictionRenderer->Clear(); }

    FIELDS(FIELD(_predictionRenderer))

private:
    Engine::Routine Load();
    void TakePredictor();

    Engine::Ref<TrajectoryPredictionRenderer> _predictionRenderer;
    Engine::Ref<TrajectoryPhysicPredictor> _trajectoryPredictor;
    Engine::Action<> _onSceneLoaded;
    Engine::Routine _loading;
};

} // namespace Gameplay
