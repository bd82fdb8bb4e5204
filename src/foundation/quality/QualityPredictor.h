#pragma once

#include <string>
#include <vector>

#include "engine/scene/Fields.h"
#include "foundation/quality/LevelOfQuality.h"

namespace Client::Quality {

enum class DeviceQualityRuleType : int32_t { DeviceModel, GraphicsDeviceModel, iOSDeviceGeneration, AndroidVersion };

/// Devices that are known by name.
struct DeviceQualityRule {
    DeviceQualityRuleType Type{};
    std::string Value;
    LevelOfQuality Quality{};

    FIELDS(FIELD(Type), FIELD(Value), FIELD(Quality))
};

struct QualityPredictorSettings {
    std::vector<DeviceQualityRule> Rules; ///< The first rule that fits decides.

    FIELDS(FIELD(Rules))
};

/// Chooses the first level on a new device: by a rule for it, else by what its graphics are called.
class QualityPredictor final {
public:
    struct PredictionResult {
        bool IsRuleBased = false;
        DeviceQualityRule Rule; ///< The rule that decided.
        std::string AdditionalData; ///< The name of the general rule, where one of those decided.
        LevelOfQuality Quality{};
    };

    explicit QualityPredictor(QualityPredictorSettings settings)
        : _settings(std::move(settings))
    {
    }

    PredictionResult ComputePrediction() const;
    LevelOfQuality Quality() const { return ComputePrediction().Quality; }

    std::string GeneratePredictionDescription() const;
    static std::string GenerateSystemInfo();
    static bool SupportsOpenGLES3();
    static bool HasTextureCompression();

private:
    QualityPredictorSettings _settings;
};

} // namespace Client::Quality
