#include <string>
#include <vector>

#include "bench/SecondsOf.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/UserInterface.h"

using namespace Engine;

namespace {

constexpr int ROUNDS = 10;

/// A screen full of cells: half of the graphics are images, half are texts.
struct Screenful {
    Engine::World World;
    SceneObject* Root;
    std::vector<Label*> Labels;

    explicit Screenful(int graphics)
    {
        RegisterUi(World.Classes());
        Root = World.Create<Canvas>("Root").Owner();
        for (int i = 0; i < graphics / 2; ++i) {
            auto& back = World.Create<Image>("Cell", Root);
            back.Rectangle().SetAnchoredPosition({static_cast<float>(i % 40) * 20.0f, static_cast<float>(i) / 2.0f});
            Labels.push_back(&World.Create<Label>("Title", back.Owner()));
        }
        Write(0);
        World.Step(0.01f);
    }
    void Write(int round)
    {
        for (size_t i = 0; i < Labels.size(); ++i)
            Labels[i]->SetText("Cell " + std::to_string(i + round));
    }
    size_t Frame()
    {
        World.Step(0.01f);
        return UserInterface::Current().Draw().Items.size();
    }
};

/// Compares a frame in which nothing changes with one in which every text does.
void UnchangedFrame(benchmark::State& state)
{
    Screenful screen(static_cast<int>(state.range(0)));
    double still = 0.0;
    double changing = 0.0;
    for (auto _ : state) {
        still += SecondsOf(ROUNDS, [&] { benchmark::DoNotOptimize(screen.Frame()); });
        changing += SecondsOf(ROUNDS, [&](int round) {
            screen.Write(round + 1);
            benchmark::DoNotOptimize(screen.Frame());
        });
    }
    state.counters["times cheaper than with new texts (at least 10)"] = changing / still;
    state.counters["ns/graphic"] = still / static_cast<double>(state.iterations() * state.range(0)) * 1e9;
}

/// Compares the cost of a touch with that of the frame that it is in.
void Hits(benchmark::State& state)
{
    Screenful screen(static_cast<int>(state.range(0)));
    double frames = 0.0;
    double hits = 0.0;
    for (auto _ : state) {
        frames += SecondsOf(ROUNDS, [&] { benchmark::DoNotOptimize(screen.Frame()); });
        hits += SecondsOf(
            ROUNDS, [](int round) { benchmark::DoNotOptimize(HitsAt({static_cast<float>(round), 1000.0f}).size()); });
    }
    state.counters["times an unchanged frame (at most 2)"] = hits / frames;
}

BENCHMARK(UnchangedFrame)->Arg(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(Hits)->Arg(2000)->Unit(benchmark::kMillisecond);

} // namespace
