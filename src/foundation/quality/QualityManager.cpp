/*
 * Keeps one overall level of quality in PlayerStorage and spreads each change of it: first to the
 * stored value, then to the subscribers of OnShouldChangeQuality, then to the notifiers, and last
 * to the evaluator. Reset loads the settings, builds the predictor from them and lets it choose a
 * level where none is stored. Levels of single environments lie under keys of their own, and the
 * lowest of them can become the overall one. What the evaluator finds comes in through
 * PerformanceProblemsDetected, which may lower an environment's level and so start the same chain.
 */
#include "foundation/quality/QualityManager.h"

#include <algorithm>

#include "engine/base/TypeName.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"

using Engine::World;

namespace Client::Quality {

namespace {

constexpr std::string_view OVERALL_KEY = "Overall";
constexpr std::string_view PROBLEMS_DETECTED_KEY = "Problems";
constexpr std::string_view PROBLEMS_LEVEL_KEY = "Problems_level";

// A key that was never written reads as High, so callers that must tell "unset" from "High" have
// to ask HasKey first.
LevelOfQuality Stored(const std::string& key)
{
    return static_cast<LevelOfQuality>(PlayerStorage::GetInt(key, static_cast<int32_t>(LevelOfQuality::High)));
}

} // namespace

QualityManager::QualityManager(std::string_view prefsPrefix, std::vector<std::string> possibleEnvironments)
    : _prefsPrefix(prefsPrefix)
    , _possibleEnvironments(std::move(possibleEnvironments))
{
}

LevelOfQuality QualityManager::Quality() const { return Stored(KeyOf(OVERALL_KEY)); }

void QualityManager::SetQuality(LevelOfQuality level)
{
    // Without this check a first call with High would be lost: Quality() gives High for a missing
    // key, the levels would look equal, and nothing would be stored or raised.
    if (PlayerStorage::HasKey(KeyOf(OVERALL_KEY))) {
        if (Quality() == level)
            return;
        _logger.LogWarning("Level of quality {0} -> {1}", Quality(), level);
    }
    // Stored before anybody is told, so a handler that calls Quality() already gets the new level.
    PlayerStorage::SetInt(KeyOf(OVERALL_KEY), static_cast<int32_t>(level), /*saveImmediately=*/true);
    OnShouldChangeQuality.Raise(level);
    // Notifiers that are gone are dropped here, at the next change, and not when they go. The loop
    // runs over a copy because a handler may call CreateNotifier, which can reallocate the member
    // vector, and each reference is tested again because an earlier handler may have ended a later
    // notifier.
    std::erase(_qualityChangeNotifiers, nullptr);
    for (const auto& notifier : std::vector(_qualityChangeNotifiers))
        if (notifier)
            notifier->OnQualityChanged.Raise(level);
    if (_performanceEvaluator)
        _performanceEvaluator->Reset();
}

// Deleting the overall key is what makes ApplySettings choose anew; with the key in place the
// stored level stands. If the settings are missing or not valid, the predictor and evaluator
// settings stay as they were, and a deleted level reads as High.
void QualityManager::Reset(bool resetPrefs)
{
    _logger.LogInfo("QualityManager: Reset");
    if (resetPrefs) {
        PlayerStorage::DeleteKey(KeyOf(OVERALL_KEY));
        for (const std::string& environment : _possibleEnvironments)
            PlayerStorage::DeleteKey(KeyOf(environment));
        PlayerStorage::DeleteKey(KeyOf(PROBLEMS_DETECTED_KEY));
        PlayerStorage::Save();
    }
    const auto settings = World::Current().Content().Load<QualitySettings>(QualitySettings::DATA_NAME);
    if (settings && settings->IsValid())
        ApplySettings(*settings);
}

void QualityManager::ApplySettings(const QualitySettings& settings)
{
    _logger.LogInfo("QualityManager: ApplySettings");
    _predictor = std::make_unique<QualityPredictor>(settings.PredictorSettings);
    _logger.LogWarning("QUALITY PREDICTOR {0}", _predictor->GeneratePredictionDescription());
    // Needs the predictor made above. A change of level raised from here reaches handlers before
    // the new evaluator settings are taken over below.
    SetInitialQualityFromPredictorIfNotSet();
    // Kept as well as passed on, since an evaluator may be created only later and then gets this
    // copy.
    _evaluatorSettings = settings.EvaluatorSettings;
    if (_performanceEvaluator)
        _performanceEvaluator->SetSettings(_evaluatorSettings);
}

void QualityManager::SetInitialQualityFromPredictorIfNotSet()
{
    // A level that is already stored wins over the prediction, so new settings alone do not change
    // it.
    if (PlayerStorage::HasKey(KeyOf(OVERALL_KEY)))
        return;
    SetQuality(_predictor->Quality());
    const std::string description = _predictor->GeneratePredictionDescription();
    _logger.LogInfo("QualityManager: Set quality to {0}. {1} {2}", Quality(), description,
                    QualityPredictor::GenerateSystemInfo());
    if (StatisticsListener)
        StatisticsListener->OnInitialQualitySet(Quality(), description, QualityPredictor::SupportsOpenGLES3(),
                                                QualityPredictor::HasTextureCompression());
}

void QualityManager::EnablePerformanceEvaluation(std::string_view environment,
                                                 std::string_view additionalEnvironmentData)
{
    // At most one evaluator is kept. Entering another environment only renames what the present
    // one measures, and its object keeps the name of the first environment.
    if (_performanceEvaluator) {
        _performanceEvaluator->SetEnvironment(environment);
        _performanceEvaluator->SetEnvironmentData(additionalEnvironmentData);
        return;
    }
    // Whoever enters an environment says so before its scene replaces the last one.
    PerformanceEvaluator& evaluator = World::Current().Create<PerformanceEvaluator>(
        "PerformanceEvaluator_" + std::string(environment), World::Current().SurvivingScene());
    evaluator.SetEnvironment(environment);
    evaluator.SetEnvironmentData(additionalEnvironmentData);
    evaluator.SetSettings(_evaluatorSettings);
    evaluator.SetManager(*this);
    _performanceEvaluator = &evaluator;
}

// The reference is not cleared here; EvaluatorDestroyed does that.
void QualityManager::DisablePerformanceEvaluation()
{
    if (_performanceEvaluator)
        _performanceEvaluator->Owner()->Destroy();
}

// The manager keeps only a reference for raising the event. A new notifier is not told the present
// level, so its user has to read Quality() once.
QualityChangeNotifier& QualityManager::CreateNotifier()
{
    QualityChangeNotifier& notifier = World::Current().Create<QualityChangeNotifier>("QualityChangeNotifier");
    _qualityChangeNotifiers.emplace_back(&notifier);
    return notifier;
}

float QualityManager::GetAvgFPS() const { return _performanceEvaluator ? _performanceEvaluator->GetAvgFPS() : 0.0f; }

void QualityManager::PrintStats() const
{
    if (_performanceEvaluator)
        _performanceEvaluator->LogStats();
}

// --- Levels of the environments

void QualityManager::SetEnvironmentLevelOfQuality(std::string_view environment, LevelOfQuality level)
{
    // Stored before the recalculation, which reads all levels back from the storage.
    PlayerStorage::SetInt(KeyOf(environment), static_cast<int32_t>(level));
    CalculateOverallQuality();
}

bool QualityManager::HasEnvironmentLevelOfQuality(std::string_view environment) const
{
    return PlayerStorage::HasKey(KeyOf(environment));
}

LevelOfQuality QualityManager::GetEnvironmentLevelOfQuality(std::string_view environment) const
{
    return Stored(KeyOf(environment));
}

// Starts from the overall level, not from the environment's own: with Medium overall and High
// stored for the environment, it gets the level below Medium.
void QualityManager::DecreaseLevelOfQuality(std::string_view environment)
{
    SetEnvironmentLevelOfQuality(environment, LowerLevelOfQuality(Quality()));
}

// Takes the minimum over the environments that have a stored level. With High for "main_menu" and
// Medium for "game" the result is Medium. It can also raise the overall level, as when that is Low
// and the lowest environment is Medium. An environment outside the list given to the constructor
// has no say.
void QualityManager::CalculateOverallQuality()
{
    if (!AutoQualityAdjustmentEnabled)
        return;
    LevelOfQuality lowest = LevelOfQuality::High;
    std::string reasons;
    for (const std::string& environment : _possibleEnvironments) {
        if (!HasEnvironmentLevelOfQuality(environment))
            continue;
        const LevelOfQuality level = GetEnvironmentLevelOfQuality(environment);
        lowest = std::min(lowest, level);
        reasons += Engine::Format("({0}, {1}) ", environment, level);
    }
    if (lowest == Quality())
        return;
    _logger.LogInfo("Auto Quality Adjustment {0}", reasons + Engine::Format("= {0}", lowest));
    SetQuality(lowest);
}

// --- What the evaluator finds

void QualityManager::PerformanceProblemsDetected(std::string_view environment)
{
    PlayerStorage::SetInt(KeyOf(PROBLEMS_DETECTED_KEY), 1);
    // Noted before the level goes down, so the stored number is the level at which the problems
    // showed.
    PlayerStorage::SetInt(KeyOf(PROBLEMS_LEVEL_KEY), static_cast<int32_t>(Quality()));
    if (ShouldAdaptQuality)
        DecreaseLevelOfQuality(environment);
}

void QualityManager::ReportPerformanceProblemsStats(const PerformanceProblemsStats& stats)
{
    _logger.LogInfo("SendPerformanceProblemsEvent {0}", stats.Environment);
    if (!StatisticsListener)
        return;
    // Without a predictor there is no initial level to report, so the present one takes its place.
    if (_predictor)
        StatisticsListener->OnPerformanceProblems(stats, _predictor->Quality(),
                                                  _predictor->GeneratePredictionDescription());
    else
        StatisticsListener->OnPerformanceProblems(stats, Quality(), "No config");
}

QualityManager& QualityManagerSource::Instance()
{
    // Built at the first call and shared by all callers from then on.
    static QualityManager instance(DEFAULT_PREFS_PREFIX, {MAIN_MENU_ENVIRONMENT, GAME_ENVIRONMENT});
    return instance;
}

} // namespace Client::Quality
