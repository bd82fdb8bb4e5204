#pragma once

namespace Engine {

/// The ways in which a change from 0 to 1 speeds up and slows down.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
    Flash,
    InFlash,
    OutFlash,
    InOutFlash,
    Count,
};

/// The back easings shoot past their ends by a tenth of the way with this value.
constexpr float EASE_OVERSHOOT = 1.70158f;

/// Takes the share of the time that passed, 0 to 1, and gives the share of the way.
using EaseFunction = float (*)(float t, float overshoot);

EaseFunction FunctionOf(Ease ease);

/// Gives the share of the way. `overshoot` matters to the back easings; to the flashes it is their number, and each
/// goes to the end or back to the start.
inline float Evaluate(Ease ease, float t, float overshoot = EASE_OVERSHOOT) { return FunctionOf(ease)(t, overshoot); }

} // namespace Engine
