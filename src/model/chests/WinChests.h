#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "model/BaseConfig.h"
#include "model/Members.h"

namespace Shared::Messages {

enum class WinChestGrade : int32_t { Nooby, Common, Rare };
enum class WinChestState : int32_t { Locked, UnlockStarted };

/// A chest won in a match. It opens once its unlock, started by the player, has run; times are Unix seconds.
struct WinChest {
    Text Id;
    int32_t Order = 0;
    int32_t RoomId = 0;
    Text RewardTemplateId; ///< The template id of the chest to open.
    std::optional<DateTime> StartTime;
    std::optional<int32_t> StartTimestamp; ///< The moment when the unlock was started.
    int32_t UnlockTimeInSeconds = 0; ///< The time that was left when the unlock was started.
    int32_t ChestUnlockTimeInSeconds = 0; ///< The full time that the chest takes.
    int32_t OpenPrice = 0; ///< The gold for opening the chest before any time has run.
    WinChestGrade Grade{};
    WinChestState State{};

    std::optional<int32_t> OpenDate() const;
    bool Opened(int32_t currentTime) const;
    /// Gives the gold for opening the chest now: the longer the unlock has run, the less it costs.
    uint64_t GetUnlockPrice(int32_t currentTime) const;

    MEMBERS(MEMBER(Id), MEMBER(Order), MEMBER(RoomId), MEMBER(RewardTemplateId), MEMBER(StartTime),
            MEMBER(StartTimestamp), MEMBER(UnlockTimeInSeconds), MEMBER(ChestUnlockTimeInSeconds), MEMBER(OpenPrice),
            MEMBER(Grade), MEMBER(State))
};

/// One more win chest, which is promised for a later game.
struct ExtraWinChest {
    std::shared_ptr<Messages::WinChest> WinChest;
    uint64_t ForGameOrder = 0;

    MEMBERS(MEMBER(WinChest), MEMBER(ForGameOrder))
};

/// The free chest of the main menu.
struct MainMenuChest {
    Text RewardTemplateId;
    DateTime StartTime;
    int32_t UnlockTimeInSeconds = 0;

    DateTime OpenDate() const { return StartTime + TimeSpan(UnlockTimeInSeconds * TimeSpan::TICKS_PER_SECOND); }
    bool Opened(DateTime currentTime) const { return currentTime >= OpenDate(); }

    MEMBERS(MEMBER(RewardTemplateId), MEMBER(StartTime), MEMBER(UnlockTimeInSeconds))
};

namespace Configs {

struct WinChestTemplate {
    WinChestGrade Grade{};
    int32_t Weight = 0; ///< The weight of this grade in the draw.
    Text ChestGroupId = "";
    int32_t UnlockTimeInSeconds = 0;
    int32_t OpenPrice = 0; ///< The price in gold.

    MEMBERS(MEMBER(Grade), MEMBER(Weight), MEMBER(ChestGroupId), MEMBER(UnlockTimeInSeconds), MEMBER(OpenPrice))
};

struct WinChestsConfig : BaseConfig, IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "WinChestsConfig";
    static constexpr int32_t MaxRoomForNoobyChest = 1;

    int32_t ChestSlots = 4;
    int32_t MaxCommonChestsSequenceLength = 4;
    int32_t SkipTimeInMinutes = 30; ///< The time by which an advertisement shortens an unlock.
    int32_t UnskippableTimeInMinutes = 40; ///< No advertisement is offered when less time than this is left.
    int32_t UnlockToleranceInSeconds = 5;
    List<std::shared_ptr<WinChestTemplate>> ChestTemplates = EMPTY; ///< There is one template for each grade.

    /// Checks that every grade is there, and that all but the first can be drawn.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(ChestSlots), MEMBER(MaxCommonChestsSequenceLength), MEMBER(SkipTimeInMinutes),
            MEMBER(UnskippableTimeInMinutes), MEMBER(UnlockToleranceInSeconds), MEMBER(ChestTemplates),
            MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
