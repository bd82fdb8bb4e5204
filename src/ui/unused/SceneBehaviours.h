#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Fields.h"

namespace Engine {
class Label;
}

// These behaviours do small things for objects of the 3D scenes.

namespace UISystem {

/// Keeps its object upright while the ball turns, and tells shaders how the ball lies: `_worldToBall`.
class BallLockRotation final : public Engine::Behaviour {
public:
    void OnLateUpdate() override;

    FIELDS(OPTIONAL(ball))

private:
    Engine::Ref<Engine::SceneObject> ball;
};

/// Lets the camera on its object give its distances to shaders.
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

/// Tells shaders the light that comes from everywhere: `_AmbientPower` and `_FloorLevel`.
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

/// Lets a character that stands around change its pose now and then.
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

/// Moves its object to where the finger is.
class FollowMouse final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS(FIELD(speed), FIELD(distanceFromCam))

private:
    float speed = 2.0f;
    float distanceFromCam = 5.0f; ///< The distance in metres.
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
    float rotationSpeed = 1.0f; ///< The speed in degrees a second, around the object's own upward axis.
};

} // namespace UISystem
