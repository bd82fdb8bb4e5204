#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "match_rules/MatchModuleHelper.h"
#include "tests/physics/GameLane.h"
#include "tests/physics/ServerTuning.h"

// What a throw knocks down: for each speed and spin, the ball is thrown straight ahead from many places beside the
// middle; then players of different skill aim at the place that was best. Run it after any change of a mass, a surface
// or the oil, from the root of the project. It takes the number of throws in a row of the table.

using namespace Shared::Messages;

namespace {

struct Throws {
    int Count = 0, Strikes = 0, Splits = 0, Gutters = 0, Pins = 0;
    float Aside = 0.0f, Seconds = 0.0f, Longest = 0.0f;

    float Percent(int part) const { return 100.0f * static_cast<float>(part) / static_cast<float>(Count); }
    float Mean(float sum) const { return sum / static_cast<float>(Count); }
};

class Table final {
public:
    void Add(Throws& throws, float speed, int32_t spin, float start)
    {
        Gameplay::ThrowLane& lane = *_game.Lane;
        lane.SetUp();
        lane.Throw(Gameplay::CalculateLaunch(Engine::Vector3::FORWARD, speed, 0.0f, spin, _stats), 1.0f, start);
        constexpr float JUST_BEFORE_THE_PINS = 18.1f;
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
        throws.Strikes += standing.empty();
        throws.Pins += 10 - standing.Count();
        throws.Splits += MatchModuleHelper::GetResultForFirstThrowInFrame(standing, "") == ThrowResult::Split;
        throws.Gutters += std::abs(aside) > 0.53f;
        throws.Aside += aside;
        throws.Seconds += seconds;
        throws.Longest = std::max(throws.Longest, seconds);
    }

    /// Answers the start from which most balls struck.
    float PrintPlaces(float speed, int32_t spin, int throwsOfRow)
    {
        float bestStart = 0.0f;
        int mostPins = 0;
        for (int place = -2; place <= 10; ++place) {
            // A hook to the left begins on the right.
            const float start = std::min(0.03f * static_cast<float>(place) - 0.0025f * static_cast<float>(spin), 0.5f);
            Throws row;
            while (row.Count < throwsOfRow)
                Add(row, speed, spin, start + _random.Range(-0.01f, 0.01f));
            std::printf("%6.1f %5d %6.2f | %6.0f%% %6.1f %6.0f%% %6.0f%% %6.2f | %6.1f %7.1f\n", speed, spin, start,
                        row.Percent(row.Strikes), row.Mean(static_cast<float>(row.Pins)), row.Percent(row.Splits),
                        row.Percent(row.Gutters), row.Mean(row.Aside), row.Mean(row.Seconds), row.Longest);
            if (row.Pins > mostPins) {
                mostPins = row.Pins;
                bestStart = start;
            }
        }
        return bestStart;
    }

    void PrintPlayers(float speed, int32_t spin, float start, int throws)
    {
        std::printf("%6.1f %5d %6.2f |", speed, spin, start);
        for (const float error : {0.01f, 0.02f, 0.04f, 0.08f, 0.16f}) {
            Throws player;
            while (player.Count < throws) {
                // The sum of some even errors is as uneven as a hand.
                const float hand = _random.Range(-1.0f, 1.0f) + _random.Range(-1.0f, 1.0f) + _random.Range(-1.0f, 1.0f);
                Add(player, speed, spin, std::clamp(start + error * hand, -0.52f, 0.52f));
            }
            std::printf(" %5.0f%% %4.1f |", player.Percent(player.Strikes),
                        player.Mean(static_cast<float>(player.Pins)));
        }
        std::printf("\n");
    }

private:
    GameLane _game;
    const Configs::StatConversionConfig _stats = SpinStats();
    Engine::Random _random{1};
};

} // namespace

int main(int count, char** words)
{
    const int throwsOfRow = count > 1 ? std::max(1, std::atoi(words[1])) : 8;
    struct Kind {
        float Speed;
        int32_t Spin;
        float BestStart;
    };
    std::vector<Kind> kinds;
    Table table;
    std::printf("%6s %5s %6s | %7s %6s %7s %7s %6s | %6s %7s\n", "speed", "spin", "start", "strikes", "pins", "splits",
                "gutter", "aside", "rests", "longest");
    for (const float speed : {7.0f, 9.0f, 11.0f})
        for (const int32_t spin : {0, -30, -60, -100})
            kinds.push_back({speed, spin, table.PrintPlaces(speed, spin, throwsOfRow)});

    std::printf("\nStrikes and pins of players who miss the best place by so many metres:\n%6s %5s %6s |", "speed",
                "spin", "start");
    for (const char* error : {"0.01", "0.02", "0.04", "0.08", "0.16"})
        std::printf(" %11s |", error);
    std::printf("\n");
    for (const Kind& kind : kinds)
        table.PrintPlayers(kind.Speed, kind.Spin, kind.BestStart, throwsOfRow * 8);
}
