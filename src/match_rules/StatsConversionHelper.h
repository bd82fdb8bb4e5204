#pragma once

#include <cstdint>

namespace Shared::Messages::Configs {
struct CurveData;
struct StatConversionConfig;
} // namespace Shared::Messages::Configs

/// Turns the stats of balls and players into the values of a throw. Tables are flat above their last key; a stat below
/// the first throws `std::out_of_range`.
namespace Shared::Messages::StatsConversionHelper {

using Configs::CurveData;
using Configs::StatConversionConfig;

float SpeedStatToSpeed(int32_t speedStat, const StatConversionConfig& config);
float MassStatToBallMass(int32_t massStat, const StatConversionConfig& config);
float SpinStatToRPM(int32_t spinStat, const StatConversionConfig& config);
float SpinStatToTilt(int32_t spinStat, const StatConversionConfig& config);
float SpinStatToRotation(int32_t spinStat, const StatConversionConfig& config); ///< The rotation has the stat's sign.
float TrajectoryStatToDrawPercent(int32_t trajectoryStat, const StatConversionConfig& config);
float AccuracyStatToAimAngleMultiplier(int32_t accuracyStat, const StatConversionConfig& config);
float CriticalStatToCriticalChance(int32_t criticalStat, const StatConversionConfig& config);
float ConcentrationStatToFocusChance(int32_t concentrationStat, const StatConversionConfig& config);
float StaminaStatToLuckChance(int32_t staminaStat, const StatConversionConfig& config);
float LoftStatToPinMultiplier(int32_t loftStat, const StatConversionConfig& config);
float PowerStatToBallMassForRoom(int32_t powerStat, const CurveData& curveData);
float TossStatToTossAngle(int32_t tossStat); ///< The angle is in degrees.

} // namespace Shared::Messages::StatsConversionHelper
