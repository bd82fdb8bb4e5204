/*
 * Converts integer stats into throw values through lookup tables. Each table function hands its
 * own list to one shared walk, which interpolates linearly between neighbouring keys, so the keys
 * must rise. The spin functions look up the magnitude of the stat, and the toss angle is a plain
 * proportion without a table. Nothing here keeps state.
 */
#include "match_rules/StatsConversionHelper.h"

#include <cstdlib>
#include <stdexcept>

#include "model/match/Constants.h"
#include "model/match/MatchTuning.h"
#include "model/match/Rooms.h"

namespace Shared::Messages::StatsConversionHelper {
namespace {

/// Finds the point of a table where the walk over its keys stops, read through `key` and `value`.
float Interpolate(float stat, size_t count, const auto& key, const auto& value)
{
    // An empty table answers 0, and leaving here keeps `count - 1` below from wrapping around.
    if (count == 0)
        return 0.0f;
    size_t next = 0;
    // A stat equal to a key passes it, so `next` ends at the first key above the stat. Equal
    // neighbouring keys are passed together, so the division below never meets a span of zero.
    while (next < count && stat >= key(next))
        ++next;
    if (next == count)
        return value(count - 1);
    if (next == 0)
        throw std::out_of_range("A stat below the first key of its table");
    // With keys 0 and 10, values 1 and 3 and a stat of 4, this gives 1 + 4 / 10 * 2 = 1.8.
    return value(next - 1) + (stat - key(next - 1)) / (key(next) - key(next - 1)) * (value(next) - value(next - 1));
}

float GetValueForStat(int32_t stat, const List<Configs::FloatPair>& pairs)
{
    return Interpolate(
        static_cast<float>(stat), pairs.size(), [&](size_t i) { return pairs[i].Key; },
        [&](size_t i) { return pairs[i].Value; });
}

} // namespace

float SpeedStatToSpeed(int32_t speedStat, const StatConversionConfig& config)
{
    return GetValueForStat(speedStat, config.Speed);
}
float MassStatToBallMass(int32_t massStat, const StatConversionConfig& config)
{
    return GetValueForStat(massStat, config.Mass);
}
float SpinStatToRPM(int32_t spinStat, const StatConversionConfig& config)
{
    return GetValueForStat(std::abs(spinStat), config.SpinToRPM);
}
float SpinStatToTilt(int32_t spinStat, const StatConversionConfig& config)
{
    return GetValueForStat(std::abs(spinStat), config.SpinToTilt);
}
float SpinStatToRotation(int32_t spinStat, const StatConversionConfig& config)
{
    // The sign is 1, 0 or -1, so a stat of 0 gives no rotation, whatever value the table holds
    // there.
    const int sign = (spinStat > 0) - (spinStat < 0);
    return GetValueForStat(std::abs(spinStat), config.SpinToRotation) * static_cast<float>(sign);
}
float TrajectoryStatToDrawPercent(int32_t trajectoryStat, const StatConversionConfig& config)
{
    return GetValueForStat(trajectoryStat, config.Trajectory);
}
float AccuracyStatToAimAngleMultiplier(int32_t accuracyStat, const StatConversionConfig& config)
{
    return GetValueForStat(accuracyStat, config.Accuracy);
}
float CriticalStatToCriticalChance(int32_t criticalStat, const StatConversionConfig& config)
{
    return GetValueForStat(criticalStat, config.Critical);
}
float ConcentrationStatToFocusChance(int32_t concentrationStat, const StatConversionConfig& config)
{
    return GetValueForStat(concentrationStat, config.Focus);
}
float StaminaStatToLuckChance(int32_t staminaStat, const StatConversionConfig& config)
{
    return GetValueForStat(staminaStat, config.Luck);
}
float LoftStatToPinMultiplier(int32_t loftStat, const StatConversionConfig& config)
{
    return GetValueForStat(loftStat, config.LoftToPinMultiplier);
}

float PowerStatToBallMassForRoom(int32_t powerStat, const CurveData& curveData)
{
    // A curve from outside may have lost values. That is an error, and never a read past its end.
    const auto value = [&](size_t i) { return curveData.Values.Items().at(i); };
    return Interpolate(
        static_cast<float>(powerStat), curveData.Keys.size(), [&](size_t i) { return curveData.Keys[i]; }, value);
}

float TossStatToTossAngle(int32_t tossStat)
{
    // A stat of 50 gives half the maximum angle. Nothing is clamped, so 150 gives one and a half
    // times it.
    return static_cast<float>(tossStat) / 100.0f * Constants::BALL_TOSS_MAX_ANGLE;
}

} // namespace Shared::Messages::StatsConversionHelper
