#pragma once

#include <cstdint>

#include "engine/base/Text.h"

namespace Gameplay {

/// The throw in progress, as everything that plays, scores and shows it sees it.
struct TurnContext {
    float ThrowPower = 0.0f; ///< The power is 0 to 1, and above that overpower.
    int32_t FamePoints = 0; ///< The followers that were won in this throw.
    // These are the numbers of the player's own latest throw. They count from 1.
    int32_t CurrentFrame = 0;
    int32_t CurrentThrow = 0;
    int32_t PlayerThrowCount = 0; ///< The throws that the player has made in this match.
    Engine::Text PinLayout;

    void Reset()
    {
        ThrowPower = 0.0f;
        FamePoints = 0;
    }
};

} // namespace Gameplay
