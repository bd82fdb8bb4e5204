#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace UISystem {

/// How fast a finger went at last, in a sixtieth of a second: the mean of some moments, as it trembles when it leaves
/// the screen.
class FingerSpeed final {
public:
    void Reset() { _frames = 0.0f; }
    /// So far it moved in this frame.
    void Add(Engine::Vector2 way);
    /// None when it stood.
    Engine::Vector2 Value() const;

private:
    /// Since it last moved.
    float FramesAtRest() const;

    Engine::Vector2 _speed;
    float _frames = 0.0f; ///< sixtieths of a second that the speed was measured in
    int64_t _lastFrame = 0;
};

} // namespace UISystem
