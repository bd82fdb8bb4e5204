#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseMessage.h"
#include "model/entities/EntityType.h"
#include "model/quests/QuestTypes.h"

// With these requests developers change their own account, from the console.

namespace Shared::Messages {

struct WinChest;

namespace SpecialOffer {
struct UserSegmentValue;
}

struct CheatRequest : BaseMessage, ICheatRequest {
    CATEGORY(Meta)
};

struct CheatSilverRequest : CheatRequest {
    int64_t AddSilver = 0;

    MEMBERS(MEMBER(AddSilver), MEMBERS_OF(BaseMessage))
};
struct CheatSilverResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatGoldRequest : CheatRequest {
    uint64_t AddGold = 0;

    MEMBERS(MEMBER(AddGold), MEMBERS_OF(BaseMessage))
};
struct CheatGoldResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatRatingRequest : CheatRequest {
    int64_t AddRating = 0;

    MEMBERS(MEMBER(AddRating), MEMBERS_OF(BaseMessage))
};
struct CheatRatingResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatFamePointsRequest : CheatRequest {
    uint64_t AddFamePoints = 0;

    MEMBERS(MEMBER(AddFamePoints), MEMBERS_OF(BaseMessage))
};
struct CheatFamePointsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatFollowersRequest : CheatRequest {
    int64_t AddFollowers = 0;
    bool WithCurrent = false;

    MEMBERS(MEMBER(AddFollowers), MEMBER(WithCurrent), MEMBERS_OF(BaseMessage))
};
struct CheatFollowersResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Gives points of the season pass.
struct CheatRewardPointsRequest : CheatRequest {
    int32_t AddRewardPoints = 0;

    MEMBERS(MEMBER(AddRewardPoints), MEMBERS_OF(BaseMessage))
};
struct CheatRewardPointsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatAdsDisabledRequest : CheatRequest {
    bool AdsDisabled = false;

    MEMBERS(MEMBER(AdsDisabled), MEMBERS_OF(BaseMessage))
};
struct CheatAdsDisabledResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatFullUpgradeRequest : CheatRequest {
    Text Type; ///< One of "gear", "ball" and "all".

    MEMBERS(MEMBER(Type), MEMBERS_OF(BaseMessage))
};
struct CheatFullUpgradeResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Sets how many games the player has played.
struct CheatGlobalGameOrderRequest : CheatRequest {
    int32_t GameOrder = 0;

    MEMBERS(MEMBER(GameOrder), MEMBERS_OF(BaseMessage))
};
struct CheatGlobalGameOrderResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Sets how many games the player has played in one room.
struct CheatRoomGameOrderRequest : CheatRequest {
    int32_t Room = 0;
    int32_t GameOrder = 0;

    MEMBERS(MEMBER(Room), MEMBER(GameOrder), MEMBERS_OF(BaseMessage))
};
struct CheatRoomGameOrderResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatOfferRequest : CheatRequest {
    Text OfferId;

    MEMBERS(MEMBER(OfferId), MEMBERS_OF(BaseMessage))
};
struct CheatOfferResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatPaidSeasonPassRequest : CheatRequest { };
struct CheatPaidSeasonPassResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Ends the quests of a kind, so that new ones come.
struct CheatQuestsExpireRequest : CheatRequest {
    Quests::QuestDurationType QuestDurationType{};
    Quests::QuestType QuestType{};

    MEMBERS(MEMBER(QuestDurationType), MEMBER(QuestType), MEMBERS_OF(BaseMessage))
};
struct CheatQuestsExpireResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatRandomizeProfileRequest : CheatRequest { };
struct CheatRandomizeProfileResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatRecommendationsTimerRequest : CheatRequest { };
struct CheatRecommendationsTimerResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Puts the player into a segment, letter by letter.
struct CheatSpecialOffersTierRequest : CheatRequest {
    Text FrequencyTier;
    Text RecencyTier;
    Text MonetizeTier;
    Text PTier;

    MEMBERS(MEMBER(FrequencyTier), MEMBER(RecencyTier), MEMBER(MonetizeTier), MEMBER(PTier), MEMBERS_OF(BaseMessage))
};
struct CheatSpecialOffersTierResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<SpecialOffer::UserSegmentValue> UserSegment;

    MEMBERS(MEMBER(ChangedComponents), MEMBER(UserSegment), MEMBERS_OF(BaseMessage))
};

struct CheatWinOnLooseConsumableRequest : CheatRequest {
    int32_t Count = 0;

    MEMBERS(MEMBER(Count), MEMBERS_OF(BaseMessage))
};
struct CheatWinOnLooseConsumableResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Chooses what the next advertisement gives.
struct CheatNextAdConsumableRequest : CheatRequest {
    Configs::ConsumableType ConsumableType{};

    MEMBERS(MEMBER(ConsumableType), MEMBERS_OF(BaseMessage))
};
struct CheatNextAdConsumableResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct CheatWinChestRequest : CheatRequest {
    int32_t RoomId = 0;

    MEMBERS(MEMBER(RoomId), MEMBERS_OF(BaseMessage))
};
struct CheatWinChestResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Messages::WinChest> WinChest;

    CATEGORY(Meta)
    MEMBERS(MEMBER(WinChest), MEMBERS_OF(DeltaResponse))
};

namespace RewardLine {

struct CheatRewardLineSeasonRequest : CheatRequest {
    Text SeasonId;

    MEMBERS(MEMBER(SeasonId), MEMBERS_OF(BaseMessage))
};
struct CheatRewardLineSeasonResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace RewardLine

namespace Leagues {

struct AddLeagueSoftCheatRequest : CheatRequest {
    int32_t SoftCount = 0; ///< The silver earned in the league's season.

    MEMBERS(MEMBER(SoftCount), MEMBERS_OF(BaseMessage))
};
struct AddLeagueSoftCheatResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct SetLeagueCheatRequest : CheatRequest {
    Text LeagueId;

    MEMBERS(MEMBER(LeagueId), MEMBERS_OF(BaseMessage))
};
struct SetLeagueCheatResponse : BaseMessage {
    RESPONSE(SetLeagueCheatResponse)
};

} // namespace Leagues

namespace Fame {

/// Takes back the last choice of a sponsor.
struct RemoveSponsorCheatRequest : CheatRequest { };
struct RemoveSponsorCheatResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Fame

namespace Cinema::Cheats {

struct CheatRefreshCinemaRequest : CheatRequest { };
struct CheatRefreshCinemaResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Cinema::Cheats

namespace WheelOfFortune::Requests {

/// Gives the next free spin at once.
struct CheatSkipFreeSpinTimerRequest : CheatRequest { };
struct CheatSkipFreeSpinTimerResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace WheelOfFortune::Requests

namespace NewsFeed::Requests {

/// Makes up a visit to the player's profile.
struct SendFakeProfileViewRequest : BaseMessage {
    CATEGORY(Meta)
};
struct SendFakeProfileViewResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace NewsFeed::Requests

namespace SpecialOffer {

struct CheatAfterBuyOfferRequest : CheatRequest {
    int32_t PaymentAmount = 0;

    MEMBERS(MEMBER(PaymentAmount), MEMBERS_OF(BaseMessage))
};
struct CheatAfterBuyOfferResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    CATEGORY(Meta)
};

/// Sets when the player joined, in Unix seconds.
struct CheatDateOfJoinRequest : CheatRequest {
    int32_t Timestamp = 0;

    MEMBERS(MEMBERS_OF(BaseMessage), MEMBER(Timestamp))
};
struct CheatDateOfJoinResponse : BaseMessage {
    RESPONSE(CheatDateOfJoinResponse)
    int32_t Timestamp = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBERS_OF(BaseMessage), MEMBER(Timestamp))
};

/// Sets when the player last had an offer: with 0 the next one comes at once.
struct CheatLastOfferTimerRequest : CheatRequest {
    int32_t Timestamp = 0;

    MEMBERS(MEMBER(Timestamp), MEMBERS_OF(BaseMessage))
};
struct CheatLastOfferTimerResponse : BaseMessage {
    RESPONSE(CheatLastOfferTimerResponse)
    CATEGORY(Meta)
};

} // namespace SpecialOffer
} // namespace Shared::Messages

namespace Orvel::Vesk::Serializer::Prototypes::Messages {

using Shared::Messages::CheatRequest;

/// Asks for a failure, to see how the client takes it. It has no response of its own.
struct CheatFailResponseRequest : CheatRequest { };

namespace Calendar {

/// Opens the next day.
struct CheatCalendarNextDayRequest : CheatRequest { };
struct CheatCalendarNextDayResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Calendar

namespace LavaEvent {

struct CheatResetLavaEventRequest : CheatRequest { };
struct CheatResetLavaEventResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace LavaEvent

namespace DonateDaily {

/// Makes the next day's gold due.
struct CheatDonateDailyDaySkipRequest : CheatRequest { };
struct CheatDonateDailyDaySkipResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace DonateDaily

namespace AdPlacements {

struct CheatResetAdPlacementsRequest : CheatRequest { };
struct CheatResetAdPlacementsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace AdPlacements
} // namespace Orvel::Vesk::Serializer::Prototypes::Messages
