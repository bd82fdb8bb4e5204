#pragma once

#include "core/data/EffectVisuals.h"
#include "engine/ui/GraphicEffect.h"

namespace UISystem::HSVHelper {

/// Turns the colours near the effect's target, the green of the common button, into those of the settings.
inline void ApplyHSV(Engine::HsvEffect& hsvModifier, const Client::HSVSettings& settings)
{
    hsvModifier.Range = settings.Range;
    hsvModifier.Value = settings.Value;
    hsvModifier.Hue = settings.Hue;
    hsvModifier.Saturation = settings.Saturation;
}

} // namespace UISystem::HSVHelper
