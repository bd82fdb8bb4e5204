#pragma once

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace Gameplay {

/// Makes a band of light sweep across the image on its object, with a pause after each sweep.
class LightMoving final : public Engine::Behaviour {
public:
    /// Gives the image a material of its own.
    void Setup();

    void OnStart() override { Setup(); }
    void OnUpdate() override;

    FIELDS(FIELD(_animationTime), FIELD(_animationPauseTime), FIELD(_lightDirection))

private:
    float _animationTime = 1.0f; ///< seconds
    float _animationPauseTime = 5.0f;
    Engine::Vector4 _lightDirection{0.5f, 0.5f, 0.0f, 0.0f};

    float lightProgress = 0.0f;
    float _time = 0.0f;
    std::shared_ptr<Engine::Material> _material;
};

} // namespace Gameplay
