#pragma once

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// How a throw answers to the hand. Angles are in degrees. Power is 0 to 1 in the normal range, above 1 in overpower.
struct GameParametersConfig : BaseConfig {
    /// An aim this near to straight is perfect: the ball then goes exactly where it was aimed.
    float AimNormalSpeedSnapAngle = 0.0f;
    float AimOverpowerSpeedSnapAngle = 0.0f;
    float ThrowNiceStatusClampAngle = 0.0f; ///< an aim this near is nice, beyond it good
    float ThrowMappedDirectionAngle = 0.0f; ///< how far the worst aim turns the throw
    float AimMinAngleSpeed = 0.0f; ///< of the swinging aim without power, and at both ends of overpower:
    float AimMaxNormalAngleSpeed = 0.0f;
    float AimMaxOverpowerAngleSpeed = 0.0f;
    float AimProgressToOverpower = 0.0f; ///< share of the full pull at which overpower begins
    float AimOverpowerMaxMultiplier = 0.0f; ///< power of the full pull
    float ThrowMinSpeed = 0.0f;
    float FamePointMinSpeed = 0.0f; ///< speed that earns no fame points yet
    float PinMass = 0.0f;
    float CriticalEffectSpeedIncreasePercent = 0.0f; ///< as a fraction: 0.1 is a tenth faster
    bool SkipOpponentReplay = false;
    bool SkipComix = true; ///< leaves out the comic of the tutorial
    float AimMinPinWeightMultiplier = 0.0f; ///< of the pins' mass without power, and at both ends of overpower:
    float AimMaxNormalPinWeightMultiplier = 0.0f;
    float AimMaxOverpowerPinWeightMultiplier = 0.0f;

    MEMBERS(MEMBER(AimNormalSpeedSnapAngle), MEMBER(AimOverpowerSpeedSnapAngle), MEMBER(ThrowNiceStatusClampAngle),
            MEMBER(ThrowMappedDirectionAngle), MEMBER(AimMinAngleSpeed), MEMBER(AimMaxNormalAngleSpeed),
            MEMBER(AimMaxOverpowerAngleSpeed), MEMBER(AimProgressToOverpower), MEMBER(AimOverpowerMaxMultiplier),
            MEMBER(ThrowMinSpeed), MEMBER(FamePointMinSpeed), MEMBER(PinMass),
            MEMBER(CriticalEffectSpeedIncreasePercent), MEMBER(SkipOpponentReplay), MEMBER(SkipComix),
            MEMBER(AimMinPinWeightMultiplier), MEMBER(AimMaxNormalPinWeightMultiplier),
            MEMBER(AimMaxOverpowerPinWeightMultiplier), MEMBERS_OF(BaseConfig))
};

struct FloatPair {
    float Key = 0.0f;
    float Value = 0.0f;

    NEVER_NULL
    friend bool operator==(const FloatPair&, const FloatPair&) = default;
    MEMBERS(MEMBER(Key), MEMBER(Value))
};

/// What the stats of balls and gear mean in the match: tables from stat to value, stats ascending.
struct StatConversionConfig : BaseConfig {
    List<FloatPair> Speed; ///< of the throw
    List<FloatPair> Mass; ///< of the ball
    List<FloatPair> SpinToRPM;
    List<FloatPair> SpinToTilt; ///< of the axis that the ball spins about
    List<FloatPair> SpinToRotation;
    List<FloatPair> Trajectory; ///< how much of the predicted way is drawn
    List<FloatPair> Accuracy; ///< multiplier of the aim's angle
    List<FloatPair> Critical; ///< chances of the three effects
    List<FloatPair> Focus;
    List<FloatPair> Luck;
    List<FloatPair> LoftToPinMultiplier; ///< of the pins' mass

    MEMBERS(MEMBER(Speed), MEMBER(Mass), MEMBER(SpinToRPM), MEMBER(SpinToTilt), MEMBER(SpinToRotation),
            MEMBER(Trajectory), MEMBER(Accuracy), MEMBER(Critical), MEMBER(Focus), MEMBER(Luck),
            MEMBER(LoftToPinMultiplier), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs
