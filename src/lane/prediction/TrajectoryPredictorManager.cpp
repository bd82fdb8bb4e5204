#include "lane/prediction/TrajectoryPredictorManager.h"

#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "foundation/Logger.h"

namespace Gameplay {

void TrajectoryPredictorManager::LoadPhysics(const Engine::Action<>& onloaded)
{
    _onSceneLoaded = onloaded;
    _loading = StartRoutine(Load());
}

Engine::Routine TrajectoryPredictorManager::Load()
{
    const auto loading =
        Engine::World::Current().LoadScene(PHYSIC_SCENE_NAME, Engine::LoadMode::Additive, Engine::ScenePhysics::Own);
    while (loading && !loading->IsDone())
        co_await Engine::NextFrame{};
    TakePredictor();
    _onSceneLoaded();
}

void TrajectoryPredictorManager::TakePredictor()
{
    _trajectoryPredictor = nullptr;
    if (Engine::Scene* scene = Engine::World::Current().FindScene(PHYSIC_SCENE_NAME))
        for (const Engine::SceneObject* root : scene->Roots())
            if (auto* predictor = root->FindBehaviour<TrajectoryPhysicPredictor>();
                predictor && !_trajectoryPredictor) {
                _trajectoryPredictor = predictor;
                predictor->SetPhysicScene(Engine::PhysicsScene::Of(*scene));
            }
    if (!_trajectoryPredictor) {
        Logger::Global().LogError("The scene {0} has no predictor: no line shows where the ball will roll",
                                  PHYSIC_SCENE_NAME);
        _trajectoryPredictor = Engine::MakeDefault<TrajectoryPhysicPredictor>(Owner());
        _trajectoryPredictor->Owner()->SetActive(false);
    }
    _trajectoryPredictor->SetTrajectoryRenderer(*_predictionRenderer);
}

void TrajectoryPredictorManager::UnloadPhysics()
{
    _loading.Stop();
    Engine::World::Current().UnloadScene(PHYSIC_SCENE_NAME);
}

} // namespace Gameplay
