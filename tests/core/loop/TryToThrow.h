#pragma once

#include "physics/ObjectHolder.h"
#include "screens/match/InGameController.h"
#include "tests/core/loop/CoreLoopTest.h"

/// Chooses a ball and lets it go, straight ahead. False while nobody may.
inline bool TryToThrow(ClientRun& run)
{
    const auto hud = ClientRun::Find<UISystem::InGameController>();
    const auto* lane = run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    if (!hud || !lane || !hud->SlingshotModule().Owner()->IsActive() || !hud->BallSelectMenu().Owner()->IsActive()
        || lane->Ball->ThrowForce() != Engine::Vector3())
        return false;
    hud->BallSelectMenu().SelectBall(0);
    hud->SlingshotModule().OnBallThrow.Raise(Engine::Vector3::FORWARD);
    return lane->Ball->ThrowForce() != Engine::Vector3();
}
