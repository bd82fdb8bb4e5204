#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/base/Action.h"

namespace Client::Quality {

enum class LevelOfQuality : int32_t { Default = -1, Low, Medium, High, Ultra };

/// Hears how the game runs on this device. This one keeps it to itself.
class QualityStatisticsListener final {};

/// How much the graphics may cost. The level is a stored setting that nothing changes by itself.
class QualityManager final {
public:
    bool AutoQualityAdjustmentEnabled = true;
    std::shared_ptr<QualityStatisticsListener> StatisticsListener;
    Engine::Delegate<bool(LevelOfQuality)> OnShouldChangeQuality;

    LevelOfQuality Quality() const;
    void SetQuality(LevelOfQuality level);
    void Reset(bool resetPrefs);
    void EnablePerformanceEvaluation(std::string_view /*environment*/, std::string_view /*additionalData*/) {}
};

class QualityManagerSource final {
public:
    static constexpr const char* MAIN_MENU_ENVIRONMENT = "main_menu";
    static constexpr const char* GAME_ENVIRONMENT = "game";

    static QualityManager& Instance();
};

} // namespace Client::Quality
