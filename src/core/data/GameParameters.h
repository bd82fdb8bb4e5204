#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"

namespace Shared::Messages::Configs {
struct GameParametersConfig;
}

namespace Client {

/// The feel of throwing: one sheet for aim, power and masses. Designers set it, and the server may set most of it anew
/// after each login. Angles are in degrees, and speeds of the aim in degrees a second. "Power" is 0 to 1, and above
/// that overpower.
class GameParameters final : public Engine::Asset {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/GameParameters.asset";

    static GameParameters& Default();

    /// An aim this near to straight is perfect; the next value holds for overpower.
    float AimNormalSpeedSnapAngle = 0.0f;
    float AimOverpowerSpeedSnapAngle = 0.0f;
    float ThrowNiceStatusClampAngle = 0.0f; ///< An aim within this angle is nice, and one beyond it good.
    float AimThrowDirectionChangeAngle = 0.0f; ///< How far the aim swings to either side.
    float ThrowMappedDirectionAngle = 0.0f; ///< The aim's full swing turns the throw so far.
    /// The speeds at which the aim swings: without power, then at both ends of overpower.
    float AimMinAngleSpeed = 0.0f;
    float AimMaxNormalAngleSpeed = 0.0f;
    float AimMaxOverpowerAngleSpeed = 0.0f;
    float AimProgressToOverpower = 0.0f; ///< The share of the full pull at which overpower begins.
    float AimOverpowerMaxMultiplier = 0.0f; ///< The power of the full pull.
    float ThrowMinSpeed = 0.0f; ///< This speed and the next are in metres a second.
    float FamePointMinSpeed = 0.0f; ///< Up to this speed a throw earns no fame points.
    Engine::Color AimNormalColor;
    Engine::Color AimOverpowerColor;
    bool SkipOpponentReplay = false; ///< The player may skip the opponent's throws.
    float BallMass = 0.0f; ///< kilograms
    float PinMass = 0.0f;
    float CriticalEffectSpeedIncreasePercent = 0.0f; ///< The gain as a fraction: 0.1 is a tenth faster.
    /// The factors of the pins' mass: without power, then at both ends of overpower.
    float AimMinPinWeightMultiplier = 0.0f;
    float AimMaxNormalPinWeightMultiplier = 0.0f;
    float AimMaxOverpowerPinWeightMultiplier = 0.0f;

    /// Takes over the server's values for the rest of the run.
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
