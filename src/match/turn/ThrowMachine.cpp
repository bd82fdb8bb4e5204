#include "match/turn/ThrowMachine.h"

namespace Gameplay {

void PrepareThrow(const ThrowParts& parts, const Engine::List<int32_t>& standingPins)
{
    ObjectHolder& scene = parts.Scene;
    scene.Ball->PutOnStart();
    scene.PinHolder->SetUpRack(parts.StateContext.PinLayout, standingPins);
    scene.Ball->SwitchFreeze(true);
    scene.UnitAnimator->ResetUnit();
}

} // namespace Gameplay
