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

    FIELDS(FIELD(PMATPinBox), FIELD(PMATPinBoxBack), OPTIONAL(GOPinBoxBackWall))
};

/// The throws of the chosen experiment. Before each, the console says what is different.
class ExperimentIngameStepController final : public Tutorial::GuidedThrows {
public:
    /// The scene's box may be missing; experiments with it then have nothing to show.
    ExperimentIngameStepController(const Tutorial::GuideParts& parts, ExperimentStage stage,
                                   ExperimentSceneHolder* sceneHolder);
};

} // namespace Client
