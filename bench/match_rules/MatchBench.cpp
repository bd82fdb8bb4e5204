#include <benchmark/benchmark.h>

#include "match_rules/Replays.h"
#include "tests/match_rules/Matches.h"
#include "wire/Serializer.h"

namespace {

using namespace TestMatches;
using Shared::Messages::ReplayFrame;
using Shared::Messages::ReplayObjectType;
using Shared::Messages::ReplayTurnData;

/// Measures the matches a second, each of recorded throws from the first to the last of both players.
void ScoreMatch(benchmark::State& state)
{
    std::vector<AddPlayerTurnRequest> turns;
    for (const auto match = TwoPlayers(); !match->IsMatchCompleted("a");) {
        turns.push_back(Throw(*match, "a", static_cast<int32_t>(turns.size() * 7 % 10)));
        match->AddPlayerTurn(&turns.back(), "a");
    }
    for (auto _ : state) {
        const auto match = TwoPlayers();
        for (const auto& turn : turns)
            match->AddPlayerTurn(&turn, "a");
        if (!match->IsMatchCompleted("a"))
            state.SkipWithError("The match is not over");
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ScoreMatch)->Unit(benchmark::kMicrosecond);

/// Makes a turn of 15 seconds as the recorder samples it: the ball rolls for four, then pins fly, and now and then
/// everything is listed.
std::shared_ptr<ReplayTurnData> LongTurn()
{
    constexpr float STEP = 0.0075f;
    const auto turn = std::make_shared<ReplayTurnData>("a");
    turn->FrameCompression = 1;
    for (int step = 0; step < 2'000; ++step) {
        const auto frame = std::make_shared<ReplayFrame>();
        const float time = frame->Time = STEP * static_cast<float>(step);
        const int pins = step % 75 == 0 ? 10 : step > 500 && step < 1'200 ? 7 : 0;
        for (int pin = 0; pin < pins; ++pin) {
            const float way = time * 0.31f * static_cast<float>(pin + 1);
            frame->PositionDatas.push_back(
                {static_cast<ReplayObjectType>(pin), {way, 0.1f, 18.0f + way}, {way, 90.0f, way}});
        }
        frame->PositionDatas.push_back(
            {ReplayObjectType::Ball, {0.1f * time, 0.11f, 4.6f * time}, {77.0f * time, 0.0f, 0.0f}});
        turn->AddReplayFrame(frame);
    }
    return turn;
}

void PackTurn(benchmark::State& state)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    const auto turn = LongTurn();
    for (auto _ : state)
        Shared::Messages::Replays::SerializeInternals(*turn, serializer);
    state.counters["bytes a second of replay"] = static_cast<double>(turn->FramesData.size()) / 15.0;
}
BENCHMARK(PackTurn)->Unit(benchmark::kMillisecond);

void UnpackTurn(benchmark::State& state)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    const auto turn = LongTurn();
    Shared::Messages::Replays::SerializeInternals(*turn, serializer);
    for (auto _ : state)
        Shared::Messages::Replays::DeserializeInternals(*turn, serializer);
    if (!turn->IsValid())
        state.SkipWithError("The turn cannot be read back");
}
BENCHMARK(UnpackTurn)->Unit(benchmark::kMillisecond);

} // namespace
