#include <cstdio>

#include "bench/local_server/Bowlers.h"
#include "engine/base/Log.h"
#include "local_server/Items.h"
#include "local_server/Rivals.h"
#include "match_rules/Replays.h"
#include "tests/local_server/ServedPlayer.h"

// This program tells what play brings, for whoever weighs prizes against prices. Run it after any change of
// `local_server/data`, of the throw or of the rivals, from the root of the project. It takes some minutes; with the
// name of a hand, and a number of matches a day, it tells only their part of the last table.
//
// 1. What a match is worth in each tour to somebody who wins every second one.
// 2. What becomes of the gold of a player who turns the paid wheel.
// 3. What is left to do for somebody who has come to the last tour.
// 4. How new players fare in 90 days, by their hands and by how much they play. "won" counts from line to line. "pass"
//    is the number of days on which last season's pass had levels left, "match" the silver that a match brings with its
//    box, "tower" that of the best old tower, climbed again for as long, and "poor" the matches for which a player had
//    too little silver in his tour.

using namespace LocalServer;

namespace {

constexpr int STRIKES = 0, GUTTERS = 10;

struct Career : ServedPlayer {
    explicit Career(bool isNewcomer)
    {
        for (const auto make : {&ItemAnswers, &ProgressAnswers, &EventAnswers, &MatchAnswers})
            All.merge(make());
        Served.Now = MONDAY;
        Served.SeasonPass = true;
        Begin(Served, isNewcomer);
    }

    int64_t Has(const char* currency) const { return Owner.See("PlayerSharedWallet")[currency]; }
    int Rating() const { return Owner.See("PlayerSharedInfo")["Rating"]; }
    int Tour() const { return Owner.See("PlayerSharedRooms")["LastUnlockedRoomId"]; }
    const Json& Season() const { return Owner.See("PlayerSharedRewardLine")["CurrentSeason"]; }
    void Reach(const Json& room)
    {
        Owner.Change("PlayerSharedInfo")["Rating"] = room["EnterRating"];
        Json& rooms = Owner.Change("PlayerSharedRooms");
        rooms["UnlockedRooms"] = {room["RoomId"]};
        rooms["LastUnlockedRoomId"] = room["RoomId"];
    }
    bool Try(const char* name, Json request = Json::object())
    {
        try {
            Ask(All, name, std::move(request));
            return true;
        } catch (const Refusal&) {
            return false;
        }
    }

    /// Answers whether the match was won. `bowl` gives the throws of the player, whose side of the match it gets.
    template <class Bowl>
    bool Play(const Json& room, Bowl bowl)
    {
        ForgetResult(Owner); // The result of the match before has been told.
        Ask(All, "StartMatchRequest", {{"RoomID", room["RoomId"]}});
        Orvel::Match::MatchModule& match = *Owner.Match;
        const std::string me = Owner.Id();
        const ThrownSeries& mine = bowl(*match.GetPlayerMatchData(me)->MetaData);
        for (size_t made = 0; !match.IsMatchCompleted(me);) {
            const Shared::Messages::PlayerFrameData turn = match.GetNextTurnForPlayer(me);
            Shared::Messages::AddPlayerTurnRequest thrown;
            if (turn.PlayerID == me) {
                thrown = mine.Turn(match, me, made++);
            } else {
                const Shared::Messages::PlayerMatch rival(*match.GetPlayerMatchData(turn.PlayerID));
                thrown.Data =
                    Shared::Messages::Replays::GetStrippedData(*rival.GetReplayTurnData(turn.Frame, turn.Throw));
            }
            match.AddPlayerTurn(&thrown, me);
        }
        const int before = Wins();
        Ask(All, "MatchCompletedRequest");
        return Wins() > before;
    }
    /// Throws nothing but strikes, or nothing but into the gutter. A quarter of a full house follows the player.
    void Play(const Json& room, bool isWon)
    {
        const ThrownSeries series{
            {{isWon ? STRIKES : GUTTERS, room["Audience"].get<int>() / 4}, {isWon ? STRIKES : GUTTERS, 0}}};
        Play(room, [&](const auto&) -> const ThrownSeries& { return series; });
    }
    int Wins() const { return Owner.See("PlayerSharedStat")["ShortStat"].value("TotalWins", 0); }

    Answers All;
};

const Json& Rooms() { return GameData::Load("local_server/data")->Config("RoomsConfig")["RoomsGame"]; }

void PrintTours()
{
    std::puts("tour    stake  silver  rating  points   silver in its box");
    for (const Json& room : Rooms()) {
        Career career(/*isNewcomer=*/false);
        career.Reach(room);
        career.Owner.Change("PlayerSharedConsumables")["Consumables"].clear();
        career.Owner.Change("PlayerSharedWallet")["Silver"] = 1'000'000;
        const int64_t silver = career.Has("Silver");
        const int rating = career.Rating(), points = career.Season()["RewardPoints"];
        for (const bool isWon : {true, false})
            career.Play(room, isWon);
        const Json& box = career.Record(career.Owner.See("PlayerSharedWinChests")["Chests"][0]["RewardTemplateId"]);
        std::printf("%4d %8d %+7.0f %+7.1f %+7.1f   %d to %d\n", room["RoomId"].get<int>(),
                    room["BuyInSilver"].get<int>(), static_cast<double>(career.Has("Silver") - silver) / 2,
                    (career.Rating() - rating) / 2.0, (career.Season()["RewardPoints"].get<int>() - points) / 2.0,
                    box["MinSilver"].get<int>(), box["MaxSilver"].get<int>());
    }
}

void PrintWheel()
{
    constexpr int SPINS = 60, PLAYERS = 20, GOLD = 2000;
    std::printf("\ntour  gold left of %d after %d paid spins, and silver won\n", GOLD, SPINS);
    for (const Json& room : Rooms()) {
        int64_t gold = 0, silver = 0;
        for (int player = 0; player < PLAYERS; ++player) {
            Career career(/*isNewcomer=*/true);
            career.Random.seed(static_cast<unsigned>(player));
            career.Reach(room);
            career.Try("SpinSpinnerRequest"); // This is the free spin.
            career.Owner.Put({{"$type", "PlayerSharedWallet"}, {"Gold", GOLD}, {"Silver", 0}});
            for (int spin = 0; spin < SPINS; ++spin) {
                career.Try("BuySpinnerTicketRequest", {{"Type", "Paid"}});
                career.Try("SpinSpinnerRequest");
            }
            gold += career.Has("Gold");
            silver += career.Has("Silver");
        }
        std::printf("%4d %6lld %8lld\n", room["RoomId"].get<int>(), static_cast<long long>(gold / PLAYERS),
                    static_cast<long long>(silver / PLAYERS));
    }
}

void PrintEnd()
{
    Career career(/*isNewcomer=*/false);
    career.Reach(Rooms().back());
    int64_t silver = 0, cards = 0;
    for (const char* config :
         {"BallTemplateConfig", "GlovesTemplateConfig", "ShoesTemplateConfig", "CharacterTemplateConfig",
          "AccessoryTemplateConfig", "TrainingTemplateConfig", "GlassesTemplateConfig"})
        for (const Json& list : career.Data.Config(config))
            for (const Json& item : list)
                if (item.is_object())
                    for (const Json& level : item["LevelParams"]) {
                        silver += level.value("UpgradeSilver", int64_t{0});
                        cards += level.value("UpgradeCards", int64_t{0});
                    }
    std::printf("\nall upgrades: %lld cards and %lld silver, which are %lld prizes of the last tour\n",
                static_cast<long long>(cards), static_cast<long long>(silver),
                static_cast<long long>(silver / Rooms().back()["WinSilver"].get<int64_t>()));

    std::puts("league  place after one victory a week in the last tour, and how many rise");
    const int64_t before = career.Has("Silver");
    career.Play(Rooms().back(), true);
    const int64_t won = career.Has("Silver") - before + Rooms().back()["BuyInSilver"].get<int64_t>();
    Json info = career.Owner.See("PlayerSharedLeagues")["CurrentLeagueInfo"];
    career.Served.Now = info["VersionInfo"]["ExpireTimestamp"];
    for (const Json& league : career.Data.Config("LeaguesConfig")["LeagueDescriptions"]) {
        info["LeagueId"] = league["Id"];
        info["SoftCount"] = won;
        std::printf("%6d %6d %6d\n", league["Order"].get<int>(), PlaceInLeague(career.Served, info),
                    league["PromotionRange"].get<int>());
    }
}

// --- 90 days

constexpr Hand HANDS[] = {{"careless", 0.08f, 0.1f}, {"middling", 0.04f, 0.05f}, {"good", 0.02f, 0.025f}};

/// A new player who comes back each day, takes what there is to take, pays for upgrades and wears the best.
class Regular final : Career {
public:
    Regular(const Hand& hand, int matchesADay, Bowlers& bowlers)
        : Career(/*isNewcomer=*/true)
        , _hand(hand)
        , _matchesADay(matchesADay)
        , _bowlers(bowlers)
    {
        Served.PlayRival = [&bowlers](const auto& rival, const auto& logger, auto& random) {
            bowlers.PlayRival(rival, logger, random);
        };
        Try("GiveTutorialWinChestRequest");
    }

    void LiveADay()
    {
        constexpr int64_t HOUR = 3600, MATCH = 210;
        const int64_t morning = Served.Now / DAY * DAY + 9 * HOUR;
        const int visits = 1 + _matchesADay / 15;
        for (int visit = 0; visit < visits; ++visit) {
            Served.Now = morning + visit * 5 * HOUR;
            if (visit == 0)
                Renew(Served);
            for (const char* gift : {"ClaimFreeCalendarRewardRequest", "ClaimDonateDailyRewardRequest",
                                     "SpinSpinnerRequest", "GainDailyPVEGoldRequest", "PromoteLeagueRequest",
                                     "StartLavaEventRequest", "ClaimMainMenuChestRewardRequest"})
                Try(gift);
            ClimbNewTowers();
            for (int match = _matchesADay * visit / visits; match < _matchesADay * (visit + 1) / visits; ++match) {
                OpenBoxes();
                PlayOnce();
                Served.Now += MATCH;
            }
            Collect();
            Improve();
        }
        const Json& season = Season();
        if (_season != season["SeasonNumber"]) {
            _season = season["SeasonNumber"];
            _lastPass = std::exchange(_pass, 0);
        }
        _pass += season["Level"] < season["RewardLine"].back()["RewardLevel"];
        Served.Now = morning + DAY;
    }

    void Print(int day)
    {
        std::printf(
            "%-8s %7d %4d %5d %6d %9lld %6lld %4.0f%% %6d %6s %5d %8.0f %8d %8d %5d\n", _hand.Name, _matchesADay, day,
            Tour(), Rating(), static_cast<long long>(Has("Silver")), static_cast<long long>(Has("Gold")),
            100.0 * _since.Wins / std::max(_since.Matches, 1), Season()["Level"].get<int>(),
            Owner.See("PlayerSharedLeagues")["CurrentLeagueInfo"]["LeagueId"].get<std::string>().c_str() + 7, _lastPass,
            static_cast<double>(_since.Silver) / std::max(_since.Matches, 1), OldTower(), _since.Upgrades, _since.Poor);
        _since = {};
    }

private:
    static constexpr int STAKES = 5; ///< The player keeps silver for this many matches.

    int64_t Stake() const { return Find(Rooms(), "RoomId", Tour())["BuyInSilver"]; }

    void PlayOnce()
    {
        const Json* room = nullptr;
        for (const Json& each : Rooms())
            if (each["RoomId"] <= Tour() && each["BuyInSilver"] <= Has("Silver"))
                room = &each;
        if (!room || (*room)["RoomId"] < Tour())
            ++_since.Poor;
        if (!room)
            return;
        const int64_t before = Has("Silver");
        _since.Wins += Play(*room, [this](const auto& me) -> const auto& { return _bowlers.Throw(_hand, me); });
        ++_since.Matches;
        _since.Silver += Has("Silver") - before;
    }

    void OpenBoxes()
    {
        const char* component = "PlayerSharedWinChests";
        if (!Owner.Has(component))
            return;
        const int64_t before = Has("Silver");
        const Json* opening = FindOrNull(Owner.See(component)["Chests"], "State", "UnlockStarted");
        if (opening && Try("ClaimWinChestRewardRequest", {{"WinChestId", (*opening)["Id"]}}))
            opening = nullptr;
        if (const Json& chests = Owner.See(component)["Chests"]; !opening && !chests.empty())
            Try("StartWinChestUnlockRequest", {{"WinChestId", chests[0]["Id"]}});
        _since.Silver += Has("Silver") - before;
    }

    void Collect()
    {
        const Json quests = Owner.See("PlayerSharedQuests")["Quests"];
        for (const Json& quest : quests)
            if (quest["State"] == "Completed")
                Try("GetQuestRewardRequest", {{"QuestId", quest["Id"]}});
        const Json season = Season();
        for (const Json& item : season["RewardLine"])
            for (const auto& [line, slot] : {std::pair{"Free", "FreeRewardSlot"}, {"Paid", "PaidRewardSlot"}})
                if (item[slot]["Status"] == "NotReceived")
                    Try("GetSeasonPassRewardRequest",
                        {{"SeasonId", season["Id"]}, {"RewardLevel", item["RewardLevel"]}, {"RewardLineType", line}});
    }

    void Improve()
    {
        const Json shop = Find(Data.Config("ShopItemsConfig")["ChestShop"], "RoomTypeId", Tour())["Chests"].back();
        while (Has("Gold") >= shop["GoldCost"])
            Try("PurchaseItemRequest", {{"ShopItemId", shop["TemplateId"]}});
        const Json arsenal = Owner.See("PlayerSharedInventory")["Arsenal"];
        int upgrades = 0;
        for (const Json& item : arsenal) {
            const Json* next =
                FindOrNull(Record(item["TemplateId"])["LevelParams"], "Level", item["Level"].get<int>() + 1);
            if (next && item["CardsCount"] >= next->value("UpgradeCards", 0)
                && Has("Silver") >= STAKES * Stake() + next->value("UpgradeSilver", 0))
                upgrades += Try("UpgradeEntityRequest", {{"EntityId", item["TemplateId"]}});
        }
        _since.Upgrades += upgrades;
        WearTheBest();
    }

    void WearTheBest()
    {
        std::map<std::string, std::multimap<int, std::string, std::greater<>>> byType;
        const Json inventory = Owner.See("PlayerSharedInventory");
        for (const Json& item : inventory["Arsenal"])
            byType[item["Type"]].emplace(LevelOf(Served, item).value("EquipRate", 0), item["TemplateId"]);
        Json presets = inventory["Presets"], rack = inventory["Rackspot"];
        auto& gear = presets[0]["Entities"] = Json::array();
        for (const auto& [type, items] : byType)
            if (type != "Ball")
                gear.push_back(items.begin()->second);
        auto ball = byType["Ball"].begin();
        for (Json& place : rack["Entities"])
            place = (ball++)->second;
        Try("ArsenalPresetRequest", {{"Command", "Set"}, {"Presets", presets}, {"ActivePreset", 0}});
        Try("RackspotPresetRequest", {{"Command", "Set"}, {"Preset", rack}});
    }

    void ClimbNewTowers()
    {
        constexpr int TOWERS = 3, CLIMB = 30;
        int climbed = 0;
        const Json progress = Owner.See("PlayerSharedFameInfo")["Progress"];
        for (const Json& level : progress)
            for (const Json& step : level["FameStepProgresses"]) {
                const Json& road = Find(Data.Config("FameLevelConfig")["FameLevels"], "Id", level["FameLevel"]);
                for (const Json& tower : Find(road["FameSteps"], "FameStepId", step["FameStep"])["PVELevels"]) {
                    if (climbed == TOWERS || FindOrNull(step["LevelProgress"], "PveLevel", tower["PVELevelID"]))
                        continue;
                    Try("CheckQuestsRequest");
                    Served.Now += CLIMB;
                    climbed += Try("GetPveLevelRewardRequest",
                                   {{"FameLevel", level["FameLevel"]},
                                    {"FameStep", step["FameStep"]},
                                    {"PveLevel", tower["PVELevelID"]}});
                }
            }
    }

    /// Gives the silver of the best old tower, climbed again for as long as a match takes.
    int OldTower() const
    {
        constexpr int CLIMBS = 2; // A good hand nearly wins it twice, and a careless one not even once.
        int silver = 0;
        for (const Json& level : Owner.See("PlayerSharedFameInfo")["Progress"])
            for (const Json& step : level["FameStepProgresses"])
                for (const Json& won : step["LevelProgress"])
                    silver = std::max(
                        silver,
                        Find(Data.Config("PVELevelConfig")["PVELevels"], "PVELevelId", won["PveLevel"])["WinSilver"]
                            .get<int>());
        return CLIMBS * silver;
    }

    const Hand& _hand;
    const int _matchesADay;
    Bowlers& _bowlers;
    int _season = 0;
    int _pass = 0; ///< The days of this season on which levels of the pass were left.
    int _lastPass = 0; ///< The same of the season before.
    struct {
        int Matches = 0, Wins = 0, Upgrades = 0;
        int Poor = 0; ///< The matches for which the player had too little silver in his tour.
        int64_t Silver = 0; ///< The silver that matches and their boxes have brought.
    } _since; ///< What has happened since the last line.
};

void PrintDays(std::string_view onlyHand = {}, int onlyMatches = 0)
{
    std::puts("\nhand     matches  day  tour rating    silver   gold   won season league  pass    match    tower "
              "upgrades  poor");
    Bowlers bowlers;
    for (const Hand& hand : HANDS)
        for (const int matchesADay : {5, 15, 40}) {
            if ((!onlyHand.empty() && onlyHand != hand.Name) || (onlyMatches > 0 && onlyMatches != matchesADay))
                continue;
            Regular player(hand, matchesADay, bowlers);
            for (int day = 1; day <= 90; ++day) {
                player.LiveADay();
                if (day == 1 || day == 7 || day == 30 || day == 90)
                    player.Print(day);
                std::fflush(stdout);
            }
        }
}

} // namespace

int main(int count, char** words)
{
    Engine::Log::SetSink([](const auto&...) { });
    if (count > 1) {
        PrintDays(words[1], count > 2 ? std::atoi(words[2]) : 0);
        return 0;
    }
    PrintTours();
    PrintWheel();
    PrintEnd();
    PrintDays();
}
