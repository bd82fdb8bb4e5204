#pragma once

#include <memory>

#include "devtools/ExperimentModule.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Fields.h"
#include "tutorial/GuidedThrows.h"

namespace Client {

/// The box behind the pins, which experiments change.
class ExperimentSceneHolder final : public Engine::Behaviour {
public:
    std::shared_ptr<Engine::PhysicsMaterial> PMATPinBox; ///< The material of the side walls.
    std::shared_ptr<Engine::PhysicsMaterial> PMATPinBoxBack;
    Engine::Ref<Engine::SceneObject> GOPinBoxBackWall;

    FIELDS(FIELD(PMATPinBox), FIELD(PMATPinBoxBack), FIELD(GOPinBoxBackWall))
};

/// Leads through the throws of the chosen experiment. Before each throw the console says what is different.
class ExperimentIngameStepController final : public Tutorial::GuidedThrows {
public:
    /// Takes the scene's box. Without it, experiments with the box say so in the log and are over.
    ExperimentIngameStepController(const Tutorial::GuideParts& parts, ExperimentStage stage,
                                   ExperimentSceneHolder* sceneHolder);
};

} // namespace Client
