/*
 * Holds one flat record for all kinds of events between matches, and the numbers of those kinds. A
 * sender fills the members that it knows, and `AnalyticEventPayload::FromAnalyticEvent` writes the
 * whole list to JSON, with `PlayerId` as the partition key as well. Members left alone are written
 * too, so a reader has to tell from the event's type which of them mean something.
 */
#pragma once

#include <cstdint>

#include "model/player/PlayerComponents.h"
#include "model/season/SeasonPass.h"

namespace Orvel::Vesk::AnalyticEvents {

using Shared::Guid;

// The numbers have gaps: 12, 15, 17, 20 and 21 belong to no type. A type put in without a number
// of its own shifts those after it up to the next explicit one.
enum class MetaEventType : int32_t {
    MATCH_START,
    MATCH_COMPLETED,
    DISCONNECT,
    NEW_ROOM_UNLOCK,
    FAME_LEVEL_UP,
    USERNAME_CHANGE,
    REGISTER,
    LOGIN,
    CLAIM_SEASON_PASS_REWARD,
    ITEM_UPGRADE,
    CLAIM_QUEST_REWARD,
    CHEST_OPEN,
    // The explicit number skips 12, since `CHEST_OPEN` is 11; `ITEM_EQUIP` then follows as 14.
    SHOP_BUY = 13,
    ITEM_EQUIP,
    ITEM_ADDED = 16,
    WHEEL_OF_FORTUNE_BUY = 18,
    ER_IMPROVER_CALCULATED,
    // Counting goes on from here, so `ACHIEVEMENT_UNLOCKED` is 26.
    AD_WATCHED = 22,
    CONSUMABLE_ADDED,
    AB_TEST_START,
    AB_TEST_STOP,
    ACHIEVEMENT_UNLOCKED,
};

/// An event between the matches, for statistics. Each type fills the members that it knows.
struct MetaEvent {
    // The type is held as text, not as a `MetaEventType`, so the compiler does not check that the
    // two agree.
    Text EventType;
    Guid EventId;
    Text PlayerId;
    // A zero in the JSON can mean either a real zero or a number that nobody filled in.
    uint64_t Silver = 0;
    uint64_t Gold = 0;
    int32_t InstallTime = 0;
    int64_t Rating = 0;
    int32_t LastUnlockedRoom = 0;
    // The braces start it at the value zero; without them it would be undefined and would still be
    // written out.
    Shared::Messages::Models::Status Status{};
    int32_t FameLevel = 0;
    // JSON numbers are written as doubles, so a float shows its rounding: 0.1f comes out as
    // 0.10000000149011612. `Charisma` is a double and does not show this.
    float Winrate = 0.0f;
    uint64_t TotalGames = 0;
    float Speed = 0.0f;
    float Accuracy = 0.0f;
    float Loft = 0.0f;
    float Luck = 0.0f;
    float Concentration = 0.0f;
    uint64_t BallsUnlocked = 0;
    uint64_t GearUnlocked = 0;
    uint64_t MoneySpent = 0;
    uint64_t TotalPayments = 0;
    // `UserName` and `Username` below differ in one letter's case and are separate members, so
    // filling one leaves the other as it was.
    Text UserName;
    int32_t SeasonPassLevel = 0;
    Text SeasonPassId;
    Shared::Messages::RewardLine::RewardLineType SeasonPassType{};
    Text ItemId;
    int32_t ItemLevel = 0;
    int32_t NewItemLevel = 0;
    uint64_t HardPrice = 0;
    uint64_t SoftPrice = 0;
    Text PurchaseId;
    int32_t RoomId = 0;
    int32_t PlayerScore = 0;
    uint64_t ChestOrder = 0;
    Text ChestSource;
    Text ChestId;
    Text NewUsername;
    // Signed, unlike the balances `Silver` and `Gold`, so the two changes can also hold a loss.
    int32_t AddSoft = 0;
    int32_t AddHard = 0;
    Text BalanceChangeReason;
    Text Username;
    int32_t Timestamp = 0;
    Text FailReason;
    Text MatchId;
    uint64_t EquipRate = 0;
    double Charisma = 0.0;
    uint64_t PurchaseAmount = 0;
    Text Platform;
    Text OfferId;
    Text ERImproverItemType;
    Text ERImproverItemId;
    Text RfmLetters;
    int32_t RfmTier = 0;
    int64_t ProfileViews = 0;
    Text QuestId;
    Text QuestType;
    Text AbTestGroup;
    uint64_t CollectedCommonItems = 0;
    uint64_t CollectedRareItems = 0;
    uint64_t CollectedEpicItems = 0;
    uint64_t CollectedBalls = 0;
    uint64_t CollectedGear = 0;
    Text EquippedGearId;
    Text EquippedGearLvl;
    Text EquippedGearER;
    Text EquippedBallsId;
    Text EquippedBallsLvl;
    Text EquippedBallsER;
    int64_t RoomGameOrder = 0;
    Text SequenceId;
    Text Placement;
    Text AdType;
    Text Adset;
    Text Country;
    Text ConsumableType;
    Text SaleId;
    Text ConsumablesBalance;
    Text CurrentQuality;
    Text CurrentAbTest;
    Text CurrentAbGroup;
    Text AbTestsHistory;
    Text AbGroup;
    Text AbTestName;
    Text Store;
    Text ClientVersion;
    // Stands apart from the other `Collected` counters, and so does its place in the JSON.
    uint64_t CollectedLegendaryItems = 0;
    Text AchievementId;

    // The JSON holds what is listed here, in this order. A member that is declared above but not
    // added here compiles and is left out of the output.
    MEMBERS(MEMBER(EventType), MEMBER(EventId), MEMBER(PlayerId), MEMBER(Silver), MEMBER(Gold), MEMBER(InstallTime),
            MEMBER(Rating), MEMBER(LastUnlockedRoom), MEMBER(Status), MEMBER(FameLevel), MEMBER(Winrate),
            MEMBER(TotalGames), MEMBER(Speed), MEMBER(Accuracy), MEMBER(Loft), MEMBER(Luck), MEMBER(Concentration),
            MEMBER(BallsUnlocked), MEMBER(GearUnlocked), MEMBER(MoneySpent), MEMBER(TotalPayments), MEMBER(UserName),
            MEMBER(SeasonPassLevel), MEMBER(SeasonPassId), MEMBER(SeasonPassType), MEMBER(ItemId), MEMBER(ItemLevel),
            MEMBER(NewItemLevel), MEMBER(HardPrice), MEMBER(SoftPrice), MEMBER(PurchaseId), MEMBER(RoomId),
            MEMBER(PlayerScore), MEMBER(ChestOrder), MEMBER(ChestSource), MEMBER(ChestId), MEMBER(NewUsername),
            MEMBER(AddSoft), MEMBER(AddHard), MEMBER(BalanceChangeReason), MEMBER(Username), MEMBER(Timestamp),
            MEMBER(FailReason), MEMBER(MatchId), MEMBER(EquipRate), MEMBER(Charisma), MEMBER(PurchaseAmount),
            MEMBER(Platform), MEMBER(OfferId), MEMBER(ERImproverItemType), MEMBER(ERImproverItemId), MEMBER(RfmLetters),
            MEMBER(RfmTier), MEMBER(ProfileViews), MEMBER(QuestId), MEMBER(QuestType), MEMBER(AbTestGroup),
            MEMBER(CollectedCommonItems), MEMBER(CollectedRareItems), MEMBER(CollectedEpicItems),
            MEMBER(CollectedBalls), MEMBER(CollectedGear), MEMBER(EquippedGearId), MEMBER(EquippedGearLvl),
            MEMBER(EquippedGearER), MEMBER(EquippedBallsId), MEMBER(EquippedBallsLvl), MEMBER(EquippedBallsER),
            MEMBER(RoomGameOrder), MEMBER(SequenceId), MEMBER(Placement), MEMBER(AdType), MEMBER(Adset),
            MEMBER(Country), MEMBER(ConsumableType), MEMBER(SaleId), MEMBER(ConsumablesBalance), MEMBER(CurrentQuality),
            MEMBER(CurrentAbTest), MEMBER(CurrentAbGroup), MEMBER(AbTestsHistory), MEMBER(AbGroup), MEMBER(AbTestName),
            MEMBER(Store), MEMBER(ClientVersion), MEMBER(CollectedLegendaryItems), MEMBER(AchievementId))
};

} // namespace Orvel::Vesk::AnalyticEvents
