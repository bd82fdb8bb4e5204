#pragma once

#include <memory>
#include <string>

#include "engine/scene/Scene.h"
#include "resources/Operation.h"

/// A loaded scene that waits until it may begin.
class IAsyncSceneOperation {
public:
    virtual bool AllowSceneActivation() const = 0;
    /// Does nothing while the scene has not begun to load.
    virtual void SetAllowSceneActivation(bool allow) = 0;
    /// Gives up the scene, which would hold up everything that is loaded after it.
    virtual void GiveUpScene() = 0;

protected:
    ~IAsyncSceneOperation() = default;
};

/// Waits for a scene that is being loaded already.
class AsyncOperationWrapper final : public Client::Operation, public IAsyncSceneOperation {
public:
    explicit AsyncOperationWrapper(std::shared_ptr<Engine::SceneOperation> op)
        : _asyncOperation(std::move(op))
    {
    }

    float Progress() const override { return _asyncOperation->Progress(); }
    void Update() override;
    bool AllowSceneActivation() const override { return _asyncOperation->AllowActivation; }
    void SetAllowSceneActivation(bool allow) override { _asyncOperation->AllowActivation = allow; }
    void GiveUpScene() override { _asyncOperation->Cancel(); }

private:
    std::shared_ptr<Engine::SceneOperation> _asyncOperation;
};

/// Loads a group of content packages, unless it is there or none is named, and then a scene beside the open ones. The
/// scene waits for its activation.
class SceneLoadOperation final : public Client::Operation, public IAsyncSceneOperation {
public:
    SceneLoadOperation(std::string sceneName, std::string bundleName)
        : _sceneName(std::move(sceneName))
        , _bundleName(std::move(bundleName))
    {
    }

    /// Half of the progress is for the packages, half for the scene.
    float Progress() const override;
    void Update() override;
    bool AllowSceneActivation() const override { return _sceneLoadOperation && _sceneLoadOperation->AllowActivation; }
    void SetAllowSceneActivation(bool allow) override;
    void GiveUpScene() override;

private:
    void OnBundleLoaded();

    std::string _sceneName;
    std::string _bundleName;
    std::shared_ptr<Client::Operation> _bundleLoadOperation;
    std::shared_ptr<Engine::SceneOperation> _sceneLoadOperation;
};
