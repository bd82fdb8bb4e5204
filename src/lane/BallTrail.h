#pragma once

#include "core/data/MatchVisuals.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// Sparks that fly along with the thrown ball.
class BallTrail final : public Engine::Behaviour {
public:
    using Style = Client::VisualTrailConfig::VisualTrailData;

    Engine::Ref<Engine::SceneObject> TrackedObject;

    /// Shows the trail, if there is a ball.
    void Show();
    void Hide() { Owner()->SetActive(false); }
    void SetupVisualData(const Style& style);

    void OnLateUpdate() override;

private:
    Engine::Ref<Engine::ParticleSystem> _psSphere;
    Engine::Ref<Engine::ParticleSystem> _psSparks;
    Engine::Ref<Engine::ParticleSystem> _psOrbital;
    std::shared_ptr<Engine::Material> _matTrail;

    Engine::Vector3 _previousPosition; ///< The ball's position in the last frame.

    FIELDS(FIELD(_psSphere), FIELD(_psSparks), FIELD(_psOrbital), FIELD(_matTrail))
};

} // namespace Gameplay
