#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace UISystem {

/// Measures the latest speed of a finger, as its way in a sixtieth of a second. It is the mean of some moments, as a
/// finger trembles when it leaves the screen.
class FingerSpeed final {
public:
    void Reset() { _frames = 0.0f; }
    /// Adds the way that the finger moved in this frame.
    void Add(Engine::Vector2 way);
    /// Gives the speed, which is zero when the finger stood.
    Engine::Vector2 Value() const;

private:
    /// Gives the time since the finger last moved.
    float FramesAtRest() const;

    Engine::Vector2 _speed;
    float _frames = 0.0f; ///< The time in which the speed was measured, in sixtieths of a second.
    int64_t _lastFrame = 0;
};

} // namespace UISystem
