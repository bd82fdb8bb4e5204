#include "match/RegisterMatch.h"

#include "engine/scene/BehaviourRegistry.h"
#include "match/events/GameplayEventData.h"

void RegisterMatch(Engine::BehaviourRegistry& classes)
{
    using namespace Gameplay;
    classes.AddAssets<FXGameplayAction, FamePointsGameplayAction, GameplayEventData, LogGameplayAction, MatchCondition,
                      PhysicEventCondition, ShakeOnBallHitLaneAction, ThrowResultCondition>();
}
