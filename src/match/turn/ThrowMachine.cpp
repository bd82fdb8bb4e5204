#include "match/turn/ThrowMachine.h"

#include "match_rules/PinLayoutHelper.h"

namespace Gameplay {

void PrepareThrow(const ThrowParts& parts, const Engine::List<int32_t>& standingPins)
{
    ObjectHolder& scene = parts.Scene;
    scene.Ball->ResetBall();
    scene.PinHolder->SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(parts.StateContext.PinLayout));
    scene.PinHolder->ResetPins(standingPins);
    scene.Ball->SwitchFreeze(true);
    scene.UnitAnimator->ResetUnit();
}

} // namespace Gameplay
