#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Asset.h"
#include "foundation/Logger.h"
#include "foundation/quality/PerformanceEvaluator.h"
#include "foundation/quality/QualityPredictor.h"

namespace Client::Quality {

/// Says from when on the game runs badly, and which devices are known to.
class QualitySettings final : public Engine::Asset {
public:
    static constexpr const char* DATA_NAME = "QualitySettings";

    PerformanceEvaluatorSettings EvaluatorSettings;
    QualityPredictorSettings PredictorSettings;

    bool IsValid() const { return EvaluatorSettings.IsValid(); }

    FIELDS(FIELD(EvaluatorSettings), FIELD(PredictorSettings))
};

/// What an evaluator measured in one environment that ran badly.
struct PerformanceProblemsStats {
    std::string Environment;
    std::string EnvironmentData;
    SecondsPerQuality BadDurations;
    SecondsPerQuality TotalDurations;
    float MinFPS = 0.0f;
    float MaxFPS = 0.0f;
    float AvgFPS = 0.0f;
};

class IQualityStatisticsListener {
public:
    virtual ~IQualityStatisticsListener() = default;
    virtual void OnInitialQualitySet(LevelOfQuality level, const std::string& description, bool supportsOpenGLES3,
                                     bool supportsTextureCompression) = 0;
    virtual void OnPerformanceProblems(const PerformanceProblemsStats& stats, LevelOfQuality initialQuality,
                                       const std::string& initialQualityDescription) = 0;
    virtual void LoginAccountCompleted() = 0;
};

/// Hears how the game runs on this device. Nobody asks for it, so this one keeps it to itself.
class QualityStatisticsListener final : public IQualityStatisticsListener {
public:
    void OnInitialQualitySet(LevelOfQuality, const std::string&, bool, bool) override { }
    void OnPerformanceProblems(const PerformanceProblemsStats&, LevelOfQuality, const std::string&) override { }
    void LoginAccountCompleted() override { }
};

/// Passes on changes of the level to those that live in scenes.
class QualityChangeNotifier final : public Engine::Behaviour {
public:
    Engine::Event<LevelOfQuality> OnQualityChanged;
};

/// Keeps the level of quality: a stored setting, chosen at the first start by what the device is, and later by the
/// player. Everybody who draws hears of changes.
class QualityManager final : public Engine::Object {
public:
    bool AutoQualityAdjustmentEnabled = true; ///< The level follows those of the environments.
    bool ShouldAdaptQuality = false; ///< The environments' levels go down where the game runs badly.
    std::shared_ptr<IQualityStatisticsListener> StatisticsListener;
    Engine::UniqueEvent<LevelOfQuality> OnShouldChangeQuality;

    QualityManager(std::string_view prefsPrefix, std::vector<std::string> possibleEnvironments);

    LevelOfQuality Quality() const;
    void SetQuality(LevelOfQuality level);
    /// Reads the settings anew, and chooses the level anew when what is stored is to be forgotten.
    void Reset(bool resetPrefs);

    /// The frames belong to this environment from now on.
    void EnablePerformanceEvaluation(std::string_view environment, std::string_view additionalEnvironmentData);
    void DisablePerformanceEvaluation();
    QualityChangeNotifier& CreateNotifier();
    float GetAvgFPS() const;
    void PrintStats() const;

    void SetEnvironmentLevelOfQuality(std::string_view environment, LevelOfQuality level);
    bool HasEnvironmentLevelOfQuality(std::string_view environment) const;
    LevelOfQuality GetEnvironmentLevelOfQuality(std::string_view environment) const;
    void DecreaseLevelOfQuality(std::string_view environment);

    // --- For the evaluator

    void PerformanceProblemsDetected(std::string_view environment);
    void ReportPerformanceProblemsStats(const PerformanceProblemsStats& stats);
    void EvaluatorDestroyed() { _performanceEvaluator = {}; }

private:
    std::string KeyOf(std::string_view suffix) const { return _prefsPrefix + std::string(suffix); }
    void ApplySettings(const QualitySettings& settings);
    void SetInitialQualityFromPredictorIfNotSet();
    void CalculateOverallQuality();

    const std::string _prefsPrefix;
    const std::vector<std::string> _possibleEnvironments;
    Logger _logger = Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All);
    PerformanceEvaluatorSettings _evaluatorSettings;
    std::unique_ptr<QualityPredictor> _predictor; ///< There is none without valid settings.
    Engine::Ref<PerformanceEvaluator> _performanceEvaluator;
    std::vector<Engine::Ref<QualityChangeNotifier>> _qualityChangeNotifiers;
};

class QualityManagerSource final {
public:
    static constexpr const char* DEFAULT_PREFS_PREFIX = "default";
    static constexpr const char* MAIN_MENU_ENVIRONMENT = "main_menu";
    static constexpr const char* GAME_ENVIRONMENT = "game";

    static QualityManager& Instance();
};

} // namespace Client::Quality
