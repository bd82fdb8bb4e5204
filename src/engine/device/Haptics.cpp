/*
 * Turns presets into pulses and records the pulses that were played in one shared list, which
 * grows to a fixed length and then loses its oldest entry for each new one.
 */
#include "engine/device/Haptics.h"

namespace Engine {

HapticPulse Haptics::PulseOf(HapticPreset preset)
{
    switch (preset) {
    case HapticPreset::None:
        break;
    case HapticPreset::Selection:
        return {0.47f, 0.5f, 0.04f};
    case HapticPreset::Success:
        return {1.0f, 0.6f, 0.2f};
    case HapticPreset::Warning:
        return {0.9f, 0.6f, 0.25f};
    case HapticPreset::Failure:
        return {1.0f, 0.6f, 0.4f};
    case HapticPreset::LightImpact:
        return {0.47f, 0.5f, 0.04f};
    case HapticPreset::MediumImpact:
        return {0.67f, 0.5f, 0.08f};
    case HapticPreset::HeavyImpact:
        return {1.0f, 0.5f, 0.16f};
    }
    // `None` ends up here and gets the default pulse, which lasts 0 seconds; `Play` records it all
    // the same.
    return {};
}

void Haptics::Play(HapticPulse pulse)
{
    auto& played = Played();
    if (played.size() == KEPT_PULSES)
        played.erase(played.begin());
    played.push_back(pulse);
}

std::vector<HapticPulse>& Haptics::Played()
{
    static std::vector<HapticPulse> played;
    return played;
}

} // namespace Engine
