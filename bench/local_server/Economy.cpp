#include <cstdio>

#include "local_server/Items.h"
#include "local_server/Rivals.h"
#include "match_rules/Replays.h"
#include "tests/local_server/ServedPlayer.h"
#include "tests/match_rules/Matches.h"

// This program tells what play brings, for whoever weighs prizes against prices. Run it after any change of
// `local_server/data`, from the root of the project.
//
// 1. What a match is worth in each tour to somebody who wins every second one.
// 2. How a new player fares who plays a hundred matches, opens the boxes and pays for every upgrade as it comes.
// 3. What becomes of the gold of a player who turns the paid wheel.
// 4. What is left to do for somebody who has come to the last tour.
// 5. What a week in the last tour brings to a player whose items are all at their highest level.

using namespace LocalServer;

namespace {

constexpr int SHARE_OF_FOLLOWERS = 4; ///< After a match, one in this many people of a full house follows the player.

struct Career : ServedPlayer {
    explicit Career(bool isNewcomer)
    {
        Served.Now = MONDAY;
        Begin(Served, isNewcomer);
    }

    int64_t Has(const char* currency) const { return Owner.See("PlayerSharedWallet")[currency]; }
    int Rating() const { return Owner.See("PlayerSharedInfo")["Rating"]; }
    int Tour() const { return Owner.See("PlayerSharedRooms")["LastUnlockedRoomId"]; }
    int Points() const { return Owner.See("PlayerSharedRewardLine")["CurrentSeason"]["RewardPoints"]; }
    void Reach(const Json& room)
    {
        Owner.Change("PlayerSharedInfo")["Rating"] = room["EnterRating"];
        Json& rooms = Owner.Change("PlayerSharedRooms");
        rooms["UnlockedRooms"] = {room["RoomId"]};
        rooms["LastUnlockedRoomId"] = room["RoomId"];
    }

    /// Throws nothing but strikes, or nothing but into the gutter.
    void Play(const Json& room, bool isWon)
    {
        ForgetResult(Owner); // The result of the match before has been told.
        Ask(Matches, "StartMatchRequest", {{"RoomID", room["RoomId"]}});
        Orvel::Match::MatchModule& match = *Owner.Match;
        const std::string me = Owner.Id();
        for (int left = room["Audience"].get<int>() / SHARE_OF_FOLLOWERS; !match.IsMatchCompleted(me);) {
            const Shared::Messages::PlayerFrameData turn = match.GetNextTurnForPlayer(me);
            Shared::Messages::AddPlayerTurnRequest thrown;
            if (turn.PlayerID == me) {
                thrown = TestMatches::Throw(match, me.c_str(), isWon ? 0 : 10);
                thrown.Data->FamePoints = std::exchange(left, 0);
            } else {
                const Shared::Messages::PlayerMatch rival(*match.GetPlayerMatchData(turn.PlayerID));
                thrown.Data =
                    Shared::Messages::Replays::GetStrippedData(*rival.GetReplayTurnData(turn.Frame, turn.Throw));
            }
            match.AddPlayerTurn(&thrown, me);
        }
        Ask(Matches, "MatchCompletedRequest");
    }
    bool Try(const Answers& answers, const char* name, const Json& request)
    {
        try {
            Ask(answers, name, request);
            return true;
        } catch (const Refusal&) {
            return false;
        }
    }
    void OpenBoxes()
    {
        const Json chests = Owner.See("PlayerSharedWinChests")["Chests"];
        for (const char* request : {"ClaimWinChestRewardRequest", "StartWinChestUnlockRequest"})
            for (const Json& chest : chests)
                Try(Items, request, {{"WinChestId", chest["Id"]}});
    }
    /// Pays for all upgrades that leave the player this much silver, and tells how many there were.
    int Upgrade(int64_t kept)
    {
        int upgrades = 0;
        const Json arsenal = Owner.See("PlayerSharedInventory")["Arsenal"];
        for (const Json& item : arsenal) {
            const Json& levels = Record(item["TemplateId"])["LevelParams"];
            const Json* next = FindOrNull(levels, "Level", item["Level"].get<int>() + 1);
            if (next && Has("Silver") >= kept + next->value("UpgradeSilver", 0))
                upgrades += Try(Items, "UpgradeEntityRequest", {{"EntityId", item["TemplateId"]}});
        }
        return upgrades;
    }

    const Answers Matches = MatchAnswers(), Items = ItemAnswers(), Events = EventAnswers();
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
        const int rating = career.Rating(), points = career.Points();
        for (const bool isWon : {true, false})
            career.Play(room, isWon);
        const Json& box = career.Record(career.Owner.See("PlayerSharedWinChests")["Chests"][0]["RewardTemplateId"]);
        std::printf("%4d %8d %+7.0f %+7.1f %+7.1f   %d to %d\n", room["RoomId"].get<int>(),
                    room["BuyInSilver"].get<int>(), static_cast<double>(career.Has("Silver") - silver) / 2,
                    (career.Rating() - rating) / 2.0, (career.Points() - points) / 2.0, box["MinSilver"].get<int>(),
                    box["MaxSilver"].get<int>());
    }
}

void PrintNewcomer()
{
    constexpr int MATCHES = 100, MATCHES_A_DAY = 10;
    constexpr int STAKES = 5; ///< The player always keeps silver for this many matches.
    std::puts("\nmatches  tour  rating  silver    gold  upgrades, of a new player");
    Career career(/*isNewcomer=*/true);
    int upgrades = 0;
    for (int match = 0; match <= MATCHES; ++match) {
        if (match % 20 == 0)
            std::printf("%7d %5d %7d %7lld %7lld %9d\n", match, career.Tour(), career.Rating(),
                        static_cast<long long>(career.Has("Silver")), static_cast<long long>(career.Has("Gold")),
                        upgrades);
        const Json* room = nullptr;
        for (const Json& each : Rooms())
            if (each["RoomId"] <= career.Tour() && STAKES * each["BuyInSilver"].get<int>() <= career.Has("Silver"))
                room = &each;
        if (!room) {
            std::printf("%7d has no silver left\n", match);
            return;
        }
        career.Play(*room, match % 2 == 0);
        career.Served.Now += DAY / MATCHES_A_DAY;
        Renew(career.Served);
        career.OpenBoxes();
        upgrades += career.Upgrade(STAKES * (*room)["BuyInSilver"].get<int>());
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
            career.Ask(career.Events, "SpinSpinnerRequest"); // This is the free spin.
            career.Owner.Put({{"$type", "PlayerSharedWallet"}, {"Gold", GOLD}, {"Silver", 0}});
            for (int spin = 0; spin < SPINS; ++spin) {
                career.Ask(career.Events, "BuySpinnerTicketRequest", {{"Type", "Paid"}});
                career.Ask(career.Events, "SpinSpinnerRequest");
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

void PrintWeek()
{
    constexpr int MATCHES_A_DAY = 10, DAYS = 7;
    Career career(/*isNewcomer=*/false);
    career.Reach(Rooms().back());
    career.CompleteArsenal();
    career.Owner.Put({{"$type", "PlayerSharedWallet"}, {"Gold", 0}, {"Silver", 1'000'000}});
    std::puts("\nday  rating   silver    gold  season  place in the league, of a player who has everything");
    for (int match = 1; match <= DAYS * MATCHES_A_DAY; ++match) {
        career.Play(Rooms().back(), match % 2 == 1);
        career.OpenBoxes();
        if (match % MATCHES_A_DAY == 0)
            std::printf("%3d %7d %8lld %7lld %7d %6d\n", match / MATCHES_A_DAY, career.Rating(),
                        static_cast<long long>(career.Has("Silver")), static_cast<long long>(career.Has("Gold")),
                        career.Owner.See("PlayerSharedRewardLine")["CurrentSeason"]["Level"].get<int>(),
                        PlaceInLeague(career.Served, career.Owner.See("PlayerSharedLeagues")["CurrentLeagueInfo"]));
        career.Served.Now += DAY / MATCHES_A_DAY;
        Renew(career.Served);
    }
}

} // namespace

int main()
{
    PrintTours();
    PrintNewcomer();
    PrintWheel();
    PrintEnd();
    PrintWeek();
}
