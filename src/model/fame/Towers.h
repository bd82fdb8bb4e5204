#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"
#include "model/match/PinLayouts.h"

namespace Shared::Messages::Configs {

struct CurveData;

/// How a lost frame of a tower can be played again: for `PVESettingsConfig::SaveProgressCost`, or for an advertisement.
enum class RestartType : int32_t { Gold, Ad };

struct PVEFrame {
    int32_t Order = 1; ///< the floor
    List<std::shared_ptr<PinTypeLayout>> PinLayout = EMPTY;
    int32_t ThrowCount = 0; ///< throws allowed; below 1 any number
    int32_t FrameTime = 0; ///< seconds from the first throw on; below 1 any time
    Configs::RestartType RestartType{};

    MEMBERS(MEMBER(Order), MEMBER(PinLayout), MEMBER(ThrowCount), MEMBER(FrameTime), MEMBER(RestartType))
};

/// A tower: a match of one player against pins and clock.
struct PVELevel {
    Text PVELevelId;
    int32_t RoomId = 0; ///< whose lane it is played on
    Text ChestId; ///< won with the last frame
    int32_t WinSilver = 0;
    int32_t WinRewardPoins = 0;
    int32_t AdLoseSilver = 0; ///< after a defeat, for an advertisement
    int32_t AdLoseRewardPoints = 0;
    float AccuracyMultiplier = 0.0f; ///< this and the next two in place of those of the room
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

    /// Null when there is none.
    std::shared_ptr<PVELevel> GetPveLevel(const Text& pveLevelId) const;
    /// No place of a frame may hold two pins. Fails when a place is no number.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(PVELevels), MEMBERS_OF(BaseConfig))
};

struct PVESettingsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PVESettingsConfig";
    uint64_t SaveProgressCost = 0; ///< gold for playing on after a lost frame
    uint64_t PveGold = 0; ///< given once a day

    MEMBERS(MEMBER(SaveProgressCost), MEMBER(PveGold), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs
