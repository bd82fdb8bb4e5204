#include "engine/base/Easing.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

namespace Engine {

namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Linear(float t, float) { return t; }
float Sine(float t, float) { return 1.0f - std::cos(t * PI * 0.5f); }
float Quad(float t, float) { return t * t; }
float Cubic(float t, float) { return t * t * t; }
float Quart(float t, float) { return t * t * t * t; }
float Quint(float t, float) { return t * t * t * t * t; }
float Expo(float t, float) { return t <= 0.0f ? 0.0f : std::exp2(10.0f * (t - 1.0f)); }
float Circ(float t, float) { return 1.0f - std::sqrt(std::max(0.0f, 1.0f - t * t)); }
float Back(float t, float overshoot) { return t * t * ((overshoot + 1.0f) * t - overshoot); }
/// This easing is twice as fast through half of the way and would shoot out less far, so it gets more overshoot.
float HalfBack(float t, float overshoot) { return Back(t, overshoot * 1.525f); }

template <int PERIOD_PERCENT>
float Elastic(float t, float)
{
    if (t <= 0.0f || t >= 1.0f)
        return t;
    constexpr float PERIOD = PERIOD_PERCENT / 100.0f;
    return -std::exp2(10.0f * (t - 1.0f)) * std::sin((t - 1.0f - PERIOD / 4.0f) * 2.0f * PI / PERIOD);
}

float Bounce(float t, float)
{
    // The bounce is four arcs of one parabola, each a quarter as high as the one before, seen from the end.
    constexpr float STEEPNESS = 7.5625f;
    float left = 1.0f - t;
    if (left < 1.0f / 2.75f)
        return 1.0f - STEEPNESS * left * left;
    struct Arc {
        float End, Middle, Height;
    };
    constexpr Arc ARCS[] = {{2.0f, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
    const Arc& arc = *std::find_if(ARCS, std::end(ARCS) - 1, [&](const Arc& a) { return left < a.End / 2.75f; });
    left -= arc.Middle / 2.75f;
    return 1.0f - (STEEPNESS * left * left + arc.Height);
}

// Slows down at the end. Each easing is written as it speeds up, and mirrored it slows down.
template <EaseFunction IN>
float Out(float t, float overshoot)
{
    return 1.0f - IN(1.0f - t, overshoot);
}

template <EaseFunction IN>
float InOut(float t, float overshoot)
{
    return t < 0.5f ? IN(2.0f * t, overshoot) * 0.5f : 1.0f - IN(2.0f - 2.0f * t, overshoot) * 0.5f;
}

template <EaseFunction SHAPE>
float Flashes(float t, float flashes)
{
    const int count = std::max(1, static_cast<int>(std::ceil(flashes)));
    const float passed = t * static_cast<float>(count);
    const int flash = std::clamp(static_cast<int>(passed), 0, count - 1);
    const float share = passed - static_cast<float>(flash);
    return SHAPE(flash % 2 == 0 ? share : 1.0f - share, 0.0f);
}

constexpr EaseFunction FUNCTIONS[] = {
    Linear,
    Sine,
    Out<Sine>,
    InOut<Sine>,
    Quad,
    Out<Quad>,
    InOut<Quad>,
    Cubic,
    Out<Cubic>,
    InOut<Cubic>,
    Quart,
    Out<Quart>,
    InOut<Quart>,
    Quint,
    Out<Quint>,
    InOut<Quint>,
    Expo,
    Out<Expo>,
    InOut<Expo>,
    Circ,
    Out<Circ>,
    InOut<Circ>,
    Elastic<30>,
    Out<Elastic<30>>,
    InOut<Elastic<45>>,
    Back,
    Out<Back>,
    InOut<HalfBack>,
    Bounce,
    Out<Bounce>,
    InOut<Bounce>,
    Flashes<Linear>,
    Flashes<Quad>,
    Flashes<Out<Quad>>,
    Flashes<InOut<Quad>>,
};
static_assert(std::size(FUNCTIONS) == static_cast<size_t>(Ease::Count));

} // namespace

EaseFunction FunctionOf(Ease ease)
{
    return ease >= Ease::Linear && ease < Ease::Count ? FUNCTIONS[static_cast<size_t>(ease)] : Linear;
}

} // namespace Engine
