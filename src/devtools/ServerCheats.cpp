/*
 * Turns console commands into requests to the server and feeds the answers into the player's data.
 * AddServerCheats lists the commands, and the table wraps each one in a closure that builds a
 * fresh request, fills it from the argument if there is one, registers a handler for the answer
 * and sends it. The Fill functions convert arguments that need more than a cast, and keep the
 * request from being sent by returning false. The closures refer to the network layer and the
 * player data, so both must outlive the commands.
 */
#include "devtools/ServerCheats.h"

#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "core/data/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Split.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"
#include "foundation/ConsoleCommands.h"
#include "model/cheats/CheatMessages.h"
#include "model/events/WheelOfFortune.h"
#include "model/match/Constants.h"
#include "network/NetworkLayer.h"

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
using namespace Shared::Messages::WheelOfFortune::Requests;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Quests::QuestDurationType;
using Shared::Messages::Quests::QuestType;

namespace Client {
namespace {

/// Makes commands that send a request and take its answer.
class CheatTable final {
public:
    CheatTable(ConsoleCommands& commands, Network::NetworkLayer& network, PlayerData& playerData)
        : _commands(commands)
        , _network(network)
        , _playerData(playerData)
    {
    }

    // Response comes first in the template lists because it cannot be deduced from the arguments.
    // Callers must name it, and name Request too where no member, fill function or sample request
    // gives it away.
    template <class Response, class Request>
    void Add(const char* id, const char* description, Engine::Action<> onAnswered = {})
    {
        _commands.Add(id, description,
                      Engine::Action<>([send = Sender<Response>(onAnswered)] { send(std::make_shared<Request>()); }));
    }

    /// Adds a command whose argument becomes the member's value.
    template <class Response, class Request, class Member>
    void Add(const char* id, const char* description, Member Request::* member, Engine::Action<> onAnswered = {})
    {
        using Argument = std::conditional_t<std::is_same_v<Member, Text>, std::string, int>;
        // The argument is text for Text members and a whole number for the others, which the cast
        // then turns into the member's own type. With AddSilver the argument 500 ends up in the
        // request's AddSilver member.
        _commands.Add(id, description,
                      Engine::Action<Argument>([send = Sender<Response>(onAnswered), member](const Argument& argument) {
                          // Each run makes its own request, so a message that was already handed
                          // to the network layer is not changed by the next run.
                          const auto request = std::make_shared<Request>();
                          (*request).*member = static_cast<Member>(argument);
                          send(request);
                      }));
    }

    /// Adds a command that fills the request from its argument. Nothing is sent when the argument does not fit.
    template <class Response, class Request, class Argument>
    void Add(const char* id, const char* description, bool (*fill)(Request&, const Argument&))
    {
        // The fill function is a plain pointer, so it can carry no state; what varies between
        // commands has to be a template argument, as with FillQuests. Its second parameter also
        // decides which type of argument the command takes.
        _commands.Add(id, description,
                      Engine::Action<Argument>([send = Sender<Response>(), fill](const Argument& argument) {
                          const auto request = std::make_shared<Request>();
                          // A refused request is simply dropped. Messages about the reason are
                          // left to the fill function.
                          if (fill(*request, argument))
                              send(request);
                      }));
    }

    /// Adds a command that sends its request `count` times at once.
    template <class Response, class Request>
    void AddBurst(const char* id, const char* description, int count, const Request& request)
    {
        // The closure holds its own copy of the sample request, so the caller's may go away. Each
        // send gets a new copy, which keeps the messages independent of each other.
        _commands.Add(id, description, Engine::Action<>([send = Sender<Response>(), count, request] {
                          for (int i = 0; i < count; ++i)
                              send(std::make_shared<Request>(request));
                      }));
    }

private:
    /// Gives the function that sends a request. Its handler is one and the same at each run, so the network layer holds
    /// it once.
    template <class Response>
    Engine::Action<const Network::MessagePtr&> Sender(const Engine::Action<>& onAnswered = {}) const
    {
        // This is built once, when the command is added, and copied into the closure. Building it
        // inside the returned function would make a new handler at each run.
        const Engine::Action<const std::shared_ptr<Response>&> onAnswer =
            [&playerData = _playerData, onAnswered](const std::shared_ptr<Response>& answer) {
                // The player's data is updated first, so that onAnswered already sees the new
                // state.
                playerData.UpdateComponents(answer->ChangedComponents);
                onAnswered();
            };
        // The members are captured as references to what they refer to, and not through this,
        // because the table is gone when AddServerCheats returns while the commands live on.
        return [&network = _network, onAnswer](const Network::MessagePtr& request) {
            // The handler is registered before sending, so that it is in place when the answer
            // comes.
            network.RegisterHandler<Response>(onAnswer);
            network.Send(request);
        };
    }

    ConsoleCommands& _commands;
    Network::NetworkLayer& _network;
    PlayerData& _playerData;
};

/// Finds a type by its name in any letter case, or by its number.
std::optional<QuestType> ParseQuestType(const std::string& word)
{
    // Names are tried before numbers, and both sides are lowered, so "premium" and "PREMIUM" both
    // give QuestType::Premium.
    for (const QuestType type : {QuestType::Default, QuestType::Premium})
        if (Engine::ToLower(word) == Engine::ToLower(Engine::EnumName(type)))
            return type;
    // A number is taken as it is, without being compared with the types listed above.
    if (const std::optional<int> number = Engine::ParseInt(word))
        return static_cast<QuestType>(*number);
    Engine::Log::Error("{0} is no type of quests", word);
    return std::nullopt;
}

// The duration is a template argument so that the daily and the weekly command each get a function
// of the plain signature that the table accepts.
template <QuestDurationType DURATION>
bool FillQuests(CheatQuestsExpireRequest& request, const std::string& word)
{
    const std::optional<QuestType> type = ParseQuestType(word);
    request.QuestDurationType = DURATION;
    // The fallback only avoids reading an empty optional. In that case the function returns false
    // and the request is not sent.
    request.QuestType = type.value_or(QuestType::Default);
    return type.has_value();
}

bool FillTiers(CheatSpecialOffersTierRequest& request, const std::string& letters)
{
    // The order of this list is the order of the letters: "ABCD" sets RecencyTier to A,
    // FrequencyTier to B, MonetizeTier to C and PTier to D. Letters after the fourth are ignored.
    Text* const tiers[] = {&request.RecencyTier, &request.FrequencyTier, &request.MonetizeTier, &request.PTier};
    // The check has to come before the loop. With "AB" the third substr would give an empty tier
    // and the fourth would throw, as it starts beyond the end.
    if (letters.size() < std::size(tiers)) {
        Engine::Log::Error("{0} has too few letters for the tiers of offers", letters);
        return false;
    }
    for (size_t i = 0; i < std::size(tiers); ++i)
        *tiers[i] = letters.substr(i, 1);
    return true;
}

bool FillConsumable(CheatNextAdConsumableRequest& request, const int& number)
{
    // Only 2 chooses luck. Each other number, 0 included, falls back to focus, so this command
    // refuses no number.
    request.ConsumableType = number == 2 ? ConsumableType::FirstThrowLuck : ConsumableType::FirstThrowFocus;
    return true;
}

bool FillRoomOrder(CheatRoomGameOrderRequest& request, const std::string& roomAndOrder)
{
    // The parts are views into roomAndOrder and must not be kept beyond this call.
    const std::vector<std::string_view> parts = Engine::Split(roomAndOrder, ':');
    if (parts.size() != 2)
        return false;
    // Parts that are no numbers become 0 and -1, which lie just outside the ranges checked below.
    // So "3:7" gives room 3 and order 7, while "x:7" and "3:x" are refused by the same check as a
    // room that is too high.
    request.Room = Engine::ParseInt(parts[0]).value_or(0);
    request.GameOrder = Engine::ParseInt(parts[1]).value_or(-1);
    return request.Room >= 1 && request.Room <= Shared::Messages::Constants::LAST_ROOM && request.GameOrder >= 0;
}

// Only the pointer is captured, so the text must live as long as the command, which string
// literals do.
Engine::Action<> Logs(const char* text)
{
    // The text is passed as an argument and not as the format, so braces in it are printed as they
    // are.
    return [text] { Engine::Log::Plain("{0}", text); };
}

} // namespace

void AddServerCheats(ConsoleCommands& commands, Network::NetworkLayer& network, PlayerData& playerData)
{
    // The table is needed only while the commands are added. What they use later is held in their
    // closures.
    CheatTable table(commands, network, playerData);
    // These commands change what the player owns.
    table.Add<CheatRatingResponse>("AddRating", "Add player rating (can add positive and negative value)",
                                   &CheatRatingRequest::AddRating);
    table.Add<CheatSilverResponse>("AddSilver", "Add player silver", &CheatSilverRequest::AddSilver);
    table.Add<CheatGoldResponse>("AddGold", "Add player gold", &CheatGoldRequest::AddGold);
    table.Add<CheatFollowersResponse>("AddFollowers", "Add followers", &CheatFollowersRequest::AddFollowers);
    table.Add<CheatWinChestResponse>("AddChest", "Add player chest", &CheatWinChestRequest::RoomId);
    table.Add<CheatWinOnLooseConsumableResponse>("AddWinBoosters", "Add winboosters",
                                                 &CheatWinOnLooseConsumableRequest::Count);
    table.Add<CheatFullUpgradeResponse>("Cheat Full Upgrade", "cheat gear, ball or all full upgrade",
                                        &CheatFullUpgradeRequest::Type);
    table.Add<CheatRandomizeProfileResponse, CheatRandomizeProfileRequest>("RandomizeProfileStats",
                                                                           "Cheat new stats for player");
    // These commands change how far the player has come.
    table.Add<CheatRewardPointsResponse>("AddSeasonPassPoints", "Add reward points for season pass",
                                         &CheatRewardPointsRequest::AddRewardPoints);
    table.Add<CheatRewardLineSeasonResponse>("CheatSeasonPass", "Cheat Season Pass",
                                             &CheatRewardLineSeasonRequest::SeasonId,
                                             Logs("CheatRewardLineSeasonRequest sent"));
    table.Add<CheatQuestsExpireResponse>("UpdateDailyQuests", "Move to next daily quests",
                                         &FillQuests<QuestDurationType::Daily>);
    table.Add<CheatQuestsExpireResponse>("UpdateWeeklyQuests", "Move to next weekly quests",
                                         &FillQuests<QuestDurationType::WeeklyQuest>);
    table.Add<AddLeagueSoftCheatResponse>("AddLeagueSoftCheat", "Add soft to proceed throw leagues",
                                          &AddLeagueSoftCheatRequest::SoftCount);
    table.Add<RemoveSponsorCheatResponse, RemoveSponsorCheatRequest>("CheatRemoveSponsor", "remove last chosen sponsor",
                                                                     Logs("cheatRemoveSponsor response"));
    table.Add<CheatGlobalGameOrderResponse>("CheatGlobalGameOrder", "", &CheatGlobalGameOrderRequest::GameOrder);
    table.Add<CheatRoomGameOrderResponse>("CheatRoomGameOrder",
                                          "Enter order in format XX:YY,\nwhere:\n XX - room index from 1 to 12,\n YY - "
                                          "game order for this room",
                                          &FillRoomOrder);
    // These commands change what the menu offers.
    table.Add<CheatOfferResponse>("CheatOffer", "add offer by Id", &CheatOfferRequest::OfferId);
    table.Add<CheatSpecialOffersTierResponse>("OfferTier", "Change player offer", &FillTiers);
    table.Add<CheatRecommendationsTimerResponse, CheatRecommendationsTimerRequest>("UpdateOfferCards",
                                                                                   "Update offers cards");
    table.Add<SendFakeProfileViewResponse, SendFakeProfileViewRequest>("CheatFakeViews", "Cheat fake view for journal",
                                                                       Logs("Fake view sent"));
    // The wheel's items are asked for only once the cheat has been answered. Sent together with
    // the cheat, that request could be served before the timer was skipped.
    table.Add<CheatSkipFreeSpinTimerResponse, CheatSkipFreeSpinTimerRequest>(
        "CheatFreeSpin", "Cheat Free spin in wheel of fortune", [&network] {
            Engine::Log::Plain("CheatSkipFreeSpinTimerRequest sent");
            network.Send(std::make_shared<GetSpinnerItemsRequest>());
        });
    table.Add<CheatNextAdConsumableResponse>("CheatFirstThrowConsumable", "1: Focus\n2: Luck", &FillConsumable);
    table.Add<CheatRefreshCinemaResponse, CheatRefreshCinemaRequest>("CheatRefreshAdCinema", "Refresh ad cinema");
    table.Add<CheatResetLavaEventResponse, CheatResetLavaEventRequest>("CheatRefreshLavaEvent", "Refresh lava event");
    table.Add<CheatResetAdPlacementsResponse, CheatResetAdPlacementsRequest>("resetAds", "reset ad placements");
    table.Add<CheatCalendarNextDayResponse, CheatCalendarNextDayRequest>("adCalendarNextDay",
                                                                         "set next day in ad calendar");
    table.Add<CheatDonateDailyDaySkipResponse, CheatDonateDailyDaySkipRequest>("DonateDailyNextDay",
                                                                               "set next day in donate daily");

    // The burst asks for 100 followers thirty times, 3000 in all, with the same request type that
    // AddFollowers sends once.
    CheatFollowersRequest followers;
    followers.AddFollowers = 100;
    table.AddBurst<CheatFollowersResponse>("DDOS", "test mult req", 30, followers);
}

} // namespace Client
