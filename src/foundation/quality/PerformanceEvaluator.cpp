/*
 * Takes each frame through smoothing, a start delay, a check against the minimum rate and the
 * counting of time per quality level. A drop below the minimum starts a countdown; if it runs out
 * before the rate recovers, the manager is told and the problem is remembered. Only a remembered
 * problem leads to a statistics report, sent when the environment changes, on LogStats or at
 * destruction.
 */
#include "foundation/quality/PerformanceEvaluator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Clock.h"
#include "foundation/quality/QualityManager.h"

namespace Client::Quality {

namespace {

float Sum(const SecondsPerQuality& durations)
{
    float sum = 0.0f;
    for (const auto& [level, seconds] : durations)
        sum += seconds;
    return sum;
}

float SecondsAt(const SecondsPerQuality& durations, LevelOfQuality level)
{
    const auto found = durations.find(level);
    return found == durations.end() ? 0.0f : found->second;
}

} // namespace

void PerformanceEvaluator::SetManager(QualityManager& manager) { _manager = &manager; }

void PerformanceEvaluator::SetEnvironment(std::string_view environment)
{
    if (environment == _environment)
        return;
    // The report must go out first, because it uses the old name and the durations cleared below.
    // It also sends the environment data as it is now, so data for the new environment belongs
    // after this call.
    ReportPerformanceStats();
    _environment = environment;
    _totalDurationPerQuality.clear();
    _badFramesDurationPerQuality.clear();
    Reset();
}

void PerformanceEvaluator::SetSettings(const PerformanceEvaluatorSettings& settings)
{
    _settings = settings;
    SetEnabled(settings.IsValid());
    Reset();
}

// Starts the delay and the frame rate figures over, and forgets a detected problem without
// reporting it. The durations per quality stay; SetEnvironment clears those.
void PerformanceEvaluator::Reset()
{
    _state = State::StartDelay;
    _startDelayTimeLeft = _settings.IsValid() ? _settings.StartDelayInSeconds : 0.0f;
    _delta = 0.0f;
    _completeTime = 0.0f;
    _completeFrames = 0;
    // The extremes start reversed, so that the first finite rate replaces both.
    _minFPS = std::numeric_limits<float>::max();
    _maxFPS = std::numeric_limits<float>::lowest();
    _performanceProblemsDetected = false;
}

float PerformanceEvaluator::GetAvgFPS() const
{
    return _completeTime == 0.0f ? 0.0f : static_cast<float>(_completeFrames) / _completeTime;
}

void PerformanceEvaluator::OnUpdate()
{
    const float frameSeconds = Engine::Clock::UnscaledDeltaTime();
    // Smoothing also runs during the delay, so that the mean has moved away from its initial 0
    // before anything is judged by it.
    Smooth(frameSeconds);
    if (_state == State::StartDelay) {
        _startDelayTimeLeft -= frameSeconds;
        // The frame that ends the delay isn't measured, so even a delay of 0 costs one frame.
        if (_startDelayTimeLeft < 0.0f)
            _state = State::Normal;
        return;
    }
    Smooth(frameSeconds); // A frame counts twice once the measuring has begun.
    const float fps = 1.0f / _delta;
    CheckFPS(fps, frameSeconds);
    Count(fps, frameSeconds);
}

void PerformanceEvaluator::Smooth(float frameSeconds)
{
    // With a coefficient of 0.1, a mean of 0.020 s and a frame of 0.040 s, one call gives 0.022 s
    // and a second 0.0238 s, about 42 frames a second.
    _delta += (frameSeconds - _delta) * Engine::Clamp01(_settings.FPSLerpCoefficient);
}

void PerformanceEvaluator::CheckFPS(float fps, float frameSeconds)
{
    const bool isBad = fps < _settings.MinimumAcceptableFPS;
    if (_state == State::Normal) {
        if (isBad) {
            // The first bad frame only sets the countdown. With a limit of 3 s and frames of 0.5
            // s, six more bring it to 0 and the next one below it, so the eighth bad frame in a
            // row reports the problem.
            _performanceProblemsTimeLeft = _settings.MaximumPerformanceProblemsDuration;
            _state = State::PerformanceProblemsPossibility;
        }
        return;
    }
    if (!isBad) {
        _state = State::Normal;
        return;
    }
    _performanceProblemsTimeLeft -= frameSeconds;
    if (_performanceProblemsTimeLeft < 0.0f) {
        _performanceProblemsDetected = true;
        // Back in the normal state, the next bad frame starts a new countdown, so a lasting
        // problem is told to the manager repeatedly.
        _state = State::Normal;
        if (_manager)
            _manager->PerformanceProblemsDetected(_environment);
    }
}

void PerformanceEvaluator::Count(float fps, float frameSeconds)
{
    // The level is asked for after CheckFPS, so if the manager changes it on being told of a
    // problem, this frame already counts for the new level.
    const LevelOfQuality level = _manager ? _manager->Quality() : LevelOfQuality::High;
    _totalDurationPerQuality[level] += frameSeconds;
    if (_state == State::PerformanceProblemsPossibility)
        _badFramesDurationPerQuality[level] += frameSeconds;
    // A smoothed time of 0 gives an infinite rate, which would spoil the maximum for good.
    if (std::isfinite(fps)) {
        _minFPS = std::min(_minFPS, fps);
        _maxFPS = std::max(_maxFPS, fps);
    }
    // The average rests on real frame times, while the minimum and maximum come from smoothed
    // ones.
    ++_completeFrames;
    _completeTime += frameSeconds;
}

void PerformanceEvaluator::LogStats()
{
    WriteStats();
    ReportPerformanceStats();
}

void PerformanceEvaluator::WriteStats() const
{
    const float bad = Sum(_badFramesDurationPerQuality);
    const float total = Sum(_totalDurationPerQuality);
    std::string text = Engine::Format("Performance problems: Environment {0} Bad FPS Time: {1}% ({2}s/{3}s) "
                                      "FPS(avg={4}, min={5}, max={6})\n",
                                      _environment, bad / total * 100.0f, bad, total, GetAvgFPS(), _minFPS, _maxFPS);
    for (const LevelOfQuality level : {LevelOfQuality::High, LevelOfQuality::Medium, LevelOfQuality::Low}) {
        if (!_badFramesDurationPerQuality.contains(level))
            continue;
        // Count adds a frame to the total before the bad time, so a level found here has a total
        // as well. For example, 6 bad seconds of 120 give 5%.
        const float badHere = SecondsAt(_badFramesDurationPerQuality, level);
        const float totalHere = SecondsAt(_totalDurationPerQuality, level);
        text += Engine::Format("{0}: {1}% ({2}s/{3}s)\n", level, badHere / totalHere * 100.0f, badHere, totalHere);
    }
    _log.LogInfo(text);
}

void PerformanceEvaluator::ReportPerformanceStats()
{
    // The flag isn't cleared here, so further calls report again until Reset.
    if (!_performanceProblemsDetected)
        return;
    WriteStats();
    if (_manager)
        _manager->ReportPerformanceProblemsStats({_environment, _environmentData, _badFramesDurationPerQuality,
                                                  _totalDurationPerQuality, _minFPS, _maxFPS, GetAvgFPS()});
}

void PerformanceEvaluator::OnDestroyed()
{
    ReportPerformanceStats();
    if (_manager)
        _manager->EvaluatorDestroyed();
}

} // namespace Client::Quality
