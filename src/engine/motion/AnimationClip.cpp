/*
 * Turns recorded curves into values on an object at a given time. A pose looks up the target of
 * each track once, when it is made, and leaves out tracks that have no target or no curves.
 * Applying it then only evaluates the curves, writes the numbers and tells the behaviours that
 * were written to.
 */
#include "engine/motion/AnimationClip.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Guarded.h"

namespace Engine {

namespace {

/// Gives the value of the latest key, as switches change at their keys and not somewhere between.
float HeldValue(const Curve& curve, float seconds)
{
    // This covers a time before the first key. The keys must be in order of time, as the last one
    // that is not later wins: keys 0 at 0 s and 1 at 0.5 s give 0 at 0.4 s.
    float value = curve.Evaluate(0.0f);
    for (const CurveKey& key : curve.Keys())
        if (key.Time <= seconds)
            value = key.Value;
    return value;
}

} // namespace

float AnimationClip::Seconds() const
{
    constexpr float SHORTEST = 0.001f;
    constexpr float OF_EMPTY_CLIP = 0.3f;
    float seconds = Length;
    if (seconds <= 0.0f)
        for (const AnimationTrack& track : Tracks)
            for (const Curve& curve : track.Curves)
                seconds = std::max(seconds, curve.Duration());
    // The result is at least 0.001 s, so callers can divide by it. A clip without length and
    // tracks counts as 0.3 s.
    return seconds >= SHORTEST ? seconds : Tracks.empty() ? OF_EMPTY_CLIP : SHORTEST;
}

ClipPose::ClipPose(std::shared_ptr<const AnimationClip> clip, SceneObject& root)
    : _clip(std::move(clip))
{
    // The lines point into the tracks of the clip, which `_clip` keeps alive. The list of tracks
    // must not change while a pose uses it.
    for (const AnimationTrack& track : _clip->Tracks)
        if (const auto value = AnimatedValue::Find(root, track.Object, track.Property); value && !track.Curves.empty())
            _lines.push_back({&track, *value});
}

void ClipPose::Apply(double time, float weight) const
{
    const double length = _clip->Seconds();
    // A loop of 2 s turns 5 s into 5 - 2 * 2 = 1 s, and -0.5 s into 1.5 s. Exactly 2 s is left as
    // it is and so shows the end, not the start.
    if (_clip->IsLooping && (time < 0.0 || time > length))
        time -= std::floor(time / length) * length;
    const auto seconds = static_cast<float>(time);

    std::vector<Behaviour*> written;
    for (const Line& line : _lines) {
        AnimatedValue::Numbers numbers{};
        for (int i = 0; i < line.Value.Count(); ++i) {
            // When there are fewer curves than numbers, the last curve serves the rest. The
            // constructor let no track without curves through, so the subtraction cannot wrap.
            const Curve& curve = line.Track->Curves[std::min(static_cast<size_t>(i), line.Track->Curves.size() - 1)];
            numbers[static_cast<size_t>(i)] =
                line.Value.IsContinuous() ? curve.Evaluate(seconds) : HeldValue(curve, seconds);
        }
        line.Value.Write(numbers, weight);
        if (Behaviour* target = line.Value.Target(); target && std::ranges::find(written, target) == written.end())
            written.push_back(target);
    }
    // The behaviours hear of the change after all lines are written, and once each, even when
    // several tracks wrote to the same one.
    for (Behaviour* behaviour : written)
        Guarded([behaviour] { behaviour->OnAnimated(); });
}

} // namespace Engine
