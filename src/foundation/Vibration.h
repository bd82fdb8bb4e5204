#pragma once

#include "engine/device/Haptics.h"

/// The way to all shaking of the phone: closed when the player has it switched off.
class Vibration final {
public:
    static inline bool Enable = true;

    /// Hard: as the phone does for a call. Otherwise a short, light shake.
    static void Vibrate(bool hard);
    static void Taptic(Engine::HapticPreset hapticTypes);
    static void ContinuousTaptic(float intesity, float sharpness, float duration);
};
