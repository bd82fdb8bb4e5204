#pragma once

#include <cstddef>
#include <vector>

namespace Engine {

enum class HapticPreset { None = -1, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };

/// A shake of the phone in the player's hand.
struct HapticPulse {
    float Amplitude = 1.0f; ///< The strength from 0 to 1.
    float Frequency = 1.0f; ///< The sharpness from 0 for dull to 1 for sharp.
    float Seconds = 0.0f;

    friend bool operator==(const HapticPulse&, const HapticPulse&) = default;
};

/// Shakes phones. A desktop has nothing to shake: there it keeps the pulses it was asked for, the latest last.
class Haptics final {
public:
    static constexpr size_t KEPT_PULSES = 100;

    /// Plays the device's standard vibration.
    static void Vibrate() { Play({1.0f, 0.5f, 0.5f}); }
    static void Play(HapticPulse pulse);
    static void Play(HapticPreset preset) { Play(PulseOf(preset)); }
    static float DurationOf(HapticPreset preset) { return PulseOf(preset).Seconds; }
    static HapticPulse PulseOf(HapticPreset preset);

    static std::vector<HapticPulse>& Played();
};

} // namespace Engine
