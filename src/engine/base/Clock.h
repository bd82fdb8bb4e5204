#pragma once

#include <cstdint>

#include "engine/base/DateTime.h"

namespace Engine {

/// The one set of clocks of the run. The frame driver advances the game's clocks, and a test sets whichever it likes.
/// Game clocks belong to the main thread; `UtcNow`, `LocalNow`, `UnixSeconds` and `RealTime` may be read from any.
class Clock final {
public:
    static constexpr float FIXED_STEP_SECONDS = 0.0075f;

    /// Gives the seconds of game time since the start, the same throughout a frame. Moments are kept in double, here
    /// and everywhere, as a float steps by a frame and more after some days.
    static double Time();
    /// Gives the seconds of game time that this frame took, or during a physics step the length of the step.
    static float DeltaTime();
    static double UnscaledTime();
    static float UnscaledDeltaTime();
    /// Gives the game time of the latest physics step. `FixedDeltaTime` is the length of one.
    static double FixedTime();
    static float FixedDeltaTime();
    static float TimeScale();
    static int64_t FrameCount();

    static void SetTime(double seconds);
    static void SetFixedDeltaTime(float seconds);
    static void SetTimeScale(float scale);

    /// Begins a frame of this length in unscaled seconds.
    static void Advance(float seconds);
    /// Answers whether another physics step is due in this frame, and moves `FixedTime` on for it. It is called until
    /// it says no.
    static bool AdvanceFixed();
    /// Tells how much of the next physics step has passed already, from 0 to 1.
    static float ShareOfNextStep();

    /// Gives the seconds since the start by the machine's own clock. It runs on inside a frame and while the game or
    /// the phone stands still, whatever somebody does to the wall clock.
    static double RealTime();
    static DateTime UtcNow();
    static DateTime LocalNow(); ///< Gives the time that the phone itself shows.
    static int64_t UnixSeconds() { return UtcNow().UnixSeconds(); }
    /// Sets a time that is better than the machine's wall clock, which counts no more from here on.
    static void SetUtc(DateTime utcNow);

    /// Takes the wall clock and the real time out of the machine's hands: from here on only `Advance` moves them.
    static void HoldWallClock(DateTime utcNow);
    static void SetLocalOffset(TimeSpan offsetFromUtc);

    /// Sets everything as it was at the start of the program, with the machine's wall clock.
    static void Reset();
};

} // namespace Engine
