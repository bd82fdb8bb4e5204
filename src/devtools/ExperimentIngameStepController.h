#pragma once

#include <memory>

#include "devtools/ExperimentModule.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Fields.h"
#include "tutorial/GuidedThrows.h"

namespace Client {

/// What the experiments change beside the pins: the box behind them.
class ExperimentSceneHolder final : public Engine::Behaviour {
public:
    std::shared_ptr<Engine::PhysicsMaterial> PMATPinBox; ///< of its side walls
    std::shared_ptr<Engine::PhysicsMaterial> PMATPinBoxBack;
    Engine::Ref<Engine::SceneObject> GOPinBoxBackWall;

    FIELDS(FIELD(PMATPinBox), FIELD(PMATPinBoxBack), FIELD(GOPinBoxBackWall))
};

/// The throws of the chosen experiment. Before each, the console says what is different.
class ExperimentIngameStepController final : public Tutorial::GuidedThrows {
public:
    /// Without the scene's box, experiments with it say so in the log and are over.
    ExperimentIngameStepController(const Tutorial::GuideParts& parts, ExperimentStage stage,
                                   ExperimentSceneHolder* sceneHolder);
};

} // namespace Client
