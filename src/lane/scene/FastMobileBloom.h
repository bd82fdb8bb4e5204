#pragma once

#include "engine/scene/Fields.h"
#include "engine/view/Camera.h"

namespace Gameplay {

/// Lets bright parts of the picture glow beyond their edges. It works on small copies of the picture.
class FastMobileBloom final : public Engine::Behaviour, public Engine::IImageEffect {
public:
    float threshold = 0.6f; ///< The brightness from which a part glows.
    float intensity = 0.0f;
    float blurSize = 1.0f; ///< pixels
    int blurIterations = 3;
    std::shared_ptr<Engine::Material> fastBloomMaterial;

    void OnRenderImage(Engine::RenderTexture& source, Engine::RenderTexture& destination) override;

    FIELDS(FIELD(threshold), FIELD(intensity), FIELD(blurSize), FIELD(blurIterations), FIELD(fastBloomMaterial))
};

/// Switches a bloom off while nobody would see it.
class FastMobileBloomEnabler final : public Engine::Behaviour {
public:
    void OnUpdate() override;

    FIELDS(FIELD(_mobileBloom))

private:
    Engine::Ref<FastMobileBloom> _mobileBloom;
};

} // namespace Gameplay
