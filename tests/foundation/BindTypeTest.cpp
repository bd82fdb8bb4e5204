/*
 * Checks a value holder that calls its bound callbacks when the value is set. Callbacks append
 * what they receive to one string or raise a counter, so a single comparison covers which calls
 * came, in what order and with what values. Callbacks taking only the new value run before those
 * that also take the previous one, whichever was bound first.
 */
#include "foundation/BindType.h"

#include <limits>
#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "engine/base/List.h"
#include "engine/base/Text.h"

using namespace Engine;

namespace {

struct Label : Object {
    void Show(int value) { Shown += std::to_string(value) + ' '; }
    void ShowChange(int value, int prevValue)
    {
        Shown += std::to_string(prevValue) + '>' + std::to_string(value) + ' ';
    }
    std::string Shown;
};

} // namespace

TEST(BindType, TellsItsChangesInOrderOfBinding)
{
    BindType<int> value;
    Label label;
    // A silent binding is not called while binding. The other one is told the current value at
    // once, hence the lone "0 ".
    value.Bind({label, &Label::ShowChange}, /*silent=*/true);
    value.Bind({label, &Label::Show});
    EXPECT_EQ(label.Shown, "0 ");

    label.Shown.clear();
    // Setting 0 over 0 tells nobody, and neither does the second 5. The forced set tells everybody
    // and also moves the previous value on, so it reads 5>5.
    value.Set(0);
    value.Set(5);
    value.Set(5);
    value.Set(5, /*forced=*/true);
    EXPECT_EQ(label.Shown, "5 0>5 5 5>5 ");
    EXPECT_EQ(value.GetPrev(), 5);
}

TEST(BindType, DetachTakesBackOneBinding)
{
    BindType<int> value;
    Label label;
    for (int i = 0; i < 2; ++i)
        value.Bind({label, &Label::Show}, /*silent=*/true);
    value.Bind({label, &Label::ShowChange}, /*silent=*/true);
    value.Detach({label, &Label::Show});
    value.Set(1);
    EXPECT_EQ(label.Shown, "1 0>1 ");

    // This drops the callbacks that take one value. ShowChange stays bound and still reports 1>2.
    value.DetachAll();
    value.Set(2);
    EXPECT_EQ(label.Shown, "1 0>1 1>2 ");
}

TEST(BindType, KnowsWhatIsEqual)
{
    int calls = 0;
    // It accepts any number of arguments, so each Bind below has to name the delegate type it
    // becomes.
    const auto count = [&calls](auto&&...) { ++calls; };

    BindType<Text> text;
    text.Bind(ValueChangedDelegate<Text>(count), /*silent=*/true);
    text.Set(nullptr);
    text.Set(nullptr);
    EXPECT_EQ(calls, 2) << "nothing over nothing is a change";
    text.Set("a");
    text.Set(std::string("a"));
    EXPECT_EQ(calls, 3);

    calls = 0;
    BindType<float> number;
    number.Set(std::numeric_limits<float>::quiet_NaN());
    number.Bind(ValueChangedDelegate<float>(count), /*silent=*/true);
    // NaN counts as equal to NaN here. With a plain == every such set would be a change.
    number.Set(std::numeric_limits<float>::quiet_NaN());
    EXPECT_EQ(calls, 0);

    BindType<List<int>> list;
    list.Set({1});
    list.Bind(ValueChangedDelegate<List<int>>(count), /*silent=*/true);
    list.Set({1});
    EXPECT_EQ(calls, 1) << "a list set anew is another list";
}

TEST(BindType, SurvivesACallbackThatChangesOrEndsIt)
{
    auto value = std::make_unique<BindType<int>>();
    Label label;
    value->Bind([&](const int& set) {
        if (set == 1)
            value->Set(2);
    });
    value->Bind({label, &Label::Show}, /*silent=*/true);
    value->Bind({label, &Label::ShowChange}, /*silent=*/true);
    value->Set(1);
    // The inner Set(2) tells everyone first, giving "2 1>2 ". The outer pass then goes on with its
    // own 1 for Show, while ShowChange reads the state as it is by then, again 1>2.
    EXPECT_EQ(label.Shown, "2 1>2 1 1>2 ");

    label.Shown.clear();
    // This callback destroys the value in the middle of its own notification. Show was bound
    // earlier and still hears 3, but ShowChange would come later and must not be reached.
    value->Bind([&](const int&) { value.reset(); }, /*silent=*/true);
    value->Set(3);
    EXPECT_EQ(label.Shown, "3 ");
}

TEST(BindType, BindsUntilTheSubscriptionsAreCleared)
{
    Subscriptions subscriptions;
    Label label;
    BindType<int> value;
    {
        // This value ends before the subscriptions are cleared, so Clear must cope with a binding
        // whose value is gone.
        const BindType<int> brief;
        Bind(subscriptions, brief, {label, &Label::Show});
    }
    Bind(subscriptions, value, {label, &Label::Show});
    value.Set(1);
    subscriptions.Clear();
    value.Set(2);
    EXPECT_EQ(label.Shown, "0 0 1 ");
}
