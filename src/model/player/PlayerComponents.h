#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "model/BaseMessage.h"
#include "model/Members.h"
#include "model/entities/Entities.h"
#include "model/entities/Presets.h"
#include "model/match/ShortPlayerData.h"

namespace Shared::Messages {

enum class PlayerLogicState : uint8_t;
struct AdRewardLineItem;
struct ExtraWinChest;
struct OneTimeAdOffer;
struct WinChest;

namespace Cinema {
struct CinemaAd;
}
namespace Fame {
struct DailyGoldInfo;
struct FameLevelProgress;
} // namespace Fame
namespace Leagues {
struct LeagueInfo;
}
namespace Placements {
struct Placement;
}
namespace Quests {
struct QuestBase;
}
namespace RewardLine {
enum class SeasonPassInAppType : int32_t;
struct SeasonVersion;
} // namespace RewardLine
namespace SpecialOffer {
struct SpecialOfferGroupEntity;
}
namespace WheelOfFortune {
struct SpinTicket;
}
} // namespace Shared::Messages

namespace Orvel::Vesk::Serializer::Prototypes::Messages {
namespace Calendar {
struct CalendarReward;
}
namespace LavaEvent {
enum class LavaEventState : int32_t;
struct LavaEventStage;
} // namespace LavaEvent
namespace RewardableEvents {
struct RewardableEvent;
}
} // namespace Orvel::Vesk::Serializer::Prototypes::Messages

// The parts of the player's model. The server sends a part whole, and it replaces the one before; nothing here changes
// itself. Times are Unix seconds.

namespace Shared::Messages::Models {

namespace Prototypes = Orvel::Vesk::Serializer::Prototypes::Messages;

enum class ProfileMode : int32_t { Normal, Debug };
enum class Status : int32_t { Paying, NonPaying };

struct PlayerSharedInfo : IPlayerSharedComponent {
    Text Nick;
    int32_t Rating = 0;
    int64_t EquipRate = 0;
    bool AdsDisabled = false;
    Models::ProfileMode ProfileMode{};

    MEMBERS(MEMBER(Nick), MEMBER(Rating), MEMBER(EquipRate), MEMBER(AdsDisabled), MEMBER(ProfileMode))
};

/// The place where the player is: in the menus or in a match.
struct PlayerSharedState : IPlayerSharedComponent {
    PlayerLogicState LogicState{};

    MEMBERS(MEMBER(LogicState))
};

struct PlayerSharedWallet : IPlayerSharedComponent {
    uint64_t Gold = 0;
    uint64_t Silver = 0;

    MEMBERS(MEMBER(Gold), MEMBER(Silver))
};

struct PlayerSharedRooms : IPlayerSharedComponent {
    List<int32_t> UnlockedRooms = EMPTY;
    List<int32_t> NewRooms = EMPTY; ///< The rooms that the player has not yet looked at.
    int32_t LastUnlockedRoomId = 0;

    MEMBERS(MEMBER(UnlockedRooms), MEMBER(NewRooms), MEMBER(LastUnlockedRoomId))
};

struct PlayerSharedInventory : IPlayerSharedComponent, Entities::IArsenalValidator {
    List<std::shared_ptr<Entities::ArsenalPreset>> Presets = EMPTY;
    std::shared_ptr<Entities::RackspotPreset> Rackspot = std::make_shared<Entities::RackspotPreset>();
    List<std::shared_ptr<Entities::BaseEntity>> Arsenal = EMPTY; ///< All items that the player owns.
    int32_t ActivePreset = 0; ///< The place of the worn preset, counted from 0.
    uint64_t EquipRate = 0;
    float Charisma = 0.0f;

    std::shared_ptr<Entities::BaseEntity> GetArsenalItem(std::string_view id) const override;
    /// Gives the owned items of this type. An item that is not of class T is null in the list.
    template <class T>
    List<std::shared_ptr<T>> GetEntitiesByType(Entities::EntityType type) const
    {
        List<std::shared_ptr<T>> entities = EMPTY;
        for (const auto& entity : Arsenal)
            if (entity && entity->Type == type)
                entities.push_back(std::dynamic_pointer_cast<T>(entity));
        return entities;
    }

    MEMBERS(MEMBER(ActivePreset), MEMBER(EquipRate), MEMBER(Charisma), MEMBER(Presets), MEMBER(Rackspot),
            MEMBER(Arsenal))
};

/// The statistics that the profile shows. "10" in a name stands for the last ten matches.
struct PlayerSharedStat : IPlayerSharedComponent {
    std::shared_ptr<ShortPlayerData::ShortPlayerDataStat> ShortStat;
    float WinRate10 = 0.0f;
    float AvgScore10 = 0.0f;
    float AvgFamePoints10 = 0.0f;
    uint64_t TotalFamePoint = 0;
    uint64_t TotalFamePoint10 = 0;
    uint64_t TotalGoldEarned = 0;
    uint64_t TotalSplits = 0;
    uint64_t WinStreak = 0;
    Models::Status Status{};
    int32_t DateOfJoin = 0;
    Text PlayerSource;
    int32_t ChestOrder = 0; ///< The number of the player's next chest, for analytics.
    int32_t NickChangesCount = 0;
    uint64_t PaymentsCount = 0;

    MEMBERS(MEMBER(ShortStat), MEMBER(WinRate10), MEMBER(AvgScore10), MEMBER(AvgFamePoints10), MEMBER(TotalFamePoint),
            MEMBER(TotalFamePoint10), MEMBER(TotalGoldEarned), MEMBER(TotalSplits), MEMBER(WinStreak), MEMBER(Status),
            MEMBER(DateOfJoin), MEMBER(PlayerSource), MEMBER(ChestOrder), MEMBER(NickChangesCount),
            MEMBER(PaymentsCount))
};

struct PlayerSharedFeed : IPlayerSharedComponent {
    int64_t ProfileViews = 0; ///< How often others have looked at the profile.

    MEMBERS(MEMBER(ProfileViews))
};

struct PlayerSharedABTests : IPlayerSharedComponent {
    Queue<Text> TestsHistory; ///< The tests that the player took part in, oldest first.
    Text CurrentTest;

    MEMBERS(MEMBER(TestsHistory), MEMBER(CurrentTest))
};

struct PlayerSharedQuests : IPlayerSharedComponent {
    List<std::shared_ptr<Quests::QuestBase>> Quests = EMPTY;

    MEMBERS(MEMBER(Quests))
};

/// The season pass.
struct PlayerSharedRewardLine : IPlayerSharedComponent {
    std::shared_ptr<RewardLine::SeasonVersion> CurrentSeason;
    std::shared_ptr<RewardLine::SeasonVersion> PreviousSeason;

    MEMBERS(MEMBER(CurrentSeason), MEMBER(PreviousSeason))
};

struct PlayerSharedLeagues : IPlayerSharedComponent {
    std::shared_ptr<Leagues::LeagueInfo> CurrentLeagueInfo;
    std::shared_ptr<Leagues::LeagueInfo> PreviousLeagueInfo;

    MEMBERS(MEMBER(CurrentLeagueInfo), MEMBER(PreviousLeagueInfo))
};

struct PlayerSharedFameInfo : IPlayerSharedComponent {
    List<std::shared_ptr<Fame::FameLevelProgress>> Progress = EMPTY;
    std::shared_ptr<Fame::DailyGoldInfo> GoldInfo;

    PlayerSharedFameInfo();
    /// Gives the progress of the highest level, or null.
    std::shared_ptr<Fame::FameLevelProgress> GetCurrent() const;

    MEMBERS(MEMBER(Progress), MEMBER(GoldInfo))
};

struct PlayerSharedLavaEvent : IPlayerSharedComponent {
    int32_t EndTimestamp = 0;
    std::shared_ptr<Prototypes::LavaEvent::LavaEventStage> CurrentStage;
    std::shared_ptr<Prototypes::LavaEvent::LavaEventStage> PreviousStage;
    int32_t MaxGames = 0;
    int32_t TotalGoldReward = 0; ///< The gold that the winners share.
    std::optional<int32_t> PlayerReward;
    Prototypes::LavaEvent::LavaEventState State{};

    MEMBERS(MEMBER(EndTimestamp), MEMBER(CurrentStage), MEMBER(PreviousStage), MEMBER(MaxGames),
            MEMBER(TotalGoldReward), MEMBER(PlayerReward), MEMBER(State))
};

/// Rewards that wait for the player. Two events of the same content stay two.
struct PlayerSharedRewardableEvents : IPlayerSharedComponent {
    Set<std::shared_ptr<Prototypes::RewardableEvents::RewardableEvent>> Events = EMPTY;

    MEMBERS(MEMBER(Events))
};

struct PlayerSharedRewardsCalendar : IPlayerSharedComponent {
    List<std::shared_ptr<Prototypes::Calendar::CalendarReward>> Rewards = EMPTY;
    std::optional<int32_t> RefreshTimestamp;

    MEMBERS(MEMBER(Rewards), MEMBER(RefreshTimestamp))
};

struct PlayerSharedDonateDaily : IPlayerSharedComponent {
    std::optional<int32_t> EndTimestamp;
    std::optional<int32_t> NextRewardTimestamp;

    bool DonateDailyUnlocked(int32_t timestamp) const { return EndTimestamp && timestamp < *EndTimestamp; }
    bool DailyRewardAvailable(int32_t timestamp) const
    {
        return DonateDailyUnlocked(timestamp) && timestamp >= NextRewardTimestamp.value_or(timestamp);
    }

    MEMBERS(MEMBER(EndTimestamp), MEMBER(NextRewardTimestamp))
};

struct PlayerSharedWheelOfFortuneTickets : IPlayerSharedComponent {
    std::shared_ptr<WheelOfFortune::SpinTicket> FreeTicket;
    std::shared_ptr<WheelOfFortune::SpinTicket> PaidTicket;

    MEMBERS(MEMBER(FreeTicket), MEMBER(PaidTicket))
};

/// The letters by which the server groups players: recency, frequency and value of their purchases, and one more.
struct PlayerSegment {
    Text R;
    Text F;
    Text M;
    Text P;

    /// Gives the four letters in a row, such as "AAAA", with "-" for one that is absent.
    std::string Letters() const;

    MEMBERS(MEMBER(R), MEMBER(F), MEMBER(M), MEMBER(P), COMPUTED(Letters))
};

struct PlayerSharedSpecialOffers : IPlayerSharedComponent {
    List<std::shared_ptr<SpecialOffer::SpecialOfferGroupEntity>> Running = EMPTY;
    Text LastOfferId;
    int32_t PlayerTier = 0; ///< The tier of the prices that the player sees.
    Text TierLetters;
    std::shared_ptr<Models::PlayerSegment> PlayerSegment;
    RewardLine::SeasonPassInAppType RecommendedSeasonPassInAppType{};

    /// Gives the running offer of this id, or else the first one. The answer is null only when nothing runs.
    std::shared_ptr<SpecialOffer::SpecialOfferGroupEntity> GetRunningOffer(std::string_view id) const;

    MEMBERS(MEMBER(Running), MEMBER(LastOfferId), MEMBER(PlayerTier), MEMBER(TierLetters), MEMBER(PlayerSegment),
            MEMBER(RecommendedSeasonPassInAppType))
};

struct PlayerSharedOneTimeAdOffers : IPlayerSharedComponent {
    std::shared_ptr<OneTimeAdOffer> CurrentOffer; ///< The offer on show, or null.

    MEMBERS(MEMBER(CurrentOffer))
};

/// A card that the store recommends for a while.
struct RotationEntity {
    Text Id;
    Text EntityId;
    int32_t ExpireTimestamp = 0;
    int32_t StartCount = 0;
    int32_t Count = 0;
    uint64_t GoldCost = 0;

    MEMBERS(MEMBER(Id), MEMBER(EntityId), MEMBER(ExpireTimestamp), MEMBER(StartCount), MEMBER(Count), MEMBER(GoldCost))
};

struct PlayerSharedRecommendations : IPlayerSharedComponent {
    int32_t ExpireTimestamp = 0;
    List<std::shared_ptr<RotationEntity>> CurrentRotation = EMPTY;

    MEMBERS(MEMBER(ExpireTimestamp), MEMBER(CurrentRotation))
};

/// The rewards for having watched a number of advertisements.
struct PlayerSharedAdRewardLine : IPlayerSharedComponent {
    List<std::shared_ptr<AdRewardLineItem>> Items;
    int32_t ExpireTimestamp = 0;
    int32_t AdsViewed = 0;

    MEMBERS(MEMBER(Items), MEMBER(ExpireTimestamp), MEMBER(AdsViewed))
};

struct PlayerSharedPlacements : IPlayerSharedComponent {
    List<std::shared_ptr<Placements::Placement>> Placements;

    MEMBERS(MEMBER(Placements))
};

struct PlayerSharedCinema : IPlayerSharedComponent {
    int32_t ResetTimestamp = 0;
    int32_t Order = 0;
    List<std::shared_ptr<Cinema::CinemaAd>> Ads;

    MEMBERS(MEMBER(ResetTimestamp), MEMBER(Order), MEMBER(Ads))
};

struct PlayerSharedConsumables : IPlayerSharedComponent {
    std::optional<Configs::ConsumableType> NextAdConsumable; ///< The booster that the next advertisement gives.
    List<Entities::Consumable> Consumables;

    MEMBERS(MEMBER(NextAdConsumable), MEMBER(Consumables))
};

struct PlayerSharedWinChests : IPlayerSharedComponent {
    std::shared_ptr<Messages::ExtraWinChest> ExtraWinChest;
    List<std::shared_ptr<WinChest>> Chests;

    MEMBERS(MEMBER(ExtraWinChest), MEMBER(Chests))
};

} // namespace Shared::Messages::Models
