#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"

namespace Shared::Messages::Configs {
struct GameParametersConfig;
}

namespace Client {

/// How throwing feels: one sheet for aim, power and masses. Designers set it, and the server may set most of it anew
/// after each login. Angles in degrees, speeds of the aim in degrees a second. "Power" is 0 to 1, and above that
/// overpower.
class GameParameters final : public Engine::Asset {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/GameParameters.asset";

    static GameParameters& Default();

    float AimNormalSpeedSnapAngle = 0.0f; ///< an aim this near to straight is perfect, and with overpower:
    float AimOverpowerSpeedSnapAngle = 0.0f;
    float ThrowNiceStatusClampAngle = 0.0f; ///< an aim this near is nice, beyond it good
    float AimThrowDirectionChangeAngle = 0.0f; ///< how far the aim swings to either side
    float ThrowMappedDirectionAngle = 0.0f; ///< how far that turns the throw
    float AimMinAngleSpeed = 0.0f; ///< of the swinging aim without power, and at both ends of overpower:
    float AimMaxNormalAngleSpeed = 0.0f;
    float AimMaxOverpowerAngleSpeed = 0.0f;
    float AimProgressToOverpower = 0.0f; ///< share of the full pull at which overpower begins
    float AimOverpowerMaxMultiplier = 0.0f; ///< power of the full pull
    float ThrowMinSpeed = 0.0f; ///< metres a second, like the next
    float FamePointMinSpeed = 0.0f; ///< speed that earns no fame points yet
    Engine::Color AimNormalColor;
    Engine::Color AimOverpowerColor;
    bool SkipOpponentReplay = false; ///< whether the player may skip the opponent's throws
    float BallMass = 0.0f; ///< kilograms
    float PinMass = 0.0f;
    float CriticalEffectSpeedIncreasePercent = 0.0f; ///< as a fraction: 0.1 is a tenth faster
    float AimMinPinWeightMultiplier = 0.0f; ///< of the pins' mass without power, and at both ends of overpower:
    float AimMaxNormalPinWeightMultiplier = 0.0f;
    float AimMaxOverpowerPinWeightMultiplier = 0.0f;

    /// Holds for the rest of the run.
    void ApplyConfig(const Shared::Messages::Configs::GameParametersConfig* config);

    static Engine::Color GetColorForAimProgress(float progress);

    FIELDS(FIELD(AimNormalSpeedSnapAngle), FIELD(AimOverpowerSpeedSnapAngle), FIELD(ThrowNiceStatusClampAngle),
           FIELD(AimThrowDirectionChangeAngle), FIELD(ThrowMappedDirectionAngle), FIELD(AimMinAngleSpeed),
           FIELD(AimMaxNormalAngleSpeed), FIELD(AimMaxOverpowerAngleSpeed), FIELD(AimProgressToOverpower),
           FIELD(AimOverpowerMaxMultiplier), FIELD(ThrowMinSpeed), FIELD(FamePointMinSpeed), FIELD(AimNormalColor),
           FIELD(AimOverpowerColor), FIELD(SkipOpponentReplay), FIELD(BallMass), FIELD(PinMass),
           FIELD(CriticalEffectSpeedIncreasePercent), FIELD(AimMinPinWeightMultiplier),
           FIELD(AimMaxNormalPinWeightMultiplier), FIELD(AimMaxOverpowerPinWeightMultiplier))
};

} // namespace Client
