#include "engine/base/Action.h"

#include <gtest/gtest.h>

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"

using namespace Engine;

namespace {

struct Counter : Object {
    void Increment() { ++Value; }
    void Add(int amount) { Value += amount; }
    int Value = 0;
};

struct NamedCounter : Counter {
    void Reset() { Value = 0; }
};

int freeCalls = 0;
void CountFreely() { ++freeCalls; }

} // namespace

TEST(Action, EqualsAnotherMadeOfTheSameTargetAndFunction)
{
    NamedCounter a;
    Counter b;
    const Action<> increment{a, &Counter::Increment};
    EXPECT_EQ(increment, Action<>(a, &NamedCounter::Increment));
    EXPECT_EQ(increment, Action<>(static_cast<Counter&>(a), &Counter::Increment));
    EXPECT_NE(increment, Action<>(b, &Counter::Increment));
    EXPECT_NE(increment, Action<>(a, &NamedCounter::Reset));
    EXPECT_TRUE(increment.TargetIs(&a));

    EXPECT_EQ(Action<>(CountFreely), Action<>(&CountFreely));
    EXPECT_EQ(Action<>(CountFreely).Target(), nullptr);

    const Action<> closure = [&a] { a.Increment(); };
    const Action<> copy = closure;
    EXPECT_EQ(closure, copy);
    EXPECT_NE(closure, Action<>([&a] { a.Increment(); }));
}

TEST(Action, DoesNothingAfterItsTargetDied)
{
    auto counter = std::make_unique<Counter>();
    const Delegate<void(int)> add{*counter, &Counter::Add};
    add(2);
    EXPECT_EQ(counter->Value, 2);
    counter.reset();
    add(2);
    EXPECT_TRUE(add);
}

TEST(Event, WalksTheHandlersThatWereThereWhenTheRaiseBegan)
{
    Event<> event;
    std::string order;
    Action<> first;
    first = [&] {
        order += '1';
        event.Remove(first);
        event.Add([&] { order += '3'; });
    };
    event.Add(first);
    event.Add([&] { order += '2'; });
    event.Raise();
    EXPECT_EQ(order, "12");
    event.Raise();
    EXPECT_EQ(order, "1223");
}

TEST(Event, KeepsDuplicatesUnlessItIsUnique)
{
    Counter counter;
    Event<> plain;
    UniqueEvent<> unique;
    for (int i = 0; i < 2; ++i) {
        plain.Add({counter, &Counter::Increment});
        unique.Add({counter, &Counter::Increment});
    }
    plain.Raise();
    EXPECT_EQ(counter.Value, 2);
    unique.Raise();
    EXPECT_EQ(counter.Value, 3);
}

TEST(Subscriptions, UndoWhatTheyBoundAndOutliveTheEvent)
{
    Counter counter;
    Event<int> lasting;
    Subscriptions subscriptions;
    subscriptions.Add(lasting, {counter, &Counter::Add});
    {
        Event<int> brief;
        subscriptions.Add(brief, {counter, &Counter::Add});
    }
    lasting.Raise(1);
    subscriptions.Clear();
    lasting.Raise(1);
    EXPECT_EQ(counter.Value, 1);
}
