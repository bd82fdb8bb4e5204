#pragma once

#include <vector>

#include "engine/base/Vector.h"
#include "engine/scene/Fields.h"

namespace UISystem {

/// The backdrop of the start-up window, whose layers shift as the phone is tilted, the nearer the more.
class AuthorizationWindowParalax final : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

    FIELDS(FIELD(_trLogo), FIELD(_trCharacters), FIELD(_trPin), FIELD(_trBluredPin), FIELD(_gyroCenter),
           FIELD(_gyroRange))

private:
    struct LayerData {
        Engine::Ref<Engine::SceneObject> Layer;
        Engine::Vector3 Position; ///< The place where the layer rests.
        Engine::Vector2 Multiplier; ///< The metres that the layer moves to each side.
    };

    /// Gives the side to which the phone is tilted, from -1 to 0 along both axes. In the developers' tools the pointer
    /// decides.
    Engine::Vector2 Tilt() const;

    Engine::Ref<Engine::SceneObject> _trLogo;
    Engine::Ref<Engine::SceneObject> _trCharacters;
    Engine::Ref<Engine::SceneObject> _trPin;
    Engine::Ref<Engine::SceneObject> _trBluredPin;
    Engine::Vector2 _gyroCenter{0.0f, 25.0f}; ///< The angles at which the phone is usually held, in degrees.
    Engine::Vector2 _gyroRange{30.0f, 10.0f}; ///< The degrees to each side that count.

    float passiveMotionTranslationH = 0.0f;
    float passiveMotionTranslationV = 0.0f;
    std::vector<LayerData> _layers;
    int _skippedUpdates = 0;
};

} // namespace UISystem
