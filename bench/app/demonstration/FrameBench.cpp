#include "bench/SecondsOf.h"
#include "tests/app/demonstration/DemonstrationWorld.h"

using namespace Engine;

namespace {

constexpr double FRAME_BUDGET = 0.002; ///< seconds that a frame may take without being drawn

/// Frames of the demonstration scene without a picture: at rest, and while the ball runs through the pins.
void DemonstrationFrame(benchmark::State& state)
{
    DemonstrationWorld scene;
    World& world = scene.World;
    ThrowDemonstration& lane = scene.Lane();
    const auto frame = [&] { world.Step(1.0f / 60.0f); };
    double still = 0.0;
    double thrown = 0.0;
    for (auto _ : state) {
        lane.Restart();
        still += SecondsOf(60, frame);
        lane.Throw(0.0f, 1.0f);
        SecondsOf(100, frame); // the ball is on its way
        thrown += SecondsOf(60, frame);
        if (lane.FallenPins() == 0)
            state.SkipWithError("no pin fell");
    }
    const double budget = FRAME_BUDGET * static_cast<double>(state.iterations());
    state.counters["share of 2 ms, at rest"] = still / budget;
    state.counters["share of 2 ms, pins falling"] = thrown / budget;
}

} // namespace

BENCHMARK(DemonstrationFrame)->Unit(benchmark::kMillisecond);
