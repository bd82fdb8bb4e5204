#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Fields.h"

namespace Engine {
class Label;
}

// Small things that objects of the 3D scenes do.

namespace UISystem {

/// Keeps its object upright while the ball turns, and tells shaders how the ball lies: `_worldToBall`.
class BallLockRotation final : public Engine::Behaviour {
public:
    void OnLateUpdate() override;

    FIELDS(OPTIONAL(ball))

private:
    Engine::Ref<Engine::SceneObject> ball;
};

/// Has the camera on its object leave its distances to shaders.
class CameraDepthTexture final : public Engine::Behaviour {
public:
    void OnCreated() override;

    FIELDS()
};

class SplashText final : public Engine::Behaviour {
public:
    void SetText(std::string_view text);

    FIELDS(FIELD(_textMesh))

private:
    Engine::Ref<Engine::Label> _textMesh;
};

/// Shows one of several texts.
class SplashTextVariation final : public Engine::Behaviour {
public:
    void OnStart() override;

    FIELDS(FIELD(textMeshPro), FIELD(text), FIELD(textNumber))

private:
    Engine::Ref<Engine::Label> textMeshPro;
    Engine::List<std::string> text;
    int32_t textNumber = 0;
};

/// The light that comes from everywhere, for shaders: `_AmbientPower` and `_FloorLevel`.
class SceneAmbientLightPower final : public Engine::Behaviour {
public:
    void OnCreated() override { Apply(); }
    void OnUpdate() override { Apply(); }

    FIELDS(FIELD(ambientPower), FIELD(floorLevel))

private:
    void Apply() const;

    float ambientPower = 1.0f;
    float floorLevel = 0.0f;
};

/// Has a character that stands around change its pose now and then.
class RandIdle final : public Engine::Behaviour {
public:
    void OnStart() override { UpdateState(); }
    void OnDestroyed() override;

    FIELDS()

private:
    void UpdateState();
    void Stop();
    void SetPose(int pose);
};

class CameraLookAt final : public Engine::Behaviour {
public:
    void OnLateUpdate() override;

    FIELDS(OPTIONAL(target))

private:
    Engine::Ref<Engine::SceneObject> target;
};

/// Goes where the finger is.
class FollowMouse final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS(FIELD(speed), FIELD(distanceFromCam))

private:
    float speed = 2.0f;
    float distanceFromCam = 5.0f; ///< metres
};

class LookAtMouse final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS()
};

class RotateToMouse final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS()
};

class Rotate final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS(FIELD(rotationSpeed))

private:
    float rotationSpeed = 1.0f; ///< degrees a second about its own up
};

} // namespace UISystem
