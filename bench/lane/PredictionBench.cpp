#include "bench/SecondsOf.h"
#include "tests/lane/SlingshotGame.h"

namespace {

/// Compares a frame of aiming in which the whole way of a hook is predicted with one in which it is not. Both take
/// turns, so that a busy machine slows both.
void FrameWhileAiming(benchmark::State& state)
{
    SlingshotGame game;
    game.Player.BallModel().Spin.Set(40);
    game.Touch();
    game.Drag(0.0f, -0.7f);
    double predicted = 0.0;
    double plain = 0.0;
    int frames = 0;
    for (auto _ : state) {
        plain += SecondsOf([&] { game.Frames(); });
        predicted += SecondsOf([&] {
            game.Frames();
            game.Predictor().PredictTrajectory();
        });
        ++frames;
    }
    state.counters["ms a frame with a prediction (at most 3)"] = 1000.0 * predicted / frames;
    state.counters["ms a frame without"] = 1000.0 * plain / frames;
}
BENCHMARK(FrameWhileAiming)->Unit(benchmark::kMillisecond);

} // namespace
