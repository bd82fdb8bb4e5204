/*
 * Lists the requests and responses of the cheats with their codes, and holds neither configs nor
 * plain records. The codes belong to the same series as the messages of the other tables, which
 * fill many of the gaps: 66 to 73 are in ChestMessageTypes, 90 to 95 in EventTypes and 111 to 114
 * in LeagueTypes. A number missing here is therefore not free for a new cheat until the other
 * tables have been searched for it.
 */
#include "model/cheats/CheatMessages.h"
#include "model/chests/WinChests.h"
#include "model/shop/PlayerSegments.h"
#include "wire/families/Families.h"

using namespace Orvel::Vesk::Serializer::Prototypes::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::AdPlacements;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::Calendar;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent;
using namespace Shared::Messages;
using namespace Shared::Messages::Cinema::Cheats;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Leagues;
using namespace Shared::Messages::NewsFeed::Requests;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::WheelOfFortune::Requests;

// The using directives above open many namespaces at once. If two of them come to declare a class
// of the same name, a row that uses the bare name no longer compiles and must name the namespace.
Wire::Rows Wire::CheatTypes()
{
    // Rows stand by rising code, and a response has the number after its request, as with 25 and
    // 26. CheatFailResponseRequest is the exception: it has 208 and no response here, and 209
    // starts the next pair. A code must stay with its class, because stored files and the other
    // side of a connection know the class by it. If 27 and 28 changed places, a silver request
    // written before the change would be taken for a response.
    static constexpr Row ROWS[] = {
        Message<CheatRatingRequest>(25),
        Message<CheatRatingResponse>(26),
        Message<CheatSilverRequest>(27),
        Message<CheatSilverResponse>(28),
        Message<CheatGoldRequest>(60),
        Message<CheatGoldResponse>(61),
        Message<CheatFamePointsRequest>(62),
        Message<CheatFamePointsResponse>(63),
        Message<CheatFollowersRequest>(64),
        Message<CheatFollowersResponse>(65),
        Message<CheatWinChestRequest>(74),
        Message<CheatWinChestResponse>(75),
        Message<CheatRewardPointsRequest>(84),
        Message<CheatRewardPointsResponse>(85),
        Message<CheatPaidSeasonPassRequest>(86),
        Message<CheatPaidSeasonPassResponse>(87),
        Message<CheatSpecialOffersTierRequest>(88),
        Message<CheatSpecialOffersTierResponse>(89),
        Message<CheatRecommendationsTimerRequest>(97),
        Message<CheatRecommendationsTimerResponse>(98),
        Message<CheatQuestsExpireRequest>(101),
        Message<CheatQuestsExpireResponse>(102),
        Message<CheatDateOfJoinRequest>(103),
        Message<CheatDateOfJoinResponse>(104),
        Message<CheatLastOfferTimerRequest>(105),
        Message<CheatLastOfferTimerResponse>(106),
        Message<CheatAfterBuyOfferRequest>(109),
        Message<CheatAfterBuyOfferResponse>(110),
        Message<SetLeagueCheatRequest>(115),
        Message<SetLeagueCheatResponse>(116),
        Message<AddLeagueSoftCheatRequest>(121),
        Message<AddLeagueSoftCheatResponse>(122),
        Message<SendFakeProfileViewRequest>(134),
        Message<SendFakeProfileViewResponse>(135),
        Message<CheatRandomizeProfileRequest>(138),
        Message<CheatRandomizeProfileResponse>(139),
        Message<CheatRewardLineSeasonRequest>(146),
        Message<CheatRewardLineSeasonResponse>(147),
        Message<RemoveSponsorCheatRequest>(154),
        Message<RemoveSponsorCheatResponse>(155),
        Message<CheatSkipFreeSpinTimerRequest>(162),
        Message<CheatSkipFreeSpinTimerResponse>(163),
        Message<CheatGlobalGameOrderRequest>(166),
        Message<CheatGlobalGameOrderResponse>(167),
        Message<CheatRoomGameOrderRequest>(168),
        Message<CheatRoomGameOrderResponse>(169),
        Message<CheatAdsDisabledRequest>(170),
        Message<CheatAdsDisabledResponse>(171),
        Message<CheatNextAdConsumableRequest>(172),
        Message<CheatNextAdConsumableResponse>(173),
        Message<CheatRefreshCinemaRequest>(180),
        Message<CheatRefreshCinemaResponse>(181),
        Message<CheatWinOnLooseConsumableRequest>(188),
        Message<CheatWinOnLooseConsumableResponse>(189),
        Message<CheatResetLavaEventRequest>(190),
        Message<CheatResetLavaEventResponse>(191),
        Message<CheatFailResponseRequest>(208),
        Message<CheatResetAdPlacementsRequest>(209),
        Message<CheatResetAdPlacementsResponse>(210),
        Message<CheatCalendarNextDayRequest>(212),
        Message<CheatCalendarNextDayResponse>(213),
        Message<CheatDonateDailyDaySkipRequest>(216),
        Message<CheatDonateDailyDaySkipResponse>(217),
        Message<CheatOfferRequest>(218),
        Message<CheatOfferResponse>(219),
        Message<CheatFullUpgradeRequest>(220),
        Message<CheatFullUpgradeResponse>(221),
    };
    // The array is static and so still exists after the return, whatever the rows refer to in it.
    return ROWS;
}
