#include <memory>
#include <vector>

#include "bench/CountAllocations.h"
#include "bench/SecondsOf.h"
#include "foundation/BindType.h"
#include "foundation/Scheduler.h"

namespace {

struct Widget : Engine::Object {
    virtual ~Widget() = default;
    virtual void Update() { ++Sum; }
    virtual void Show(const int& value) { Sum += value; }
    int Sum = 0;
};
struct OtherWidget final : Widget {
    void Update() override { --Sum; }
    void Show(const int& value) override { Sum -= value; }
};

std::vector<std::unique_ptr<Widget>> MakeWidgets(int count)
{
    std::vector<std::unique_ptr<Widget>> widgets;
    for (int i = 0; i < count; ++i)
        widgets.push_back(i % 2 ? std::make_unique<Widget>() : std::make_unique<OtherWidget>());
    return widgets;
}

/// Compares two ways to do the same work. They take turns, so that a busy machine slows both.
template <class Work, class ByHand>
void Compare(benchmark::State& state, const Work& work, const ByHand& byHand)
{
    constexpr int ROUNDS = 2'000;
    double working = 0.0;
    double calling = 0.0;
    const size_t before = allocations;
    size_t made = 0;
    for (auto _ : state) {
        working += SecondsOf(ROUNDS, work);
        calling += SecondsOf(ROUNDS, byHand);
        made = allocations - before;
    }
    state.counters["times the calls by hand"] = working / calling;
    state.counters["allocations"] = static_cast<double>(made);
    if (made > 0)
        state.SkipWithError("It allocates");
}

void PassOver50Records(benchmark::State& state)
{
    const auto widgets = MakeWidgets(50);
    Scheduler scheduler;
    for (const auto& widget : widgets)
        scheduler.ScheduleUpdate({*widget, &Widget::Update}, 0.0f);
    Compare(
        state, [&](int) { scheduler.Update(); },
        [&](int) {
            for (const auto& widget : widgets)
                widget->Update();
        });
}
BENCHMARK(PassOver50Records);

void SetWith10Callbacks(benchmark::State& state)
{
    const auto widgets = MakeWidgets(10);
    BindType<int> value;
    for (const auto& widget : widgets)
        value.Bind({*widget, &Widget::Show});
    value.Set(-1);
    Compare(
        state, [&](int i) { value.Set(i); },
        [&](int i) {
            for (const auto& widget : widgets)
                widget->Show(i);
        });
}
BENCHMARK(SetWith10Callbacks);

} // namespace
