#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"

namespace Shared::Messages {

/// Everything that other players see of a player: beside the lane, in league tables and in the news.
struct ShortPlayerData {
    /// The balls that the player brought to the match.
    struct PlayerRackspotState {
        using DeclaredIn = ShortPlayerData;

        struct MatchBallState {
            using DeclaredIn = PlayerRackspotState;
            Text BallTemplateId;
            int32_t Level = 0;

            MEMBERS_BY_INDEX(MEMBER(BallTemplateId), MEMBER(Level))
        };

        List<std::shared_ptr<MatchBallState>> BallsState = EMPTY; ///< The balls in the rack's order of this moment.
        List<Text> InitialBallsState = EMPTY; ///< The balls' template ids as the match began.

        MEMBERS_BY_INDEX(MEMBER(BallsState), MEMBER(InitialBallsState))
    };

    /// The sums over all matches of the player.
    struct ShortPlayerDataStat {
        using DeclaredIn = ShortPlayerData;
        uint64_t TotalSilverEarned = 0;
        uint64_t TotalFollowers = 0;
        uint32_t TotalMatches = 0;
        uint32_t TotalWins = 0;
        float WinRate = 0.0f;
        uint32_t IdealMatches = 0;
        uint64_t TotalStrikes = 0;
        uint64_t TotalSpares = 0;
        uint32_t LongestWinStreak = 0;
        int64_t DownedPins = 0;
        uint16_t EarnedCommonItems = 0;
        uint16_t EarnedRareItems = 0;
        uint16_t EarnedEpicItems = 0;
        int64_t Followers = 0;
        uint16_t EarnedLegendaryItems = 0;

        MEMBERS_BY_INDEX(MEMBER(TotalSilverEarned), MEMBER(TotalFollowers), MEMBER(TotalMatches), MEMBER(TotalWins),
                         MEMBER(WinRate), MEMBER(IdealMatches), MEMBER(TotalStrikes), MEMBER(TotalSpares),
                         MEMBER(LongestWinStreak), MEMBER(DownedPins), MEMBER(EarnedCommonItems),
                         MEMBER(EarnedRareItems), MEMBER(EarnedEpicItems), MEMBER(Followers),
                         MEMBER(EarnedLegendaryItems))
    };

    /// The gear that the player wears, and what they own.
    struct PlayerInventoryState {
        using DeclaredIn = ShortPlayerData;

        struct InventoryEntryState {
            using DeclaredIn = PlayerInventoryState;
            Text TemplateId;
            int32_t Level = 0;

            MEMBERS_BY_INDEX(MEMBER(TemplateId), MEMBER(Level))
        };

        List<std::shared_ptr<InventoryEntryState>> InventoryState = EMPTY;

        MEMBERS_BY_INDEX(MEMBER(InventoryState))
    };

    Text PlayerId;
    Text Nick;
    int32_t Rating = 0;
    std::shared_ptr<PlayerRackspotState> Rackspot = std::make_shared<PlayerRackspotState>();
    Text Avatar;
    uint64_t EquipRate = 0;
    std::shared_ptr<ShortPlayerDataStat> Stat;
    std::shared_ptr<PlayerInventoryState> Inventory;
    double Charisma = 0.0;
    Text CurrentLeagueId;
    int64_t ProfileViews = 0;
    bool PaidRewardLineUnlocked = false; ///< The player has bought the season pass.

    MEMBERS_BY_INDEX(MEMBER(PlayerId), MEMBER(Nick), MEMBER(Rating), MEMBER(Rackspot), MEMBER(Avatar),
                     MEMBER(EquipRate), MEMBER(Stat), MEMBER(Inventory), MEMBER(Charisma), MEMBER(CurrentLeagueId),
                     MEMBER(ProfileViews), MEMBER(PaidRewardLineUnlocked))
};

/// The player's equipment in five numbers, as a match starts with them.
struct PlayerRpgCharacteristics {
    float Accuracy = 0.0f;
    float Speed = 0.0f;
    float Loft = 0.0f;
    float Stamina = 0.0f;
    float Concentration = 0.0f;

    MEMBERS(MEMBER(Accuracy), MEMBER(Speed), MEMBER(Loft), MEMBER(Stamina), MEMBER(Concentration))
};

} // namespace Shared::Messages
