/*
 * Lists the classes of the timed events and their rewards: the calendar, the spinner, the lava
 * event, rewardable events, the daily donation and the unlocking of rooms. Each group puts its
 * messages, its config and the records around them side by side, so codes jump from group to
 * group. The place of a row has no bearing on its code, but it does settle where the class comes
 * in Registry::Records.
 */
#include "model/entities/Entities.h"
#include "model/entities/Templates.h"
#include "model/events/Calendar.h"
#include "model/events/DonateDaily.h"
#include "model/events/LavaEvent.h"
#include "model/events/RewardableEvents.h"
#include "model/events/RoomUnlockEvents.h"
#include "model/events/WheelOfFortune.h"
#include "wire/families/Families.h"

using namespace Orvel::Vesk::Serializer::Prototypes::Messages::Adjust;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::Calendar;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::Config;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents;
using namespace Shared::Messages::WheelOfFortune;
using namespace Shared::Messages::WheelOfFortune::Config;
using namespace Shared::Messages::WheelOfFortune::Requests;
using Shared::Messages::BuyAdCalendarRewardRequest;
using Shared::Messages::BuyAdCalendarRewardResponse;

// Two of the namespaces opened above are themselves called Config, like the function that makes a
// config row. Wire:: in front of it shows that the function is meant.
Wire::Rows Wire::EventTypes()
{
    // A response mostly has the number after its request, but SpinSpinnerResponse has 92 and
    // SpinSpinnerRequest 93, so a code cannot be worked out from its partner. Config codes are a
    // series of their own: 75 is LavaEventConfig here and CheatWinChestResponse among the
    // messages.
    static constexpr Row ROWS[] = {
        Record<CalendarReward>(),
        Message<RefreshCalendarRequest>(204),
        Message<RefreshCalendarResponse>(205),
        Message<ClaimFreeCalendarRewardRequest>(206),
        Message<ClaimFreeCalendarRewardResponse>(207),
        Message<BuyAdCalendarRewardRequest>(224),
        Message<BuyAdCalendarRewardResponse>(225),
        Wire::Config<RewardsCalendarConfig>(81),
        Record<CalendarRewardTemplate>(),

        Record<SpinTicket>(),
        Message<BuySpinnerTicketRequest>(90),
        Message<BuySpinnerTicketResponse>(91),
        Message<SpinSpinnerResponse>(92),
        Message<SpinSpinnerRequest>(93),
        Message<GetSpinnerItemsRequest>(94),
        Message<GetSpinnerItemsResponse>(95),
        Wire::Config<WheelOfFortuneConfig>(40),
        Record<SpinnerTemplate>(),
        Record<SpinnerTemplate::RoomSpinnerDropTable>(),
        Record<SpinnerTemplate::SpinnerDropTable>(),

        Record<LavaEventStage>(),
        Message<StartLavaEventRequest>(184),
        Message<StartLavaEventResponse>(185),
        Wire::Config<LavaEventConfig>(75),
        Record<PlayerChurnByPattern>(),
        Record<PlayerChurn>(),

        Record<RewardableEvent>(),
        Message<GetEventRewardRequest>(194),
        Message<GetEventRewardResponse>(195),
        Message<OnRewardableEventRequest>(196),
        Message<OnRewardableEventResponse>(197),
        Wire::Config<RewardableEventsConfig>(78),
        Record<RewardableEventTemplate>(),

        Message<ClaimDonateDailyRewardRequest>(214),
        Message<ClaimDonateDailyRewardResponse>(215),
        Wire::Config<DonateDailyConfig>(83),
        Record<DonateDailyReward>(),

        Wire::Config<RoomUnlockEventsConfig>(73),
        Record<RoomUnlockEventsConfig::RoomToken>(),
    };
    return ROWS;
}
