#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "model/Members.h"

namespace Shared::Messages {

namespace Configs {

enum class PlacementAdType : int32_t { Rewarded, Interstitial };
enum class PlacementPlatform : int32_t { Ios, Android, Amazon };

} // namespace Configs

namespace Placements {

namespace Configs {

/// The places in the game where an advertisement can be offered or shown.
enum class PlacementId : int32_t {
    Undefined,
    SkipWinChestTimer,
    Practice,
    ShopSoft,
    ShopHard,
    ShopFreeChest,
    SoftPostgame,
    PveDoubleSoft,
    PveLooseCompensation,
    AdFreeSpin,
    AdMMChest,
    TutorialItem,
    ChestExtraCard,
    TutorialItem2,
    TutorialItem3,
    InterstitialPvpWin,
    InterstitialPvePostmatch,
    Consumable,
    WinRewardMultipyer,
    OneTimeOffer,
    Cinema,
    InterstitialPvpLose,
    PveRestart,
    Calendar,
    TutorialItemInter,
    TutorialItem2Inter,
    TutorialItem3Inter,
};

/// When a placement may be shown again.
enum class CooldownMode : int32_t {
    ZeroShows, ///< A fixed time after the last show was used up.
    Manual, ///< The placement does not become free by itself.
    Cycled, ///< Again and again after a fixed time, used or not.
    Daily, ///< The placement is free once a day from a fixed hour on.
};

struct PlacementTemplate {
    PlacementId Id{};
    Text RewardEntityId = "";
    uint32_t RewardCount = 1;
    int32_t MaxShows = 0;
    float CooldownInHours = 0.0f;
    Text CooldownTime; ///< The hour of a daily placement, in UTC: "10-30" is half past ten.
    int32_t MinLevel = 0;
    Text RequiredRFM = "";
    Configs::CooldownMode CooldownMode{};
    bool Dryable = false; ///< Players who watch less get fewer shows of this placement.
    Messages::Configs::PlacementAdType AdType{};

    /// Reads the cooldown time of a daily placement; fails when there is none.
    void ParseCooldownHour();
    /// Gives the hour and minute as last read, and midnight before the first reading.
    std::pair<int32_t, int32_t> GetCooldownTime() const { return {_hour, _minute}; }

    MEMBERS(MEMBER(Id), MEMBER(RewardEntityId), MEMBER(RewardCount), MEMBER(MaxShows), MEMBER(CooldownInHours),
            MEMBER(CooldownTime), MEMBER(MinLevel), MEMBER(RequiredRFM), MEMBER(CooldownMode), MEMBER(Dryable),
            MEMBER(AdType))

private:
    int32_t _hour = 0;
    int32_t _minute = 0;
};

} // namespace Configs

/// How often a player can still watch the advertisement of a placement. The server counts by the rules below; the
/// client reads the result. Times are Unix seconds.
struct Placement {
    Configs::PlacementId Id{};
    int32_t ShowsLeft = 0;
    int32_t NextCooldown = 0; ///< The time when the shows are counted anew; 0 when they never were counted.
    int32_t LastCooldownCalculationTimestamp = 0;
    bool AutoCooldown = false;

    static std::shared_ptr<Placement> Create(const Configs::PlacementTemplate& itemTemplate);

    bool CanShow() const { return ShowsLeft > 0; }

    /// Gives back the shows whose time has come. The first shows, and those of a cycled or daily placement, can exceed
    /// the most that the template allows when the player's ratio is above 1.
    void RecalculateShowsLeft(int32_t currentTime, const Configs::PlacementTemplate& placementConfig, float dryRatio);
    /// Counts one advertisement that was shown.
    void ConsumeShow(int32_t currentTime, const Configs::PlacementTemplate& placementConfig);

    void ResetShowsAndDry(const Configs::PlacementTemplate& placementTemplate, float dryRatio);
    void ClampShows(const Configs::PlacementTemplate& placementConfig);
    void ResetShows(int32_t newShows) { ShowsLeft = newShows; }

    MEMBERS(MEMBER(Id), MEMBER(ShowsLeft), MEMBER(NextCooldown), MEMBER(LastCooldownCalculationTimestamp),
            MEMBER(AutoCooldown), COMPUTED(CanShow))
};

} // namespace Placements
} // namespace Shared::Messages
