/*
 * Blends colour and opacity separately between the keys around a time, then joins the two. The
 * constructors sort both rows, which the binary search in `Between` relies on.
 */
#include "engine/base/Gradient.h"

#include <algorithm>

namespace Engine {

namespace {

template <class Key>
void SortByTime(std::vector<Key>& keys)
{
    // Keys of equal time keep their given order, so the later one takes over from that time on.
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

template <class Key, class Value>
Value Between(const std::vector<Key>& keys, Value Key::* value, float time, Value fallback)
{
    if (keys.empty())
        return fallback;
    // Finds the first key after the time, so the divisor below is above 0. Between keys at 0.2 and
    // 0.6, time 0.3 blends by 0.25. Outside the keys, the nearest one holds.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float searched, const Key& key) { return searched < key.Time; });
    if (next == keys.begin())
        return *next.*value;
    const Key& before = *std::prev(next);
    if (next == keys.end())
        return before.*value;
    return Lerp(before.*value, *next.*value, (time - before.Time) / (next->Time - before.Time));
}

} // namespace

Gradient::Gradient(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas)
    : _colors(std::move(colors))
    , _alphas(std::move(alphas))
{
    SortByTime(_colors);
    SortByTime(_alphas);
}

Gradient::Gradient(Color from, Color to)
    : Gradient({{from, 0.0f}, {to, 1.0f}}, {{from.a, 0.0f}, {to.a, 1.0f}})
{
}

Color Gradient::Evaluate(float time) const
{
    const Color color = Between(_colors, &GradientColorKey::Color, time, Color::WHITE);
    return color.WithAlpha(Between(_alphas, &GradientAlphaKey::Alpha, time, 1.0f));
}

} // namespace Engine
