#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "engine/motion/AnimatedValue.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// The course of one value of an object during a clip.
struct AnimationTrack {
    Text Object; ///< The path by names, below the object that plays the clip. It is empty for that object itself.
    Text Property; ///< The property, named as `AnimatedValue` says.
    List<Curve> Curves; ///< There is one curve for each number, or a single one for all.

    FIELDS(FIELD(Object), FIELD(Property), FIELD(Curves))
};

/// A recorded motion: values over seconds. It can move, switch and write anything that data files can name. A button
/// that comes in from the left and can be pressed after half a second:
///
///     {"Tracks": [{"Property": "Position.x", "Curves": [[[0, -200], [0.5, 0]]]},
///                 {"Object": "Button", "Property": "Active", "Curves": [[[0, 0], [0.5, 1]]]}]}
class AnimationClip : public Asset {
public:
    /// The clip is as long as its curves unless this is set.
    float Length = 0.0f;
    bool IsLooping = false;
    List<AnimationTrack> Tracks;

    /// Gives the length, which is never 0: code that waits for a clip nobody has drawn yet still sees it pass.
    float Seconds() const;

    FIELDS(FIELD(Length), FIELD(IsLooping), FIELD(Tracks))
};

/// A clip at work on an object.
class ClipPose final {
public:
    ClipPose(std::shared_ptr<const AnimationClip> clip, SceneObject& root);

    const AnimationClip& Clip() const { return *_clip; }
    /// Gives everything the pose that the clip has at this time, as far as the weight says. Before 0 it is the first
    /// pose; after the end it is the last one, or for a loop that of the next round. At the very end it is always the
    /// last.
    void Apply(double seconds, float weight = 1.0f) const;

private:
    struct Line {
        const AnimationTrack* Track;
        AnimatedValue Value;
    };

    std::shared_ptr<const AnimationClip> _clip;
    std::vector<Line> _lines;
};

} // namespace Engine
