#pragma once

#include "core/services/CoreServices.h"
#include "foundation/FiniteStateMachine.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "match/TurnContext.h"
#include "match/events/GameplayEvent.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/IInGameController.h"

namespace Gameplay {

/// What a player's throws work with in every kind of match. All of it outlives them.
struct ThrowParts {
    Client::CoreLoop::CoreServices& Services;
    ObjectHolder& Scene;
    UISystem::IInGameController& Hud;
    Gameplay::PhysicSubject& PhysicSubject;
    TurnContext& StateContext;
    UISystem::BallSelectModule& BallSelect;
    ExtraEffectHelper& EffectHelper;
};

enum class TurnState : int32_t {
    Init, ///< ball and pins are put in their places
    Throw, ///< the player chooses a ball, aims and lets go
    ThrowResult, ///< ball and pins are watched until it is settled what the throw has brought
    Exit, ///< between the throws
};

/// The way of one throw of the player. Each kind of match brings its states, made of those that all have in common.
class ThrowMachine : public FiniteStateMachine<TurnState>, public ThrowParts {
public:
    Engine::Event<> OnThrowEnded; ///< the ball was launched
    Engine::Event<> OnTurnEnded;

    explicit ThrowMachine(const ThrowParts& parts)
        : ThrowParts(parts)
    {
    }
};

/// Also as it stands: nothing happens.
using BaseTurnState = BaseState<ThrowMachine, TurnState>;

/// Puts the ball on its spot and the pins of the current layout on theirs, those that stand (absent: all).
void PrepareThrow(const ThrowParts& parts, const Engine::List<int32_t>& standingPins);

} // namespace Gameplay
