#include <array>
#include <memory>

#include "bench/SecondsOf.h"
#include "engine/base/Event.h"

using namespace Engine;

namespace {

constexpr int HANDLERS = 10;
constexpr int ROUNDS = 2'000;

struct Listener : Object {
    virtual ~Listener() = default;
    virtual void Hear(int value) { Sum += value; }
    void HearPlainly(int value) { Sum += value; }
    int Sum = 0;
};
struct OtherListener final : Listener {
    void Hear(int value) override { Sum -= value; }
};

std::array<std::unique_ptr<Listener>, HANDLERS> MakeListeners()
{
    std::array<std::unique_ptr<Listener>, HANDLERS> listeners;
    for (int i = 0; i < HANDLERS; ++i)
        if (i % 2)
            listeners[i] = std::make_unique<Listener>();
        else
            listeners[i] = std::make_unique<OtherListener>();
    return listeners;
}

/// Compares events with virtual calls. Both take turns, so that a busy machine slows both.
void RaiseAgainstVirtualCalls(benchmark::State& state)
{
    const auto listeners = MakeListeners();
    Event<int> event;
    for (const auto& listener : listeners)
        event.Add({*listener, &Listener::HearPlainly});
    double raising = 0.0;
    double calling = 0.0;
    for (auto _ : state) {
        raising += SecondsOf(ROUNDS, [&](int i) { event.Raise(i); });
        calling += SecondsOf(ROUNDS, [&](int i) {
            for (const auto& listener : listeners)
                listener->Hear(i);
        });
    }
    state.counters["times ten virtual calls (at most 5)"] = raising / calling;
}
BENCHMARK(RaiseAgainstVirtualCalls);

} // namespace
