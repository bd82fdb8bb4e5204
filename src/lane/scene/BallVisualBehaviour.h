#pragma once

#include <memory>

#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"

namespace Client {
struct BallsVisualData;
}

namespace Gameplay {

/// Paints a ball. The materials are the shared ones, so everything that is made of them changes with the ball.
class BallVisualBehaviour final : public Engine::Behaviour {
public:
    void Setup(const Client::BallsVisualData& ballsVisualData);

private:
    Engine::Ref<Engine::SceneObject> _rendererRT; ///< The object that holds what is seen inside the ball.
    std::shared_ptr<Engine::Material> _ballMaterial;
    std::shared_ptr<Engine::Material> _ballPreviewMaterial;
    std::shared_ptr<Engine::Material> _ballBloomMaterial;
    std::shared_ptr<Engine::Material> _ballShadowMaterial;

    Engine::Ref<Engine::SceneObject> _objInsert;

    FIELDS(FIELD(_rendererRT), FIELD(_ballMaterial), FIELD(_ballPreviewMaterial), FIELD(_ballBloomMaterial),
           FIELD(_ballShadowMaterial))
};

} // namespace Gameplay
