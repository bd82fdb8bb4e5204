#include "match/GameStateMachine.h"

#include "match/PVEGameStateMachine.h"

namespace Gameplay {

void GameStateMachine::Clear()
{
    if (CurrentState())
        CurrentState()->OnExit();
}

void PVEGameStateMachine::Clear()
{
    if (CurrentState())
        CurrentState()->OnExit();
}

} // namespace Gameplay
