#pragma once

#include "core/services/CoreServices.h"
#include "engine/base/Event.h"

namespace Gameplay {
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
class InGameTutorialController;
} // namespace UISystem

namespace Tutorial {

/// The guided throws of a tutorial match. There are none, so the stage counts as completed when the match begins.
class TutorialIngameStepController final : public Engine::Object {
public:
    Engine::Event<> OnTutorialEnded; ///< in a later frame than the start

    TutorialIngameStepController(Client::CoreLoop::CoreServices& services, Gameplay::ObjectHolder& /*objectHolder*/,
                                 Shared::Messages::MatchData& /*matchData*/, Gameplay::MatchSubject& /*matchSubject*/,
                                 UISystem::BallSelectModule& /*ballSelectModule*/,
                                 Gameplay::PlayerControllWrapper& /*playerControllWrapper*/,
                                 UISystem::InGameController& /*inGameController*/,
                                 UISystem::InGameTutorialController& /*tutorialController*/)
        : _tutorialModule(services.TutorialModule())
    {
    }

    void Start();

private:
    void End();

    TutorialModule& _tutorialModule;
};

} // namespace Tutorial
