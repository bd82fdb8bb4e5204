#include "ui/scroll/FingerSpeed.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "ui/scroll/FramesASecond.h"

using Engine::Clock;
using Engine::Vector2;

namespace UISystem {

namespace {

// These times are in sixtieths of a second.
constexpr float SHORTEST_FRAME = 0.01f;
constexpr float MEASURED = 3.0f;
constexpr float REST = 3.0f; ///< A finger that stood still for this long does not throw anything.

float FramesIn(float seconds) { return std::max(seconds * FRAMES_A_SECOND, SHORTEST_FRAME); }

} // namespace

float FingerSpeed::FramesAtRest() const
{
    const int64_t frames = std::max<int64_t>(Clock::FrameCount() - _lastFrame - 1, 0);
    return static_cast<float>(frames) * FramesIn(Clock::UnscaledDeltaTime());
}

void FingerSpeed::Add(Vector2 way)
{
    float frames = FramesIn(Clock::UnscaledDeltaTime());
    const float rest = FramesAtRest();
    if (rest >= REST)
        Reset();
    else if (_frames > 0.0f)
        frames += rest; // Some screens are drawn more often than they read the finger.
    _lastFrame = Clock::FrameCount();
    _frames = std::min(_frames + frames, std::max(MEASURED, frames));
    _speed = Lerp(_speed, way / frames, frames / _frames);
}

Vector2 FingerSpeed::Value() const { return _frames > 0.0f && FramesAtRest() < REST ? _speed : Vector2(); }

} // namespace UISystem
