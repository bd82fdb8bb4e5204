#pragma once

#include <cstdint>

#include "engine/base/Text.h"

namespace Gameplay {

/// The throw in progress, as all who play, score and show it see it.
struct TurnContext {
    float ThrowPower = 0.0f; ///< 0 to 1, above that overpower
    int32_t FamePoints = 0; ///< won in this throw
    // Of the player's own latest throw; numbers count from 1.
    int32_t CurrentFrame = 0;
    int32_t CurrentThrow = 0;
    int32_t PlayerThrowCount = 0; ///< made in this match
    Engine::Text PinLayout;

    void Reset()
    {
        ThrowPower = 0.0f;
        FamePoints = 0;
    }
};

} // namespace Gameplay
