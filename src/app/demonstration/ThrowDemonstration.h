#pragma once

#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"

/// Lets somebody pull the ball back with the mouse or a finger and let it go at ten pins, and lists what fell.
class ThrowDemonstration final : public Engine::Behaviour {
public:
    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

    /// The ball is back in place, and all pins stand.
    void Restart();
    /// Sideways in metres a metre down the lane; the power goes from 0 to 1.
    void Throw(float sideways, float power);
    int FallenPins() const;

    FIELDS(FIELD(_camera), FIELD(_ball), FIELD(_pins), FIELD(_aim), FIELD(_power), FIELD(_restart), FIELD(_list),
           FIELD(_row), FIELD(_hint))

private:
    struct Pin {
        Engine::RigidBody* Body;
        Engine::Vector3 Spot;
    };

    /// Where on the floor a point of the screen lies.
    std::optional<Engine::Vector3> FloorAt(Engine::Vector2 screenPoint) const;
    void Aim(Engine::Vector3 pointer);
    float Sideways() const; ///< of the way that the pull gives
    Engine::Routine WatchThrow();
    void AddResult();

    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::RigidBody> _ball;
    Engine::Ref<Engine::SceneObject> _pins; ///< with the pins below it
    Engine::Ref<Engine::LineRenderer> _aim;
    Engine::Ref<Engine::Image> _power;      ///< filled as far as the ball is pulled
    Engine::Ref<Engine::Button> _restart;
    Engine::Ref<Engine::ScrollView> _list;
    Engine::Ref<Engine::Label> _row;        ///< copied for each throw
    Engine::Ref<Engine::SceneObject> _hint; ///< seen until somebody aims

    std::vector<Pin> _standing; ///< all pins, at the spots where they stood first
    Engine::Vector3 _start;     ///< of the ball
    Engine::Vector3 _pull;      ///< from there to the pointer
    bool _isAiming = false;
    bool _isRolling = false;
    int _throws = 0;
};
