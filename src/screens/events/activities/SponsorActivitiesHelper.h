#pragma once

#include <vector>

#include "core/data/ProgressVisuals.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/picture/Material.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

// These classes make everything that stands and glitters beside the road of fame.

namespace UISystem {

/// Puts houses, trees and other things beside the row of a level or a step.
class SponsorActivitiesHelper final {
public:
    using Objects = std::vector<Engine::Ref<Engine::SceneObject>>; ///< The objects are made anew with each show.
    using Images = std::vector<Engine::Ref<Engine::Image>>; ///< The pictures are kept for the next show.

    static void ShowDecors(const Engine::List<Client::FameDecorVisualData>& decors, Objects& spawnedObjects,
                           Images& spawnedImages, Engine::Rectangle& decorHolder);
    static void HideDecors(Objects& spawnedObjects, const Images& spawnedImages);
};

/// Lets the stars on its object come from everywhere behind it.
class SponsorActivitiesStarBack final : public Engine::Behaviour {
public:
    void OnEnabled() override;

    FIELDS(FIELD(_particles))

private:
    Engine::Ref<Engine::ParticleSystem> _particles;
};

/// Lets materials show nothing but a sprite of their picture.
class SponsorActivitiesMaterialSetup final : public Engine::Behaviour {
public:
    struct MaterialData {
        std::shared_ptr<Engine::Material> Material;
        std::shared_ptr<Engine::Sprite> Sprite;

        FIELDS(FIELD(Material), FIELD(Sprite))
    };

    void OnEnabled() override { SetupMaterial(); }
    void SetupMaterial() const;

    FIELDS(FIELD(_materials))

private:
    Engine::List<MaterialData> _materials;
};

} // namespace UISystem
