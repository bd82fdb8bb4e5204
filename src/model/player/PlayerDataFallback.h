#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "model/Members.h"

namespace Shared::Messages::Entities {

struct ProfailMinMaxPair {
    int32_t Min = 0;
    int32_t Max = 0;

    /// Draws a number from `Min` to `Max`, both included.
    int32_t GetRandValue() const;
    /// Fails when `Min` lies more than 1 above `Max`. The name goes into the error.
    bool Validate(std::string_view name) const;

    MEMBERS(MEMBER(Min), MEMBER(Max))
};

struct ProfailMinMaxPairFloat {
    float Min = 0.0f;
    float Max = 0.0f;

    float GetRandValue() const;
    bool Validate(std::string_view name) const;

    MEMBERS(MEMBER(Min), MEMBER(Max))
};

struct GearInfo {
    Text TemplateID;
    int32_t Level = 0;

    MEMBERS(MEMBER(TemplateID), MEMBER(Level))
};

struct BallInfo {
    Text TemplateID;
    int32_t Level = 0;

    MEMBERS(MEMBER(TemplateID), MEMBER(Level))
};

/// Ranges from which a profile without data is filled with believable values.
struct PlayerDataFallback {
    using Range = std::shared_ptr<ProfailMinMaxPair>;
    using Gear = List<std::shared_ptr<GearInfo>>;

    Range RatingRange; ///< This entry is for players with such a rating.
    Range LifetimeSilver;
    Range LifetimeFollowers;
    Range Followers;
    Range GamesPlayed;
    Range Winrate; ///< The share of won matches, in percent.
    Range PerfectGame;
    Range Strikes;
    Range Spares;
    Range LongestWinstreak;
    Range Pins;
    Range ER; ///< The equip rate.
    std::shared_ptr<ProfailMinMaxPairFloat> PlayerCharisma;
    Range Charisma; ///< No value is drawn from this range.
    Range CommonCollected;
    Range EpicCollected;
    Range RareCollected;
    Gear Glasses = EMPTY;
    Gear Shoes = EMPTY;
    Gear Medallions = EMPTY;
    Gear Gloves = EMPTY;
    Gear Workout = EMPTY;
    Gear Character = EMPTY;
    List<std::shared_ptr<BallInfo>> Balls = EMPTY;
    Range ProfieViews;
    bool IsPremiumAcive = false;

    /// Answers true, or fails at the first thing that is wrong.
    bool Validate() const;
    /// Draws any entry of the list. The answer is null when the list is empty.
    static std::shared_ptr<GearInfo> GetRandGear(const Gear& gears);
    /// Draws up to six balls, each of another template.
    static List<std::shared_ptr<BallInfo>> GetRandomBalls(const List<std::shared_ptr<BallInfo>>& balls);

    MEMBERS(MEMBER(RatingRange), MEMBER(LifetimeSilver), MEMBER(LifetimeFollowers), MEMBER(Followers),
            MEMBER(GamesPlayed), MEMBER(Winrate), MEMBER(PerfectGame), MEMBER(Strikes), MEMBER(Spares),
            MEMBER(LongestWinstreak), MEMBER(Pins), MEMBER(ER), MEMBER(PlayerCharisma), MEMBER(Charisma),
            MEMBER(CommonCollected), MEMBER(EpicCollected), MEMBER(RareCollected), MEMBER(Glasses), MEMBER(Shoes),
            MEMBER(Medallions), MEMBER(Gloves), MEMBER(Workout), MEMBER(Character), MEMBER(Balls), MEMBER(ProfieViews),
            MEMBER(IsPremiumAcive))
};

} // namespace Shared::Messages::Entities
