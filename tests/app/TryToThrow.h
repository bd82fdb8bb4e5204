#pragma once

#include "lane/ObjectHolder.h"
#include "screens/match/InGameController.h"
#include "tests/app/ClientRun.h"

/// Chooses a ball and lets it go, a little beside the first pin unless told otherwise. The answer is false while nobody
/// may throw.
inline bool TryToThrow(ClientRun& run, Engine::Vector3 way = {0.004f, 0.0f, 1.0f})
{
    const auto hud = ClientRun::Find<UISystem::InGameController>();
    const auto* lane = run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    if (!hud || !lane || !hud->SlingshotModule().Owner()->IsActive() || !hud->BallSelectMenu().Owner()->IsActive()
        || lane->Ball->ThrowForce() != Engine::Vector3())
        return false;
    hud->BallSelectMenu().SelectBall(0);
    lane->Ball->SwitchFreeze(false); // The slingshot holds the ball, and lets go of it in the same way.
    lane->Ball->SwitchForAim(false);
    hud->SlingshotModule().OnBallThrow.Raise(way);
    return lane->Ball->ThrowForce() != Engine::Vector3();
}
