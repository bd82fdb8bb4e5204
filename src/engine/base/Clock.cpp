/*
 * Keeps the game's clocks, which move only when told to, beside a wall clock that runs with the
 * machine until somebody holds it. `Advance` adds one frame to the scaled and the unscaled time;
 * `AdvanceFixed` then lets the fixed time catch up step by step, and its final no also turns
 * `DeltaTime` back to the length of the frame. The game clocks are plain data for one thread,
 * while the held time and the corrections are atomics that other threads may read.
 */
#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace Engine {

namespace {

struct GameClocks {
    double Time = 0.0;
    double UnscaledTime = 0.0;
    double FixedTime = 0.0;
    float DeltaTime = 0.0f;
    float UnscaledDeltaTime = 0.0f;
    float FixedDeltaTime = Clock::FIXED_STEP_SECONDS;
    float TimeScale = 1.0f;
    int64_t FrameCount = 0;
    bool InFixedStep = false;
};

GameClocks clocks;

constexpr int64_t NOT_HELD = -1;
std::atomic<int64_t> heldUtc = NOT_HELD;
std::atomic<int64_t> heldSince = 0;

constexpr int64_t UTC_OF_MACHINE = INT64_MIN;
std::atomic<int64_t> utcAtStart = UTC_OF_MACHINE;

// An offset may be negative, so the mark for none is a value that no time zone reaches.
constexpr int64_t OFFSET_OF_MACHINE = INT64_MIN;
std::atomic<int64_t> localOffset = OFFSET_OF_MACHINE;

/// Gives the seconds since the machine was started. Unlike the steady clock it counts those in which a phone slept.
double BootTime()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

const double START = BootTime();

/// Gives the time that the machine shows, or the one at which somebody holds the clock.
DateTime WallClock()
{
    // The value is read once into a local, so that a reset on another thread cannot slip in
    // between the check and the use.
    if (const int64_t held = heldUtc; held != NOT_HELD)
        return DateTime(held);
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TICKS_PER_SECOND>>;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(DateTime::UNIX_EPOCH_TICKS + std::chrono::duration_cast<Ticks>(sinceEpoch).count());
}

} // namespace

double Clock::Time() { return clocks.Time; }
float Clock::DeltaTime() { return clocks.InFixedStep ? clocks.FixedDeltaTime : clocks.DeltaTime; }
double Clock::UnscaledTime() { return clocks.UnscaledTime; }
float Clock::UnscaledDeltaTime() { return clocks.UnscaledDeltaTime; }
double Clock::FixedTime() { return clocks.FixedTime; }
float Clock::FixedDeltaTime() { return clocks.FixedDeltaTime; }
float Clock::TimeScale() { return clocks.TimeScale; }
int64_t Clock::FrameCount() { return clocks.FrameCount; }

void Clock::SetTime(double seconds)
{
    // Both clocks jump together, or else `AdvanceFixed` would make up for the jump with physics
    // steps.
    clocks.Time = seconds;
    clocks.FixedTime = seconds;
}
void Clock::SetFixedDeltaTime(float seconds) { clocks.FixedDeltaTime = seconds; }
void Clock::SetTimeScale(float scale) { clocks.TimeScale = scale; }

void Clock::Advance(float seconds)
{
    ++clocks.FrameCount;
    clocks.UnscaledDeltaTime = seconds;
    clocks.UnscaledTime += seconds;
    clocks.DeltaTime = seconds * clocks.TimeScale;
    clocks.Time += clocks.DeltaTime;
    // A held clock moves by the unscaled length of the frame, so the time scale does not touch it.
    if (heldUtc != NOT_HELD)
        heldUtc += TimeSpan::FromSeconds(seconds).Ticks;
}

bool Clock::AdvanceFixed()
{
    // From zero, a frame of 0.02 s has room for two steps of 0.0075 s, up to 0.015; the third
    // would pass the game time. A step of no length is refused, as the caller's loop would never
    // end.
    clocks.InFixedStep = clocks.FixedDeltaTime > 0.0f && clocks.FixedTime + clocks.FixedDeltaTime <= clocks.Time;
    if (clocks.InFixedStep)
        clocks.FixedTime += clocks.FixedDeltaTime;
    return clocks.InFixedStep;
}

float Clock::ShareOfNextStep()
{
    // With 0.005 s left over of a step of 0.0075 s this gives about 0.67.
    return clocks.FixedDeltaTime > 0.0f ? static_cast<float>((clocks.Time - clocks.FixedTime) / clocks.FixedDeltaTime)
                                        : 1.0f;
}

double Clock::RealTime()
{
    if (const int64_t held = heldUtc; held != NOT_HELD)
        return TimeSpan(held - heldSince).TotalSeconds();
    return BootTime() - START;
}

DateTime Clock::UtcNow()
{
    if (const int64_t known = utcAtStart; known != UTC_OF_MACHINE && heldUtc == NOT_HELD)
        return DateTime(known) + TimeSpan::FromSeconds(RealTime());
    return WallClock();
}

DateTime Clock::LocalNow()
{
    const DateTime utc = WallClock();
    if (const int64_t offset = localOffset; offset != OFFSET_OF_MACHINE)
        return utc + TimeSpan(offset);
    const std::time_t seconds = utc.UnixSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    return utc + TimeSpan(local.tm_gmtoff * TimeSpan::TICKS_PER_SECOND);
}

// The moment of the start is kept instead of the time itself; `UtcNow` adds the real time again.
void Clock::SetUtc(DateTime utcNow) { utcAtStart = (utcNow - TimeSpan::FromSeconds(RealTime())).Ticks; }

void Clock::HoldWallClock(DateTime utcNow)
{
    // Real time goes on from where it is, so that nobody who waits for a moment of it is thrown back.
    heldSince = utcNow.Ticks - TimeSpan::FromSeconds(RealTime()).Ticks;
    // This comes last because `RealTime` above would otherwise mix the new moment with the old
    // start.
    heldUtc = utcNow.Ticks;
}

void Clock::SetLocalOffset(TimeSpan offsetFromUtc) { localOffset = offsetFromUtc.Ticks; }

void Clock::Reset()
{
    clocks = {};
    heldUtc = NOT_HELD;
    utcAtStart = UTC_OF_MACHINE;
    localOffset = OFFSET_OF_MACHINE;
}

} // namespace Engine
