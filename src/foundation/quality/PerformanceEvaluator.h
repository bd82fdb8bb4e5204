#pragma once

#include <map>
#include <string>

#include "engine/scene/Fields.h"
#include "foundation/Logger.h"
#include "foundation/quality/LevelOfQuality.h"

namespace Client::Quality {

class QualityManager;

struct PerformanceEvaluatorSettings {
    float StartDelayInSeconds = 0.0f; ///< The time after a change in which nothing counts.
    float MinimumAcceptableFPS = 0.0f; ///< With 0 nothing is measured.
    /// The seconds below the minimum, without a break, that make a problem.
    float MaximumPerformanceProblemsDuration = 0.0f;
    float FPSLerpCoefficient = 0.0f; ///< The weight of a new frame in the mean, from 0 to 1.

    bool IsValid() const { return MinimumAcceptableFPS > 0.0f; }

    FIELDS(FIELD(StartDelayInSeconds), FIELD(MinimumAcceptableFPS), FIELD(MaximumPerformanceProblemsDuration),
           FIELD(FPSLerpCoefficient))
};

using SecondsPerQuality = std::map<LevelOfQuality, float>;

/// Measures how smoothly the menu or a match runs, one of them at a time.
class PerformanceEvaluator final : public Engine::Behaviour {
public:
    void SetManager(QualityManager& manager);
    const std::string& Environment() const { return _environment; }
    /// Reports what was measured in the last environment, and begins anew.
    void SetEnvironment(std::string_view environment);
    void SetEnvironmentData(std::string_view data) { _environmentData = data; }
    void SetSettings(const PerformanceEvaluatorSettings& settings);

    void Reset();
    void LogStats();
    /// Gives the mean over all frames since the last reset.
    float GetAvgFPS() const;

    void OnUpdate() override;
    void OnDestroyed() override;

private:
    enum class State { StartDelay, Normal, PerformanceProblemsPossibility };

    void Smooth(float frameSeconds);
    void CheckFPS(float fps, float frameSeconds);
    void Count(float fps, float frameSeconds);
    void WriteStats() const;
    void ReportPerformanceStats();

    Logger _log = Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All);
    Engine::Ref<QualityManager> _manager; ///< The manager may end before the world does.
    PerformanceEvaluatorSettings _settings;
    std::string _environment;
    std::string _environmentData;

    State _state = State::StartDelay;
    float _startDelayTimeLeft = 0.0f;
    float _performanceProblemsTimeLeft = 0.0f;
    float _delta = 0.0f; ///< The smoothed time of a frame, in seconds.
    bool _performanceProblemsDetected = false;

    SecondsPerQuality _totalDurationPerQuality;
    SecondsPerQuality _badFramesDurationPerQuality;
    float _minFPS = 0.0f;
    float _maxFPS = 0.0f;
    int64_t _completeFrames = 0;
    float _completeTime = 0.0f;
};

} // namespace Client::Quality
