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

/// The parts that a player's throws work with in every kind of match. All of them outlive the throws.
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
    Init, ///< Ball and pins are put in their places.
    Throw, ///< The player chooses a ball, aims and lets go.
    ThrowResult, ///< Ball and pins are watched until the result is settled.
    Exit, ///< The machine rests between the throws.
};

/// Leads through one throw of the player. Each kind of match brings its own states, which are made of common ones.
class ThrowMachine : public FiniteStateMachine<TurnState>, public ThrowParts {
public:
    Engine::Event<> OnThrowEnded; ///< The ball was launched.
    Engine::Event<> OnTurnEnded;

    explicit ThrowMachine(const ThrowParts& parts)
        : ThrowParts(parts)
    {
    }
};

/// A state of a throw. Used as it stands it does nothing.
using BaseTurnState = BaseState<ThrowMachine, TurnState>;

/// Puts the ball on its spot, and the standing pins of the current layout on theirs. Without a list all pins stand.
void PrepareThrow(const ThrowParts& parts, const Engine::List<int32_t>& standingPins);

} // namespace Gameplay
