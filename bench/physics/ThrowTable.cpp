#include <algorithm>
#include <cstdio>

#include "match_rules/MatchModuleHelper.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"
#include "tests/physics/GameLane.h"
#include "tests/physics/ServerTuning.h"

// What a throw knocks down: for each speed and spin, the ball is thrown straight ahead from many places beside the
// middle. Run it after any change of a mass, a surface or the oil, from the root of the project.

using namespace Shared::Messages;

namespace {

struct Cell {
    int Throws = 0, Strikes = 0, Splits = 0, Gutters = 0, Pins = 0;
    float Aside = 0.0f, Seconds = 0.0f, Longest = 0.0f;
};

} // namespace

int main(int count, char** words)
{
    const int throwsOfCell = count > 1 ? std::max(1, std::atoi(words[1])) : 8;
    const Configs::StatConversionConfig stats = SpinStats();
    GameLane game;
    Gameplay::ThrowLane& lane = *game.Lane;
    Engine::Random random(1);
    std::printf("%6s %5s %6s | %7s %6s %7s %7s %6s | %6s %7s\n", "speed", "spin", "start", "strikes", "pins", "splits",
                "gutter", "aside", "rests", "longest");
    for (const float speed : {7.0f, 9.0f, 11.0f})
        for (const int32_t spin : {0, -30, -60, -100})
            for (int place = -2; place <= 10; ++place) {
                // A hook to the left begins on the right.
                const float start = 0.03f * static_cast<float>(place) + 0.0025f * static_cast<float>(-spin);
                Cell cell;
                for (; cell.Throws < throwsOfCell; ++cell.Throws) {
                    const auto launch = Gameplay::CalculateLaunch(Engine::Vector3::FORWARD, speed, 0.0f, spin, stats);
                    lane.SetUp();
                    lane.Throw(launch, 1.0f, start + random.Range(-0.01f, 0.01f));
                    float seconds = 0.0f;
                    float aside = 0.0f;
                    for (; seconds < 15.0f && !lane.IsOver(); seconds += Engine::Clock::FIXED_STEP_SECONDS) {
                        lane.Step();
                        const Engine::Vector3 ball = lane.TheBall().Owner()->Position();
                        if (ball.z < 18.1f)
                            aside = ball.x;
                    }
                    const auto standing = lane.Pins().GetPinsUpIndices();
                    cell.Strikes += standing.empty();
                    cell.Pins += 10 - standing.Count();
                    cell.Splits += MatchModuleHelper::GetResultForFirstThrowInFrame(standing, "") == ThrowResult::Split;
                    cell.Gutters += std::abs(aside) > 0.53f;
                    cell.Aside += aside;
                    cell.Seconds += seconds;
                    cell.Longest = std::max(cell.Longest, seconds);
                }
                const auto n = static_cast<float>(cell.Throws);
                const auto percent = [&](int part) { return 100.0f * static_cast<float>(part) / n; };
                std::printf("%6.1f %5d %6.2f | %6.0f%% %6.1f %6.0f%% %6.0f%% %6.2f | %6.1f %7.1f\n", speed, spin, start,
                            percent(cell.Strikes), static_cast<float>(cell.Pins) / n, percent(cell.Splits),
                            percent(cell.Gutters), cell.Aside / n, cell.Seconds / n, cell.Longest);
            }
}
