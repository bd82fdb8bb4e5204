#pragma once

#include "engine/scene/Fields.h"
#include "engine/view/LineRenderer.h"

namespace Gameplay {

/// The band between the ball and a fixed point: the stronger the pull, the thinner its middle and the faster it runs.
class SlingshotAimFlow final : public Engine::Behaviour {
public:
    bool IsInversed = false; ///< The texture runs from the fixed point to the ball.

    /// The ball.
    void SetRootTransform(Engine::SceneObject* root) { _objRootTransform = root; }
    void SetSpeedProgress(float speedProgress) { _speedProgress = speedProgress; }

    Engine::Vector3 GetStartPosition() const { return IsInversed ? MovedPosition() : RootPosition(); }
    Engine::Vector3 GetEndPosition() const { return IsInversed ? RootPosition() : MovedPosition(); }

    void OnEnabled() override;
    void OnUpdate() override;

    FIELDS(FIELD(_objMovedObject), FIELD(_renderer))

private:
    Engine::Vector3 MovedPosition() const { return _objMovedObject->Position(); }
    Engine::Vector3 RootPosition() const { return _objRootTransform->Position(); }
    void AlignFlow();
    void UpdateColorGradient();

    Engine::Ref<Engine::SceneObject> _objMovedObject;
    Engine::Ref<Engine::LineRenderer> _renderer;
    Engine::Ref<Engine::SceneObject> _objRootTransform;
    float _speedProgress = 0.0f;
    float _textureOffset = 0.0f;
};

} // namespace Gameplay
