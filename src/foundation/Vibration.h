#pragma once

#include "engine/device/Haptics.h"

/// All shaking of the phone goes this way, which is closed when the player has it switched off.
class Vibration final {
public:
    static inline bool Enable = true;

    /// Shakes hard, as the phone does for a call, or else short and light.
    static void Vibrate(bool hard);
    static void Taptic(Engine::HapticPreset hapticTypes);
    static void ContinuousTaptic(float intesity, float sharpness, float duration);
};
