#pragma once

#include <cstdint>

#include "engine/base/DateTime.h"

namespace Engine {

/// The one set of clocks of the run. The frame driver advances the game's clocks; a test sets whichever it likes.
/// Game clocks belong to the main thread; `UtcNow`, `LocalNow`, `UnixSeconds` and `RealTime` may be read from any.
class Clock final {
public:
    static constexpr float FIXED_STEP_SECONDS = 0.0075f;

    /// Seconds of game time since the start, the same throughout a frame. In double, here and wherever a moment is
    /// kept, as a float steps by a frame and more after some days.
    static double Time();
    /// Seconds of game time that this frame took; during a physics step, the length of the step.
    static float DeltaTime();
    static double UnscaledTime();
    static float UnscaledDeltaTime();
    /// Game time of the latest physics step, and the length of one.
    static double FixedTime();
    static float FixedDeltaTime();
    static float TimeScale();
    static int64_t FrameCount();

    static void SetTime(double seconds);
    static void SetDeltaTime(float seconds);
    static void SetFixedDeltaTime(float seconds);
    static void SetTimeScale(float scale);

    /// Begins a frame of this many unscaled seconds.
    static void Advance(float seconds);
    /// Physics steps that are due in this frame: call until it says no. Each `true` has moved `FixedTime` on.
    static bool AdvanceFixed();
    /// How much of the next physics step has passed already, 0 to 1.
    static float ShareOfNextStep();

    /// Seconds since the start by the machine's own clock; it runs on inside a frame and while the game or the phone
    /// stands still, whatever somebody does to the wall clock.
    static double RealTime();
    static DateTime UtcNow();
    static DateTime LocalNow(); ///< as the phone itself shows it
    static int64_t UnixSeconds() { return UtcNow().UnixSeconds(); }
    /// What somebody knows better than the machine's wall clock, which counts no more from here on.
    static void SetUtc(DateTime utcNow);

    /// Takes the wall clock and the real time out of the machine's hands: from here on only `Advance` moves them.
    static void HoldWallClock(DateTime utcNow);
    static void SetLocalOffset(TimeSpan offsetFromUtc);

    /// Everything as at the start of the program, with the machine's wall clock.
    static void Reset();
};

} // namespace Engine
