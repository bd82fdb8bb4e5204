#pragma once

#include <memory>

#include "core/data/TutorialStage.h"
#include "match/GameStateMachine.h"

namespace Replayer {
class ReplayObjectProvider;
}
namespace Shared::Messages {
struct MatchData;
}
namespace UISystem {
class BallSelectModule;
class InGameEmojiChatModule;
} // namespace UISystem

namespace Gameplay {

class ExtraEffectHelper;

class GameAnalyticContext final { };

/// Leads the player through their throws. There are none.
class PlayerControllWrapper final : public Engine::Object {
public:
    PlayerControllWrapper(Client::CoreLoop::CoreServices& /*services*/, ObjectHolder& /*objectHolder*/,
                          UISystem::InGameController& /*inGameController*/, Shared::Messages::MatchData& /*matchData*/,
                          PhysicSubject& /*physicSubject*/, Replayer::ReplayObjectProvider& /*replayObjectProvider*/,
                          TurnContext& /*stateContext*/, UISystem::BallSelectModule& /*ballSelectModule*/,
                          GameAnalyticContext& /*analyticContext*/, ExtraEffectHelper& /*extraEffectHelper*/,
                          UISystem::InGameEmojiChatModule& /*emojiChatModule*/)
    {
    }

    void SetTutorialStage(Tutorial::TutorialStage /*stage*/) { }
    void Update(float /*deltaTime*/) { }
};

} // namespace Gameplay
