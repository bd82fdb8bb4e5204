#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>

#include "bench/lane/PlayersLane.h"
#include "core/data/EntityTemplatesHolder.h"
#include "engine/base/Log.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/PinLayoutHelper.h"
#include "model/entities/Templates.h"
#include "model/match/PinLayouts.h"

// This program tells what a throw knocks down in a match: the pins have come to rest, each a little beside its spot,
// and the ball leaves at the end of its arc out of the slingshot. Run it after any change of a mass, a surface, the oil
// or a stat, from the root of the project. It takes the number of throws in a row of the table; with a second word it
// prints only the third to fifth.
//
// 1. For each speed and spin the ball is thrown straight ahead from many places beside the middle.
// 2. Players of different skill aim at the place that was best.
// 3. How far each spin bends the way of a new player's ball.
// 4. Players with their own balls and gear throw in their rooms: first as it comes most naturally, from where the ball
//    lies, pulled to the stop and let go on green, then at the best spot, with a swinging aim. Behind the natural throw
//    stands how often two of them leave the same pins.
// 5. The same for a new player on each pin layout.

using namespace Shared::Messages;

namespace {

struct Throws {
    int Count = 0, Strikes = 0, Splits = 0, Gutters = 0, Pins = 0;
    float Aside = 0.0f, Seconds = 0.0f, Longest = 0.0f;
    std::map<std::vector<int32_t>, int> Left; ///< How often these pins were left.

    float Percent(int part) const { return 100.0f * static_cast<float>(part) / static_cast<float>(Count); }
    float Mean(float sum) const { return sum / static_cast<float>(Count); }
    float MeanPins() const { return Mean(static_cast<float>(Pins)); }
    /// Gives the share of pairs of throws that left the same pins.
    float PercentAlike() const
    {
        int pairs = 0;
        for (const auto& [pins, count] : Left)
            pairs += count * (count - 1);
        return Percent(pairs) / static_cast<float>(std::max(Count - 1, 1));
    }
};

/// The ball and gear of a player, and the room where they play.
struct Kit {
    const char* Name;
    const char* Ball;
    int Gear; ///< The number of each piece of gear.
    int32_t Level;
    int32_t Room;
};
constexpr Kit KITS[] = {{"new player", "newbie_1", 1, 1, 1},        {"..in the last room", "newbie_1", 1, 1, 12},
                        {"first gear", "power_1", 1, 1, 1},         {"..with level 5", "power_1", 1, 5, 1},
                        {"..with level 10", "power_1", 1, 10, 1},   {"first good ball", "spin_3", 2, 4, 3},
                        {"half way, power", "power_5", 4, 6, 6},    {"half way, spin", "spin_5", 4, 6, 6},
                        {"all, with power", "power_8", 6, 10, 12},  {"all, with spin", "spin_8", 6, 10, 12},
                        {"..in the first room", "spin_8", 6, 10, 1}};

constexpr Hand HANDS[] = {{"good", 0.02f, 0.025f}, {"careless", 0.08f, 0.1f}};

constexpr float JUST_BEFORE_THE_PINS = 18.1f;

class Table final : PlayersLane {
public:
    Table() { _templates.Setup(); }

    void Add(Throws& throws, const Thrown& thrown)
    {
        SetUp();
        Throw(thrown);
        Gameplay::ThrowLane& lane = Lane();
        float seconds = 0.0f;
        float aside = 0.0f;
        for (; seconds < 15.0f && !lane.IsOver(); seconds += Engine::Clock::FIXED_STEP_SECONDS) {
            lane.Step();
            const Engine::Vector3 ball = lane.TheBall().Owner()->Position();
            if (ball.z < JUST_BEFORE_THE_PINS)
                aside = ball.x;
        }
        const auto standing = lane.Pins().GetPinsUpIndices();
        ++throws.Count;
        ++throws.Left[standing.Items()];
        throws.Strikes += standing.empty();
        throws.Pins += 10 - standing.Count();
        throws.Splits += MatchModuleHelper::GetResultForFirstThrowInFrame(standing, "") == ThrowResult::Split;
        throws.Gutters += std::abs(aside) > 0.53f;
        throws.Aside += aside;
        throws.Seconds += seconds;
        throws.Longest = std::max(throws.Longest, seconds);
    }

    /// Prints the results of throws from many places. Gives the start from which most pins fell.
    Thrown PrintPlaces(float speed, int32_t spin, int throwsOfRow)
    {
        Thrown best;
        int mostPins = 0;
        for (int place = -2; place <= 10; ++place) {
            // A hook to the left begins on the right.
            const float start = std::min(0.03f * static_cast<float>(place) - 0.0025f * static_cast<float>(spin), 0.5f);
            Throws row;
            while (row.Count < throwsOfRow)
                Add(row, {speed, spin, start + Random.Range(-0.01f, 0.01f)});
            std::printf("%6.1f %5d %6.2f | %6.0f%% %6.1f %6.0f%% %6.0f%% %6.2f | %6.1f %7.1f\n", speed, spin, start,
                        row.Percent(row.Strikes), row.MeanPins(), row.Percent(row.Splits), row.Percent(row.Gutters),
                        row.Mean(row.Aside), row.Mean(row.Seconds), row.Longest);
            if (row.Pins > mostPins) {
                mostPins = row.Pins;
                best = {speed, spin, start};
            }
        }
        return best;
    }

    void PrintPlayers(const Thrown& best, int throws)
    {
        std::printf("%6.1f %5d %6.2f |", best.Speed, best.Spin, best.Start);
        for (const float error : {0.01f, 0.02f, 0.04f, 0.08f, 0.16f}) {
            Throws player;
            while (player.Count < throws) {
                Thrown thrown = best;
                thrown.Start = std::clamp(best.Start + error * Uneven(), -0.52f, 0.52f);
                Add(player, thrown);
            }
            std::printf(" %5.0f%% %4.1f |", player.Percent(player.Strikes), player.MeanPins());
        }
        std::printf("\n");
    }

    /// Prints how far each spin bends the ball's way with a new player's gear, in centimetres at the pins.
    void PrintBends()
    {
        const float speed = Convert::SpeedStatToSpeed(GearOf(KITS[0]).Speed, *Stats);
        for (const int32_t spin : {10, 20, 40, 60, 80, 100})
            std::printf(" %5d: %4.1f cm |", spin, 100.0f * std::abs(HookOf({speed, -spin, 0.45f})));
        std::printf("\n");
    }

    /// Sets the pins that are thrown at from here on.
    void SetPins(const Engine::Text& layout)
    {
        Lane().Pins().SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(layout));
    }

    void PrintKit(const Kit& kit, int throws)
    {
        const auto gear = GearOf(kit);
        const auto* ball =
            _templates.GetCastedTemplateById<Entities::Templates::BallTemplate>(kit.Ball)->GetLevelParam(kit.Level);
        const auto rooms = Client::ConfigLocator::GetTypedConfig<Configs::RoomsConfig>();
        const auto room = *std::ranges::find(rooms->RoomsGame, kit.Room, [](const auto& one) { return one->RoomId; });
        const float ballMass = Equip(*room, static_cast<int32_t>(ball->Weight), gear.Loft);
        const float speed = Convert::SpeedStatToSpeed(gear.Speed, *Stats);
        const float fullPull = Parameters.AimOverpowerMaxMultiplier;

        Throws natural;
        while (natural.Count < throws)
            Add(natural, {speed, 0, Shared::Messages::Constants::THROW_START_ASIDE, 0.0f, gear.Loft, fullPull});

        const Thrown best = FindBest(speed, ball->Spin, gear.Loft, throws / 2);
        std::printf("%-19s %5.1f %5.1f %5d %6.2f |", kit.Name, speed, ballMass, best.Spin, best.Start);
        Print(natural);
        std::printf(" %4.0f%% |", natural.PercentAlike());
        const float swing = room->AccuracyMultiplier * Convert::AccuracyStatToAimAngleMultiplier(gear.Accuracy, *Stats);
        for (const Hand& hand : HANDS)
            for (const float power : {1.0f, fullPull}) {
                Throws player;
                Thrown intended = best;
                intended.Power = power;
                while (player.Count < throws)
                    Add(player, ByHand(hand, intended, swing));
                Print(player);
            }
        std::printf("\n");
    }

private:
    static void Print(const Throws& throws)
    {
        std::printf(" %4.0f%% %4.1f |", throws.Percent(throws.Strikes), throws.MeanPins());
    }

    Entities::EquipLevelParam GearOf(const Kit& kit) const
    {
        Entities::EquipLevelParam all;
        for (const char* kind : {"gloves", "shoes", "character", "medallions", "workout", "glasses"}) {
            const auto piece = _templates.GetCastedTemplateById<
                Entities::Templates::UpgradeableEntityTemplate<Entities::EquipLevelUpgradeableParam>>(
                Engine::Format("{0}_{1}", kind, kit.Gear));
            const auto* level = piece->GetLevelParam(kit.Level);
            all.Accuracy += level->Accuracy;
            all.Speed += level->Speed;
            all.Loft += level->Loft;
        }
        return all;
    }

    /// Finds the best throw at the head pin or into the pocket, with as much of the ball's spin as helps.
    Thrown FindBest(float speed, int32_t maxSpin, int32_t loft, int throwsOfPlace)
    {
        Thrown best;
        int most = -1;
        for (const int32_t spin : {0, -maxSpin / 2, -maxSpin}) {
            const float hook = HookOf({speed, spin, 0.45f, 0.0f, loft});
            for (const float place : {0.0f, 0.03f, 0.06f, 0.07f, 0.08f, 0.09f}) {
                const Thrown thrown{speed, spin, place - hook, 0.0f, loft};
                Throws row;
                while (thrown.Start < 0.48f && row.Count < throwsOfPlace) {
                    Thrown missed = thrown;
                    missed.Start += 0.01f * Uneven();
                    Add(row, missed);
                }
                if (row.Pins + row.Strikes > most) {
                    most = row.Pins + row.Strikes;
                    best = thrown;
                }
            }
        }
        return best;
    }

    /// Gives how far to the side the ball comes on an empty lane.
    float HookOf(const Thrown& thrown)
    {
        Gameplay::ThrowLane& lane = Lane();
        lane.SetUp(Engine::EMPTY);
        Throw(thrown);
        while (lane.TheBall().Owner()->Position().z < JUST_BEFORE_THE_PINS)
            lane.Step();
        return lane.TheBall().Owner()->Position().x - thrown.Start;
    }

    Client::EntityTemplatesHolder _templates;
};

void PrintPlainThrows(Table& table, int throwsOfRow)
{
    std::vector<Thrown> kinds;
    std::printf("%6s %5s %6s | %7s %6s %7s %7s %6s | %6s %7s\n", "speed", "spin", "start", "strikes", "pins", "splits",
                "gutter", "aside", "rests", "longest");
    for (const float speed : {7.0f, 9.0f, 11.0f})
        for (const int32_t spin : {0, -30, -60, -100})
            kinds.push_back(table.PrintPlaces(speed, spin, throwsOfRow));

    std::printf("\nStrikes and pins of players who miss the best place by so many metres:\n%6s %5s %6s |", "speed",
                "spin", "start");
    for (const char* error : {"0.01", "0.02", "0.04", "0.08", "0.16"})
        std::printf(" %11s |", error);
    std::printf("\n");
    for (const Thrown& kind : kinds)
        table.PrintPlayers(kind, throwsOfRow * 8);
}

void PrintKits(Table& table, int throws)
{
    std::printf("\nStrikes and pins of players with their balls and gear, at full power and at a full pull:\n"
                "%-19s %5s %5s %5s %6s | %10s | %5s |",
                "", "speed", "ball", "spin", "start", "natural", "alike");
    for (const Hand& hand : HANDS)
        std::printf(" %10s | %10s |", hand.Name, "full pull");
    std::printf("\n");
    for (const Kit& kit : KITS)
        table.PrintKit(kit, throws);
    std::printf("\nThe new player on each layout:\n");
    const auto layouts = Client::ConfigLocator::GetTypedConfig<Configs::PinLayoutConfig>();
    for (const auto& layout : layouts->Layouts) {
        Kit kit = KITS[0];
        kit.Name = layout->Name.Str().c_str();
        table.SetPins(layout->Pattern);
        table.PrintKit(kit, throws);
    }
}

} // namespace

int main(int count, char** words)
{
    Engine::Log::SetSink([](const auto&...) { });
    const int throwsOfRow = count > 1 ? std::max(1, std::atoi(words[1])) : 8;
    Table table;
    if (count < 3)
        PrintPlainThrows(table, throwsOfRow);
    std::printf("\nThe bend of a new player's ball for each spin:\n");
    table.PrintBends();
    PrintKits(table, throwsOfRow * 8);
}
