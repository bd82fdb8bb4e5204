#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"
#include "model/match/PinLayouts.h"

namespace Shared::Messages::Configs {

struct CurveData;

/// How a lost frame of a tower can be played again: for the gold of `PVESettingsConfig::SaveProgressCost`, or for an
/// advertisement.
enum class RestartType : int32_t { Gold, Ad };

struct PVEFrame {
    int32_t Order = 1; ///< The floor of the tower.
    List<std::shared_ptr<PinTypeLayout>> PinLayout = EMPTY;
    int32_t ThrowCount = 0; ///< The throws allowed. Any number below 1 sets no limit.
    int32_t FrameTime = 0; ///< The seconds from the first throw on. Any number below 1 sets no limit.
    Configs::RestartType RestartType{};

    MEMBERS(MEMBER(Order), MEMBER(PinLayout), MEMBER(ThrowCount), MEMBER(FrameTime), MEMBER(RestartType))
};

/// A tower: a match of one player against pins and clock.
struct PVELevel {
    Text PVELevelId;
    int32_t RoomId = 0; ///< The tower is played on this room's lane.
    Text ChestId; ///< The chest that the last frame wins.
    int32_t WinSilver = 0;
    int32_t WinRewardPoins = 0;
    int32_t AdLoseSilver = 0; ///< The silver that an advertisement gives after a defeat.
    int32_t AdLoseRewardPoints = 0;
    float AccuracyMultiplier = 0.0f; ///< This value and the next two take the place of the room's own.
    float PinWeightMultiplier = 0.0f;
    std::shared_ptr<CurveData> PowerToBallMass;
    List<std::shared_ptr<PVEFrame>> Frames = EMPTY;

    MEMBERS(MEMBER(PVELevelId), MEMBER(RoomId), MEMBER(ChestId), MEMBER(WinSilver), MEMBER(WinRewardPoins),
            MEMBER(AdLoseSilver), MEMBER(AdLoseRewardPoints), MEMBER(AccuracyMultiplier), MEMBER(PinWeightMultiplier),
            MEMBER(PowerToBallMass), MEMBER(Frames))
};

struct PVELevelConfig : BaseConfig, IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "PVELevelConfig";
    List<std::shared_ptr<PVELevel>> PVELevels = EMPTY;

    /// The answer is null for an unknown tower.
    std::shared_ptr<PVELevel> GetPveLevel(const Text& pveLevelId) const;
    /// Checks that no place of a frame holds two pins. Fails when a place is no number.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(PVELevels), MEMBERS_OF(BaseConfig))
};

struct PVESettingsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PVESettingsConfig";
    uint64_t SaveProgressCost = 0; ///< The gold for playing on after a lost frame.
    uint64_t PveGold = 0; ///< The gold that towers give once a day.

    MEMBERS(MEMBER(SaveProgressCost), MEMBER(PveGold), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs
