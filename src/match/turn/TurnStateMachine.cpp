#include "match/turn/TurnStateMachine.h"

#include "match/turn/ThrowResultState.h"
#include "match/turn/ThrowState.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/ScoreSheet.h"

namespace Gameplay {

namespace {

class InitTurnState final : public BaseTurnState {
public:
    using BaseTurnState::BaseTurnState;

    void OnEnter() override
    {
        ObjectHolder& scene = _context.Scene;
        scene.Ball->ResetBall();
        scene.PinHolder->SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(_context.StateContext.PinLayout));
        scene.PinHolder->ResetPins(Shared::Messages::ScoreSheet(_context.Score).GetLastThrow().StartPinsUp);
        scene.Ball->SwitchFreeze(true);
        scene.UnitAnimator->ResetUnit();
    }
};

class ExitTurnState final : public BaseTurnState {
public:
    using BaseTurnState::BaseTurnState;
};

} // namespace

TurnStateMachine::TurnStateMachine(const TurnParts& parts)
    : TurnParts(parts)
{
    AddState(TurnState::Init, std::make_unique<InitTurnState>(*this));
    AddState(TurnState::Throw, std::make_unique<ThrowState>(*this));
    AddState(TurnState::ThrowResult, std::make_unique<ThrowResultState>(*this));
    AddState(TurnState::Exit, std::make_unique<ExitTurnState>(*this));
}

} // namespace Gameplay
