#pragma once

#include <memory>
#include <optional>

#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "engine/motion/AnimatedValue.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// A tween that authors put on an object. Without a value to change it just takes its time. An icon that swings for
/// ever:
///
///     "TweenAnimation": {"Property": "Rotation.z", "To": 10, "Seconds": 0.2, "Ease": "InOutSine",
///                        "Loops": -1, "LoopKind": "ThereAndBack"}
///
/// Values of several numbers take four, `"To": [0, 100, 0, 0]`, or one for all.
class TweenAnimation final : public Behaviour {
public:
    /// Raised each time that the tween reached its end, and `Rewound` when it is at its start again.
    Event<> Completed;
    Event<> Rewound;

    void Play();
    void PlayBackwards();
    /// Plays from the start, with the value as it was there.
    void Restart();
    void Rewind();
    void Pause();
    /// Pauses the tween or lets it go on. A tween that never ran stays still.
    void TogglePause();
    bool IsPlaying() const { return _tween && _tween->IsPlaying(); }

    /// Sets whether the tween plays whenever its object becomes active.
    void SetPlayOnEnable(bool play) { _playOnEnable = play; }

private:
    void OnEnabled() override;

    Tween& Prepared();
    void Write(float share);

    Text _property; ///< The name of a property of the tween's own object, as `AnimatedValue` takes it.
    Vector4 _from;
    bool _hasFrom = false; ///< The tween starts from `_from`, or else from wherever the value is at the first start.
    Vector4 _to;
    bool _isRelative = false; ///< `_to` is the way, and not its end.
    float _seconds = 0.3f;
    float _delay = 0.0f;
    Ease _ease = Ease::OutQuad;
    Curve _curve; ///< The curve is used in place of the ease.
    int _loops = 1;
    LoopKind _loopKind = LoopKind::Restart;
    bool _playOnEnable = true;

    std::shared_ptr<Tween> _tween; ///< The tween is made once it is needed.
    std::optional<AnimatedValue> _value;
    std::optional<AnimatedValue::Numbers> _start;

    FIELDS(FIELD(_property), FIELD(_from), FIELD(_hasFrom), FIELD(_to), FIELD(_isRelative), FIELD(_seconds),
           FIELD(_delay), FIELD(_ease), FIELD(_curve), FIELD(_loops), FIELD(_loopKind), FIELD(_playOnEnable))
};

} // namespace Engine
