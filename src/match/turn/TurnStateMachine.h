#pragma once

#include "core/services/CoreServices.h"
#include "foundation/FiniteStateMachine.h"
#include "match/GameAnalyticContext.h"
#include "match/TurnContext.h"
#include "match/events/GameplayEvent.h"
#include "match_rules/replayer/ReplayObjectProvider.h"
#include "model/match/MatchData.h"
#include "physics/ExtraEffectHelper.h"
#include "physics/ObjectHolder.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/InGameController.h"
#include "screens/match/InGameEmojiChatModule.h"

namespace Gameplay {

/// What the player's throws of one match work with. All of it outlives them.
struct TurnParts {
    Client::CoreLoop::CoreServices& Services;
    ObjectHolder& Scene;
    UISystem::InGameController& Hud;
    Shared::Messages::MatchData& Score;
    Gameplay::PhysicSubject& PhysicSubject;
    std::shared_ptr<Replayer::ReplayObjectProvider> ReplayObjects; ///< null: the throws are not recorded
    TurnContext& StateContext;
    UISystem::BallSelectModule& BallSelect;
    GameAnalyticContext& Analytics;
    ExtraEffectHelper& EffectHelper;
    UISystem::InGameEmojiChatModule& EmojiChat;
};

enum class TurnState : int32_t {
    Init, ///< ball and pins are put in their places
    Throw, ///< the player chooses a ball, aims and lets go
    ThrowResult, ///< ball and pins are watched until it is settled what the throw has brought
    Exit, ///< between the throws
};

/// The way of one throw of the player.
class TurnStateMachine final : public FiniteStateMachine<TurnState>, public TurnParts {
public:
    static constexpr float TURN_DURATION = 25.0f; ///< seconds

    Engine::Event<> OnThrowEnded; ///< the ball was launched
    Engine::Event<> OnTurnEnded;
    float TurnDuration = TURN_DURATION;

    explicit TurnStateMachine(const TurnParts& parts);
};

using BaseTurnState = BaseState<TurnStateMachine, TurnState>;

} // namespace Gameplay
