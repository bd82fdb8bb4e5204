/*
 * Steps a group of operations as one and averages their progress. Scenes in the group are held
 * back until everything is complete or nearly loaded, and are then let in during the same step.
 * The owner adds operations, calls Update once a frame, and calls Cancel when it leaves.
 */
#include "app/states/LoadingOperations.h"

#include "resources/bundles/SceneLoadOperation.h"

namespace Client::CoreLoop {

namespace {

/// The progress at which a loaded scene waits to be let in.
constexpr float HELD_SCENE_PROGRESS = 0.9f;

} // namespace

void LoadingOperations::Add(std::shared_ptr<Operation> operation)
{
    if (operation)
        _operations.push_back(std::move(operation));
}

bool LoadingOperations::Update()
{
    if (_operations.empty())
        return false;

    // Completion is read before each operation is stepped, so an operation that finishes during
    // this call is reported by the next one.
    bool areAllComplete = true;
    bool areAllNearlyThere = true;
    float sum = 0.0f;
    for (const auto& operation : _operations) {
        areAllComplete = areAllComplete && operation->IsComplete();
        areAllNearlyThere =
            areAllNearlyThere && (operation->IsComplete() || operation->Progress() >= HELD_SCENE_PROGRESS);
        sum += operation->Progress();
        if (operation->IsReady())
            operation->Start();
        if (!operation->IsComplete())
            operation->Update();
    }
    if (areAllComplete)
        return true;

    if (areAllNearlyThere)
        for (const auto& operation : _operations)
            if (auto* scene = dynamic_cast<IAsyncSceneOperation*>(operation.get()))
                scene->SetAllowSceneActivation(true);
    // With one operation at 0.9 and another at 0.5, the scenes stay held and the progress is 0.7.
    _progress = sum / static_cast<float>(_operations.size());
    return false;
}

void LoadingOperations::Cancel()
{
    for (const auto& operation : _operations) {
        if (operation->IsComplete())
            continue;
        if (auto* scene = dynamic_cast<IAsyncSceneOperation*>(operation.get()))
            scene->GiveUpScene();
        operation->Cancel();
    }
    _operations.clear();
    _progress = 0.0f;
}

} // namespace Client::CoreLoop
