/*
 * Enable is read at each call, so a change takes effect from the next shake.
 */
#include "foundation/Vibration.h"

void Vibration::Vibrate(bool hard)
{
    // The light shake leaves the check of Enable to ContinuousTaptic.
    if (!hard)
        ContinuousTaptic(1.0f, 0.8f, 0.3f);
    else if (Enable)
        Engine::Haptics::Vibrate();
}

void Vibration::Taptic(Engine::HapticPreset hapticTypes)
{
    if (Enable)
        Engine::Haptics::Play(hapticTypes);
}

void Vibration::ContinuousTaptic(float intesity, float sharpness, float duration)
{
    if (Enable)
        Engine::Haptics::Play({intesity, sharpness, duration});
}
