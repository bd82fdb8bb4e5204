#include "bench/SecondsOf.h"
#include "engine/base/Log.h"
#include "engine/view/Display.h"
#include "engine/view/Graphics.h"
#include "lane/scene/SimplifiedPlanarReflection.h"
#include "tests/app/LaneWorld.h"

namespace {

/// The log is silent, as pictures and sounds are not made for this program, and it would tell of each.
[[maybe_unused]] const bool IS_SILENT = [] {
    Engine::Log::SetSink([](const auto&...) { });
    return true;
}();

constexpr double FRAME_BUDGET = 0.002; ///< The seconds that a frame may take without being drawn.

/// Measures frames of a match's scene without a picture: at rest, and while the ball runs through the pins.
void LaneFrame(benchmark::State& state)
{
    double still = 0.0;
    double thrown = 0.0;
    for (auto _ : state) {
        LaneWorld lane;
        const auto frame = [&] { lane.World.Step(1.0f / 60.0f); };
        if (!ShowLane(lane.World, "1", "aim"))
            state.SkipWithError("there is no lane");
        still += SecondsOf(60, frame);
        ShowLane(lane.World, "1", "pins");
        thrown += SecondsOf(60, frame);
        if (lane.Scene().PinHolder->PinsUpCount() == 10)
            state.SkipWithError("no pin fell");
    }
    const double budget = FRAME_BUDGET * static_cast<double>(state.iterations());
    state.counters["share of 2 ms, at rest"] = still / budget;
    state.counters["share of 2 ms, pins falling"] = thrown / budget;
}

/// Measures what parts of a room cost in a drawn frame: the frame's time with a part, divided by that without it.
void DrawnLane(benchmark::State& state)
{
    LaneWorld lane;
    const auto display = Engine::Display::OpenHidden(540, 960);
    if (!display || !ShowLane(lane.World, "1", "aim")) {
        state.SkipWithError("there is no lane to draw");
        return;
    }
    const auto frame = [&] {
        lane.World.Step(1.0f / 60.0f);
        display->Picture(); // This waits until the frame is drawn.
    };
    SecondsOf(30, frame);
    for (auto _ : state) {
        double whole = 0.0;
        // The mirror comes last, as it stays off once it was switched off.
        for (const char* part : {"Crowd", "Props", "Lights", "BowlerLamp", "InGameCamera"}) {
            whole = SecondsOf(20, frame);
            Engine::SceneObject& object = *lane.World.FindObject(part);
            auto* mirror = object.FindBehaviour<Gameplay::SimplifiedPlanarReflection>();
            mirror ? mirror->SetEnabled(false) : object.SetActive(false);
            state.counters[mirror ? "with mirror" : std::string("with ") + part] = whole / SecondsOf(20, frame);
            if (!mirror)
                object.SetActive(true);
        }
        state.counters["frames a second"] = 1.0 / whole;
    }
}

/// Measures the frames a second of a picture with everything it may have, and what each part of the costs adds.
void DrawingCosts(benchmark::State& state)
{
    LaneWorld lane;
    const auto display = Engine::Display::OpenHidden(540, 960);
    if (!display || !ShowLane(lane.World, "1", "aim")) {
        state.SkipWithError("there is no lane to draw");
        return;
    }
    const auto seconds = [&](Engine::DrawingCosts costs) {
        Engine::Graphics::Costs = costs;
        const auto frame = [&] {
            lane.World.Step(1.0f / 60.0f);
            display->Picture(); // This waits until the frame is drawn.
        };
        SecondsOf(10, frame);
        return SecondsOf(30, frame);
    };
    for (auto _ : state) {
        const double whole = seconds({});
        const double lowest = seconds({.Samples = 1, .Shadows = false, .Mirrors = false});
        state.counters["high by low"] = whole / lowest;
        state.counters["high by medium"] = whole / seconds({.Samples = 1});
        state.counters["frames a second, high"] = 1.0 / whole;
        state.counters["frames a second, low"] = 1.0 / lowest;
    }
    Engine::Graphics::Costs = {};
}

} // namespace

BENCHMARK(DrawingCosts)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(DrawnLane)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(LaneFrame)->Unit(benchmark::kMillisecond);
