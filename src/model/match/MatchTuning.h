#pragma once

#include "model/BaseConfig.h"

namespace Shared::Messages::Configs {

/// How a throw answers to the hand. Angles are in degrees. Power is 0 to 1 in the normal range, above 1 in overpower.
struct GameParametersConfig : BaseConfig {
    /// An aim this near to straight is perfect: the ball then goes exactly where it was aimed.
    float AimNormalSpeedSnapAngle = 0.0f;
    float AimOverpowerSpeedSnapAngle = 0.0f;
    float ThrowNiceStatusClampAngle = 0.0f; ///< An aim within this angle is nice, and one beyond it good.
    float ThrowMappedDirectionAngle = 0.0f; ///< The worst aim turns the throw by this angle.
    /// The speeds at which the aim swings: without power, then at both ends of overpower.
    float AimMinAngleSpeed = 0.0f;
    float AimMaxNormalAngleSpeed = 0.0f;
    float AimMaxOverpowerAngleSpeed = 0.0f;
    float AimProgressToOverpower = 0.0f; ///< The share of the full pull at which overpower begins.
    float AimOverpowerMaxMultiplier = 0.0f; ///< The power of the full pull.
    float ThrowMinSpeed = 0.0f;
    float FamePointMinSpeed = 0.0f; ///< Up to this speed a throw earns no fame points.
    float PinMass = 0.0f;
    float CriticalEffectSpeedIncreasePercent = 0.0f; ///< The gain as a fraction: 0.1 is a tenth faster.
    bool SkipOpponentReplay = false;
    bool SkipComix = true; ///< Leaves out the comic of the tutorial.
    /// The factors of the pins' mass: without power, then at both ends of overpower.
    float AimMinPinWeightMultiplier = 0.0f;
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

/// The values that the stats of balls and gear have in the match. Each table leads from stats, in rising order, to
/// values.
struct StatConversionConfig : BaseConfig {
    List<FloatPair> Speed; ///< The speed of the throw.
    List<FloatPair> Mass; ///< The mass of the ball.
    List<FloatPair> SpinToRPM;
    List<FloatPair> SpinToTilt; ///< The tilt of the axis that the ball spins about.
    List<FloatPair> SpinToRotation;
    List<FloatPair> Trajectory; ///< The part of the predicted way that is drawn.
    List<FloatPair> Accuracy; ///< The factor of the aim's angle.
    List<FloatPair> Critical; ///< The chances of the three effects: this one and the next two.
    List<FloatPair> Focus;
    List<FloatPair> Luck;
    List<FloatPair> LoftToPinMultiplier; ///< The factor of the pins' mass.

    MEMBERS(MEMBER(Speed), MEMBER(Mass), MEMBER(SpinToRPM), MEMBER(SpinToTilt), MEMBER(SpinToRotation),
            MEMBER(Trajectory), MEMBER(Accuracy), MEMBER(Critical), MEMBER(Focus), MEMBER(Luck),
            MEMBER(LoftToPinMultiplier), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs
