#include <algorithm>
#include <iostream>

#include "foundation/Logger.h"
#include "foundation/utilities/Base64.h"
#include "local_server/Events.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"
#include "local_server/Rivals.h"
#include "local_server/Schema.h"
#include "match_rules/Audience.h"
#include "match_rules/MatchModule.h"
#include "match_rules/PlayerMatch.h"
#include "model/match/MatchMessages.h"
#include "wire/Records.h"
#include "wire/Serializer.h"

// These functions lead matches against players who do not exist. Phone and server judge them by the same rules.

namespace LocalServer {
namespace {

using Orvel::Match::MatchModule;
using namespace Shared::Messages;

constexpr int PERFECT_SCORE = 90;

const struct final : ILogger {
    void Log(std::string_view) const override { }
    void LogError(std::string_view message) const override { std::cerr << message << std::endl; }
    void LogWarning(std::string_view message) const override { std::cerr << message << std::endl; }
    void LogException(const std::exception& exception) const override { std::cerr << exception.what() << std::endl; }
} LOGGER;

const ISerializer& Codec()
{
    static const auto codec = Orvel::Vesk::Serializer::Serializer::Create();
    return *codec;
}

template <class T>
std::shared_ptr<T> ToModel(const Json& readable)
{
    const std::string bytes = Pack(ToWire(Wire::TypeOf(typeid(T)), readable));
    return Codec().Decompress<T>({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

template <class T>
Json FromModel(const T& record)
{
    const Shared::Bytes bytes = Codec().Compress(record);
    const std::string_view packed(reinterpret_cast<const char*>(bytes.Items().data()), bytes.size());
    return FromWire(Wire::TypeOf(typeid(T)), Unpack(packed));
}

constexpr const char* KEPT_MATCH = "Match";
/// The result of a match that is over, with the match if it was played out.
constexpr const char* UNSEEN_RESULT = "UnseenResult";

template <class T>
std::string ToText(const T& record)
{
    const Shared::Bytes bytes = Codec().Compress(record);
    return ToBase64({reinterpret_cast<const char*>(bytes.Items().data()), bytes.size()});
}

template <class T>
std::shared_ptr<T> FromText(const Json& text)
{
    const std::string bytes = FromBase64(text.get_ref<const std::string&>());
    return Codec().Decompress<T>({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

/// Notes down where the match stands, so that it outlives the server.
void Keep(Player& player)
{
    Json kept{{"Turn", ToText(*player.Match->GetSyncMessage({}, player.Id()))}, {"Players", Json::array()}};
    for (const auto& each : player.Match->Players())
        kept["Players"].push_back(ToText(*each));
    player.Notes()[KEPT_MATCH] = std::move(kept);
}

/// Gives the player's five stats, summed over the gear that is worn.
Json Characteristics(const Call& call)
{
    const Json& inventory = call.Player.See("PlayerSharedInventory");
    Json stats{{"Accuracy", 0}, {"Speed", 0}, {"Loft", 0}, {"Stamina", 0}, {"Concentration", 0}};
    for (const Json& id : inventory["Presets"].at(inventory["ActivePreset"].get<size_t>())["Entities"])
        for (const auto& [name, sum] : stats.items())
            Add(sum, LevelOf(call, Find(inventory["Arsenal"], "TemplateId", id)).value(name, 0));
    return stats;
}

/// Draws one of the room's sequences of pin layouts.
std::pair<Shared::Text, Shared::List<std::shared_ptr<MatchPinLayout>>> DrawLayouts(Call& call, const Json& room)
{
    const Json& sequences = room["Sequences"];
    const Json& sequence = sequences[static_cast<size_t>(call.Draw(0, static_cast<int>(sequences.size()) - 1))];
    Json places = sequence["Layouts"];
    std::ranges::stable_sort(places.get_ref<Json::array_t&>(),
                             [](const Json& a, const Json& b) { return a["Order"] < b["Order"]; });
    Shared::List<std::shared_ptr<MatchPinLayout>> layouts = Shared::EMPTY;
    for (const Json& place : places) {
        const Json& layout = Find(call.Data.Config("PinLayoutConfig")["Layouts"], "Id", place["Value"]);
        layouts.push_back(ToModel<MatchPinLayout>({{"Id", layout["Id"]}, {"Layout", layout["Pattern"]}}));
    }
    return {sequence["Id"].get<std::string>(), layouts};
}

bool Uses(const Json& boosters, const char* type) { return std::ranges::find(boosters, Json(type)) != boosters.end(); }

/// Gives the boosters that take effect: one of each kind that the player holds. Of the two for the first throw only the
/// focus does, and the luck stays for another match.
Json Boosters(const Call& call)
{
    Json boosters = Json::array();
    if (call.Player.Has("PlayerSharedConsumables"))
        for (const Json& consumable : call.Player.See("PlayerSharedConsumables")["Consumables"])
            if (consumable["Count"] > 0)
                boosters.push_back(consumable["Type"]);
    if (Uses(boosters, "FirstThrowFocus"))
        std::erase(boosters.get_ref<Json::array_t&>(), Json("FirstThrowLuck"));
    return boosters;
}

const MatchMetaData& RivalOf(const MatchModule& match, const std::string& playerId)
{
    const auto& players = match.Players();
    return *players[players[0] == match.GetPlayerMatchData(playerId) ? 1 : 0]->MetaData;
}

/// Gives what a phone hears of the match that it begins, or goes on with.
Json Describe(const MatchModule& match, const std::string& playerId)
{
    const MatchMetaData& me = *match.GetPlayerMatchData(playerId)->MetaData;
    return {{"RoomUid", match.MatchId().ToString()},
            {"RoomTypeId", me.RoomId},
            {"ReplayUrls", Json::array()},
            {"OpponentPlayerData", FromModel(*RivalOf(match, playerId).PlayerData)},
            {"RpgCharacteristics", FromModel(*me.PlayerRpgCharacteristics)}};
}

Json StartMatch(Call& call)
{
    call.KnowsMatch = true;
    // Another window of the game is in a match. It is paid, and asking for the next one is no way out of it.
    if (call.Player.Match)
        return Describe(*call.Player.Match, call.Player.Id());
    const Json& room = Find(call.Data.Config("RoomsConfig")["RoomsGame"], "RoomId", call.Request["RoomID"]);
    const Json& unlocked = call.Player.See("PlayerSharedRooms")["UnlockedRooms"];
    if (std::ranges::find(unlocked, room["RoomId"]) == unlocked.end())
        throw Refusal(ErrorType::MatchException, "This room is locked");
    Pay(call, "Silver", room["BuyInSilver"]);

    const Json me = ProfileOf(call);
    // Whoever has fallen below the room's rating meets people nearer to his own, and so may rise again.
    const int mine = me["Rating"];
    const int rating = std::max(mine, (2 * mine + room["EnterRating"].get<int>()) / 3);
    const uint32_t number = TakeRival(call, call.Player.Notes()["Rivals"], call.Random());
    const Json rival = MakeRival(call, number, rating + call.Draw(0, 30));
    const Json characteristics = Characteristics(call);
    const auto [sequence, layouts] = DrawLayouts(call, room);
    Shared::List<std::shared_ptr<PlayerMatchData>> players = Shared::EMPTY;
    for (const Json* profile : {&me, &rival})
        players.push_back(PlayerMatch::Create(room["RoomId"], {}, ToModel<ShortPlayerData>(*profile),
                                              ToModel<PlayerRpgCharacteristics>(characteristics), layouts, sequence));
    players[1]->BotData = true;
    call.PlayRival(players[1], LOGGER, call.Random);
    call.Player.Match = MatchModule::Create(players, {LOGGER}, static_cast<int32_t>(call.Random() >> 1));
    call.Player.Change("PlayerSharedState")["LogicState"] = "InPvpMatch";
    call.Player.Notes()["Boosters"] = Boosters(call);
    Keep(call.Player);
    return Describe(*call.Player.Match, call.Player.Id());
}

MatchModule& Running(Call& call)
{
    if (!call.Player.Match)
        throw Refusal(ErrorType::MatchException, "Player is not in match");
    return *call.Player.Match;
}

Json Synchronize(Call& call)
{
    call.KnowsMatch = true;
    MatchSyncRequest request;
    request.ShouldAddOpponentReplays = call.Request["ShouldAddOpponentReplays"].get<bool>();
    Json answer = FromModel(*Running(call).GetSyncMessage(request, call.Player.Id()));
    answer["Consumables"] = call.Player.Notes()["Boosters"];
    return answer;
}

/// Gives the number of people who watch the player in a room.
int AudienceOf(const Call& call, const Json& room)
{
    const int seats = room["Audience"];
    return seats + Client::CharismaBonus(seats, call.Player.See("PlayerSharedInventory")["Charisma"]);
}

const Json& RoomOf(const Call& call, const MatchMetaData& player)
{
    return Find(call.Data.Config("RoomsConfig")["RoomsGame"], "RoomId", player.RoomId);
}

Json AddTurn(Call& call)
{
    MatchModule& match = Running(call);
    const auto request = ToModel<AddPlayerTurnRequest>(call.Request);
    const PlayerFrameData next = match.GetNextTurnForPlayer(call.Player.Id());
    if (request->Data && (!call.KnowsMatch || !next.IsShownBy(*request->Data)))
        request->Data = nullptr; // The throw is of the match before, or counts already.
    if (request->Data) {
        const Json& room = RoomOf(call, *match.GetPlayerMatchData(call.Player.Id())->MetaData);
        request->Data->FamePoints = std::clamp(request->Data->FamePoints, 0, AudienceOf(call, room));
    }
    Json answer = FromModel(*match.AddPlayerTurn(request.get(), call.Player.Id()));
    Keep(call.Player);
    answer["Consumables"] = call.Player.Notes()["Boosters"];
    return answer;
}

Json GetReplays(Call& call)
{
    OpponentReplayRequest request;
    request.RequestingPlayerId = call.Player.Id();
    request.ReplayFrame = call.Request["ReplayFrame"];
    return FromModel(*Running(call).GetOpponentsReplays(request));
}

/// Counts what happened in the player's throws.
struct Tally {
    std::map<std::string, int> Results;
    int Throws = 0;
    int Pins = 0;
    int Perfect = 0;

    explicit Tally(PlayerMatchData& player)
    {
        // The bonus throws of the last frame are its own. The bonus throws of the others belong to the frames after
        // them.
        const auto frames = PlayerMatch(player).Sheet().GetFrameInfo();
        for (const FrameInfo& frame : frames)
            for (const ThrowInfo& each : frame.ThrowInfos())
                if (each.Type == ThrowInfo::ThrowScoreType::CurrentFrame
                    || (each.Type != ThrowInfo::ThrowScoreType::None && &frame == &frames.back()))
                    ++Results[std::string(Engine::EnumName(each.Result))];
        for (const auto& each : player.MetaData->MatchData->Throws)
            if (each->GetScore() >= 0) {
                ++Throws;
                Pins += each->GetScore();
                Perfect += each->IsPerfect;
            }
    }
    int Of(const char* result) const
    {
        const auto found = Results.find(result);
        return found == Results.end() ? 0 : found->second;
    }
};

void UnlockRooms(Call& call)
{
    const Json& rating = call.Player.See("PlayerSharedInfo")["Rating"];
    for (const Json& room : call.Data.Config("RoomsConfig")["RoomsGame"]) {
        const Json& id = room["RoomId"];
        if (room["EnterRating"] > rating || id <= call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"])
            continue;
        Json& rooms = call.Player.Change("PlayerSharedRooms");
        rooms["UnlockedRooms"].push_back(id);
        rooms["NewRooms"].push_back(id);
        rooms["LastUnlockedRoomId"] = id;
    }
}

void CountMatch(Call& call, const Tally& tally, int score, int room, bool isWon)
{
    Json& stat = call.Player.Change("PlayerSharedStat");
    Json& lifetime = stat["ShortStat"];
    Add(lifetime["TotalMatches"], 1);
    Add(lifetime["TotalWins"], isWon);
    Add(lifetime["IdealMatches"], score == PERFECT_SCORE);
    Add(lifetime["TotalStrikes"], tally.Of("Strike"));
    Add(lifetime["TotalSpares"], tally.Of("Spare") + tally.Of("SpareAfterSplit"));
    Add(lifetime["DownedPins"], tally.Pins);
    lifetime["WinRate"] = lifetime["TotalWins"].get<double>() / lifetime["TotalMatches"].get<double>();
    Add(stat["TotalSplits"], tally.Of("Split"));
    stat["WinStreak"] = isWon ? stat.value("WinStreak", 0) + 1 : 0;
    lifetime["LongestWinStreak"] = std::max(lifetime.value("LongestWinStreak", 0), stat["WinStreak"].get<int>());
    stat["WinRate10"] = lifetime["WinRate"];

    const std::string inRoom = "Room_" + std::to_string(room);
    Count(call, "Strikes", tally.Of("Strike"));
    Count(call, "Spares", tally.Of("Spare") + tally.Of("SpareAfterSplit"));
    Count(call, "Splits", tally.Of("Split"));
    Count(call, "Shots", tally.Throws);
    Count(call, "Pins", tally.Pins);
    Count(call, "PerfectShots", tally.Perfect);
    Count(call, "Games", 1);
    Count(call, ("Games" + inRoom).c_str(), 1);
    Count(call, "GamesWon", isWon);
    Count(call, ("GamesWon" + inRoom).c_str(), isWon);
}

/// Gives the chest of a victory. New players win those of the newbie pool first.
Json WinChestOf(Call& call, int room)
{
    Json& won = call.Player.Notes()["WonMatches"];
    Add(won, 1);
    const Json& rare = Find(call.Data.Config("WinChestsConfig")["ChestTemplates"], "Grade", "Rare");
    const bool isNewbie = room == 1 && won <= call.Data.Config("NoobyChestPoolConfig")["NoobyChestStages"].size();
    const char* grade = isNewbie ? "Nooby" : call.Draw(1, 100) <= rare["Weight"] ? "Rare" : "Common";
    const Json chest = AddWinChest(call, grade, room);
    return chest.is_null() ? OfferWinChest(call, grade, room) : chest;
}

/// The end of a match, and what it brings.
struct Outcome {
    std::string State; ///< The state is "Win", "Draw" or "Loose".
    std::string OriginalState; ///< The state before a booster turned it.
    int64_t Silver = 0; ///< The silver, in which that of the followers is included.
    int64_t FromFollowers = 0;
    int Rating = 0;
    int RewardPoints = 0;
    int Followers = 0;
    Json Boosters; ///< The boosters that are used up.

    bool IsWon() const { return State == "Win"; }
};

Outcome Judge(const Call& call, const Json& room, Json boosters, const MatchMetaData& me, int rivalScore, bool isLeft)
{
    // Takes a booster for the result where it changes something. Else it stays for another match.
    const auto take = [&boosters](const char* type, bool isOfUse) {
        if (!isOfUse)
            std::erase(boosters.get_ref<Json::array_t&>(), Json(type));
        return Uses(boosters, type);
    };
    Outcome outcome;
    outcome.OriginalState = isLeft || me.Score < rivalScore ? "Loose" : me.Score == rivalScore ? "Draw" : "Win";
    const bool isTurned = take("WinOnLoose", !isLeft && outcome.OriginalState == "Loose");
    outcome.State = isTurned ? "Win" : outcome.OriginalState;
    const int atStake =
        std::min(room["LooseRating"].get<int>(), call.Player.See("PlayerSharedInfo")["Rating"].get<int>());
    const bool isDoubled = take("RatingMultiplyer", outcome.IsWon());
    const bool isSaved = take("RatingSaver", outcome.State == "Loose" && atStake > 0);
    outcome.Boosters = std::move(boosters);

    const int64_t buyIn = room["BuyInSilver"];
    outcome.Followers = std::min(me.FamePoints, AudienceOf(call, room));
    if (outcome.IsWon()) {
        outcome.FromFollowers = buyIn * outcome.Followers / room["Audience"].get<int>();
        outcome.Silver = room["WinSilver"].get<int64_t>() + outcome.FromFollowers;
        outcome.Rating = room["WinRating"].get<int>() * (isDoubled ? 2 : 1);
        outcome.RewardPoints = room["WinRewardPoins"];
    } else if (outcome.State == "Draw") {
        outcome.Silver = buyIn;
        outcome.RewardPoints = room["DrawRewardPoints"];
    } else {
        outcome.Rating = isSaved ? 0 : -atStake;
        outcome.RewardPoints = room["LooseRewardPoints"];
    }
    return outcome;
}

/// Counts the silver in the league, and gives the player's new place. The answer is null for players who are in no
/// league.
Json EarnInLeague(Call& call, int64_t silver)
{
    if (!call.Player.Has("PlayerSharedLeagues"))
        return {};
    AddLeagueSilver(call, 0); // The other players have earned silver meanwhile.
    const Json before = call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"];
    AddLeagueSilver(call, silver);
    const Json& after = call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"];
    return {{"LastChartPosition", before["Place"]},
            {"CurrentChartPosition", after["Place"]},
            {"TotalEarned", after["SoftCount"]}};
}

/// Gives the player what the match brings, and answers with the changes in the league.
Json Reward(Call& call, const Outcome& outcome)
{
    Earn(call, "Silver", outcome.Silver);
    Add(call.Player.Change("PlayerSharedInfo")["Rating"], outcome.Rating);
    AddRewardPoints(call, outcome.RewardPoints);
    AddFollowers(call, outcome.Followers);
    Json leagueChanges = EarnInLeague(call, outcome.Silver);
    UnlockRooms(call);
    if (outcome.State != "Draw") // A player who doesn't lose doesn't fall.
        PlayLavaEvent(call, outcome.IsWon());
    return leagueChanges;
}

void LeaveForMenu(Player& player)
{
    player.Change("PlayerSharedState")["LogicState"] = "InMetaGame";
    player.Notes().erase("Boosters");
    player.Match = nullptr;
    player.Notes().erase(KEPT_MATCH);
}

Json UsedBalls(const MatchMetaData& player)
{
    Json balls = Json::array();
    for (const auto& each : player.MatchData->Throws)
        if (!each->SelectedBall.empty())
            balls.push_back(each->SelectedBall.Str());
    return balls;
}

/// Ends the match, rewards the player, and pushes the result. The result comes before other news, as the quests that
/// have moved may have come with a new day, and the phone hears of them here.
void Complete(Call& call, bool isLeft)
{
    const auto match = call.Player.Match;
    const auto myData = match->GetPlayerMatchData(call.Player.Id());
    const MatchMetaData& me = *myData->MetaData;
    const MatchMetaData& rival = RivalOf(*match, call.Player.Id());
    const Json& room = RoomOf(call, me);
    const Outcome outcome = Judge(call, room, call.Player.Notes()["Boosters"], me, rival.Score, isLeft);
    for (const Json& type : outcome.Boosters)
        Add(Find(call.Player.Change("PlayerSharedConsumables")["Consumables"], "Type", type)["Count"], -1);

    const Tally tally(*myData);
    CountMatch(call, tally, me.Score, me.RoomId, outcome.IsWon());
    const Json leagueChanges = Reward(call, outcome);
    const Json& returned = Find(call.Data.Config("BuyInReturnConfig")["BuyInReturnItems"], "RoomId", me.RoomId);
    PromiseForVideo(call, "WinRewardMultipyer", outcome.IsWon() ? Json{{"Silver", outcome.Silver}} : Json());
    PromiseForVideo(call, "SoftPostgame",
                    outcome.State == "Loose" ? Json{{"Silver", returned["ReturnValue"]}} : Json());
    const Json chest = outcome.IsWon() ? WinChestOf(call, me.RoomId) : Json();
    const Json played = isLeft ? Json() : call.Player.Notes()[KEPT_MATCH];
    LeaveForMenu(call.Player);
    call.Player.TakeChanges();

    call.Pushes.emplace(
        call.Pushes.begin(), "MatchCompleted",
        Json{{"MatchId", match->MatchId().ToString()},
             {"RoomUid", match->MatchId().ToString()},
             {"RoomTypeId", me.RoomId},
             {"State", outcome.State},
             {"OriginalState", outcome.OriginalState},
             {"Rewards",
              {{"AddSilver", outcome.Silver},
               {"FromFollowersSilver", outcome.FromFollowers},
               {"AddRating", outcome.Rating},
               {"AddRewardPoints", outcome.RewardPoints},
               {"AddFollowers", outcome.Followers}}},
             {"Player", call.Player.Model()},
             {"OpponentId", rival.PlayerData->PlayerId.Str()},
             {"Opponent", {{"Silver", outcome.IsWon() ? Json(0) : room["WinSilver"]}, {"Score", rival.Score}}},
             {"Score", me.Score},
             {"FamePoint", me.FamePoints},
             {"Strikes", tally.Of("Strike")},
             {"Spares", tally.Of("Spare") + tally.Of("SpareAfterSplit")},
             {"Splits", tally.Of("Split")},
             {"TotalThrows", tally.Throws},
             {"PerfectThrows", tally.Perfect},
             {"PinsDowned", tally.Pins},
             {"Frames", me.FramesCount},
             {"Followers", outcome.Followers},
             {"UsedBalls", UsedBalls(me)},
             {"MatchLeaved", isLeft},
             {"WinChest", chest.is_null() ? chest : chest["RewardTemplateId"]},
             {"WinChestInventoryId", chest.is_null() ? chest : chest["Id"]},
             {"LeagueChanges", leagueChanges},
             {"SequenceId", me.PinLayoutSequenceId.Str()},
             {"UsedConsumables", outcome.Boosters}});
    Json result = call.Pushes.front().second;
    result.erase("Player");
    call.Player.Notes()[UNSEEN_RESULT] = {{"Match", played}, {"Result", std::move(result)}};
}

/// Tells the result again, as a line may break between the answer and the result.
bool TellResultAgain(Call& call)
{
    const Json unseen = call.Player.Notes().value(UNSEEN_RESULT, Json());
    if (unseen.is_null())
        return false;
    LeaveForMenu(call.Player);
    call.Player.TakeChanges();
    Json result = unseen["Result"];
    result["Player"] = call.Player.Model();
    call.Pushes.emplace_back("MatchCompleted", std::move(result));
    return true;
}

Json CompleteMatch(Call& call)
{
    if (TellResultAgain(call))
        return {};
    if (!Running(call).IsMatchCompleted(call.Player.Id()))
        throw Refusal(ErrorType::MatchException, "The match is not over");
    Complete(call, /*isLeft=*/false);
    return {};
}

Json LeaveMatch(Call& call)
{
    if (TellResultAgain(call))
        return {};
    if (!call.KnowsMatch)
        throw Refusal(ErrorType::MatchException, "This match is over");
    Running(call).LeaveMatch();
    Complete(call, /*isLeft=*/true);
    return {};
}

} // namespace

void ForgetResult(Player& player)
{
    if (player.Notes().erase(UNSEEN_RESULT) && player.Match)
        LeaveForMenu(player); // A sign-in had led back to the match.
}

void ResumeMatch(Player& player)
{
    if (const Json unseen = player.Notes().value(UNSEEN_RESULT, Json());
        !unseen.is_null() && !unseen["Match"].is_null()) {
        player.Notes()[KEPT_MATCH] = unseen["Match"];
        player.Change("PlayerSharedState")["LogicState"] = "InPvpMatch";
    }
    const Json kept = player.Notes().value(KEPT_MATCH, Json());
    if (player.Match || kept.is_null())
        return;
    try {
        Shared::List<std::shared_ptr<PlayerMatchData>> players = Shared::EMPTY;
        for (const Json& each : kept["Players"])
            players.push_back(FromText<PlayerMatchData>(each));
        const auto match = MatchModule::Create(players, {LOGGER});
        match->ApplySyncMessage(FromText<MatchSyncResponse>(kept["Turn"]).get(), player.Id());
        player.Match = match;
    } catch (const std::exception& error) {
        std::cerr << "A match of " << player.Id() << " is lost: " << error.what() << std::endl;
        player.Notes().erase(KEPT_MATCH);
        ForgetResult(player);
    }
}

Answers MatchAnswers()
{
    return {
        {"StartMatchRequest", &StartMatch},
        {"PlayerStateRequest",
         [](Call& call) { return Json{{"LogicState", call.Player.See("PlayerSharedState")["LogicState"]}}; }},
        {"MatchSyncRequest", &Synchronize},
        {"AddPlayerTurnRequest", &AddTurn},
        {"OpponentReplayRequest", &GetReplays},
        {"MatchCompletedRequest", &CompleteMatch},
        {"LeaveMatchRequest", &LeaveMatch},
    };
}

} // namespace LocalServer
