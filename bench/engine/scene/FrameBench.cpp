#include <memory>
#include <string>
#include <vector>

#include "bench/SecondsOf.h"
#include "engine/scene/World.h"

using namespace Engine;

namespace {

constexpr int ROUNDS = 50;

/// A behaviour that does next to nothing each frame, like most of a scene.
struct Idle final : Behaviour {
    int Frames = 0;
    void OnUpdate() override { ++Frames; }
};
/// A behaviour that has nothing to do with frames at all.
struct Still final : Behaviour {
    int Frames = 0;
};

/// Compares a whole frame over many behaviours with a plain loop of virtual calls over as many objects. Both take
/// turns, so that a busy machine slows both.
template <class T>
void FrameAgainstVirtualCalls(benchmark::State& state)
{
    const auto count = static_cast<size_t>(state.range(0));
    World world;
    std::vector<std::unique_ptr<Behaviour>> plain;
    for (size_t i = 0; i < count; ++i) {
        world.Create<T>("Object");
        plain.push_back(std::make_unique<Idle>());
    }
    double frames = 0.0;
    double loops = 0.0;
    for (auto _ : state) {
        frames += SecondsOf(ROUNDS, [&] { world.Step(0.001f); });
        loops += SecondsOf(ROUNDS, [&] {
            for (const auto& behaviour : plain)
                behaviour->OnUpdate();
        });
    }
    state.counters["times plain virtual calls (at most 3)"] = frames / loops;
    state.counters["ns/behaviour"] = frames / static_cast<double>(state.iterations() * count) * 1e9;
}

BENCHMARK(FrameAgainstVirtualCalls<Idle>)->Arg(1'000)->Arg(10'000);
BENCHMARK(FrameAgainstVirtualCalls<Still>)->Arg(1'000)->Arg(10'000);

} // namespace
