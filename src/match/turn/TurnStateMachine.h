#pragma once

#include "match/GameAnalyticContext.h"
#include "match/turn/ThrowMachine.h"
#include "match_rules/replayer/ReplayObjectProvider.h"
#include "model/match/Constants.h"
#include "model/match/MatchData.h"
#include "screens/match/InGameController.h"
#include "screens/match/chat/InGameEmojiChatModule.h"

namespace Gameplay {

/// The parts that the player's throws of one match work with. All of them outlive the throws.
struct TurnParts {
    Client::CoreLoop::CoreServices& Services;
    ObjectHolder& Scene;
    UISystem::InGameController& Hud;
    Shared::Messages::MatchData& Score;
    Gameplay::PhysicSubject& PhysicSubject;
    std::shared_ptr<Replayer::ReplayObjectProvider> ReplayObjects; ///< When this is null, the throws are not recorded.
    TurnContext& StateContext;
    UISystem::BallSelectModule& BallSelect;
    GameAnalyticContext& Analytics;
    ExtraEffectHelper& EffectHelper;
    UISystem::InGameEmojiChatModule& EmojiChat;
};

/// Leads through one throw of the player in a match with a score sheet.
class TurnStateMachine final : public ThrowMachine {
public:
    const TurnParts Match;
    float TurnDuration = Shared::Messages::Constants::TURN_DURATION; ///< seconds

    explicit TurnStateMachine(const TurnParts& parts);
};

} // namespace Gameplay
