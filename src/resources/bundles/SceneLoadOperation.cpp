#include "resources/bundles/SceneLoadOperation.h"

#include "resources/ResourceSystem.h"

void AsyncOperationWrapper::Update()
{
    if (_asyncOperation->IsDone())
        Finish();
}

float SceneLoadOperation::Progress() const
{
    // A scene that does not exist keeps no loading screen waiting.
    if (IsComplete())
        return 1.0f;
    const float bundle = _bundleLoadOperation    ? _bundleLoadOperation->Progress()
        : State() == Client::OperationState::New ? 0.0f
                                                 : 1.0f;
    const float scene = _sceneLoadOperation ? _sceneLoadOperation->Progress() : 0.0f;
    return 0.5f * bundle + 0.5f * scene;
}

void SceneLoadOperation::Update()
{
    if (_sceneLoadOperation) {
        if (_sceneLoadOperation->IsDone())
            Finish();
        return;
    }
    if (_bundleLoadOperation)
        return;
    ResourceSystem* resources = ResourceSystem::Instance();
    if (resources && !_bundleName.empty() && !resources->IsBundleBallAvailable(_bundleName))
        _bundleLoadOperation = resources->LoadBundleBall(_bundleName, {*this, &SceneLoadOperation::OnBundleLoaded});
    else
        OnBundleLoaded();
}

void SceneLoadOperation::OnBundleLoaded()
{
    ResourceSystem* resources = ResourceSystem::Instance();
    if (!resources || IsComplete())
        return;
    _bundleLoadOperation = nullptr;
    _sceneLoadOperation = resources->LoadLevelAsync(_sceneName, /*additive=*/true);
    if (_sceneLoadOperation)
        _sceneLoadOperation->AllowActivation = false;
    else if (resources->IsReady())
        Cancel();
}

void SceneLoadOperation::SetAllowSceneActivation(bool allow)
{
    if (_sceneLoadOperation)
        _sceneLoadOperation->AllowActivation = allow;
}

void SceneLoadOperation::GiveUpScene()
{
    if (_sceneLoadOperation)
        _sceneLoadOperation->Cancel();
}
