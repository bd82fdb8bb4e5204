#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/scene/Fields.h"

namespace Gameplay {
class ExtraEffectHelper;
class MatchSubject;
class ObjectHolder;
class PlayerControllWrapper;
} // namespace Gameplay
namespace Shared::Messages {
struct MatchData;
}
namespace UISystem {
class BallSelectModule;
class InGameController;
} // namespace UISystem

namespace Client {

/// Scripted throws that show how the physics behave. None are running.
class ExperimentModule final : public Engine::Object {
public:
    ExperimentModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/) { }

    bool IsActive() const { return false; }
};

/// What an experiment needs of its scene.
class ExperimentSceneHolder final : public Engine::Behaviour {
public:
    FIELDS()
};

/// The throws of one experiment. There are none: it waits for the end of the run.
class ExperimentIngameStepController final : public Engine::Object {
public:
    Engine::Event<> OnExperimentEnded;

    ExperimentIngameStepController(CoreLoop::CoreServices& /*services*/, Gameplay::ObjectHolder& /*objectHolder*/,
                                   Shared::Messages::MatchData& /*matchData*/, Gameplay::MatchSubject& /*matchSubject*/,
                                   UISystem::BallSelectModule& /*ballSelectModule*/,
                                   Gameplay::PlayerControllWrapper& /*playerControllWrapper*/,
                                   UISystem::InGameController& /*inGameController*/,
                                   Gameplay::ExtraEffectHelper& /*extraEffectHelper*/,
                                   ExperimentSceneHolder* /*experimentSceneHolder*/)
    {
    }

    void Start() { }
};

} // namespace Client
