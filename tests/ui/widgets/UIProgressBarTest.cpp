/*
 * Checks that a progress bar keeps its fill between 0 and 1, writes its values as text, and runs
 * an animation up to its maximum. Both tests set values through Extension() and read them back
 * from the bar, its label or the value itself.
 */
#include "ui/widgets/UIProgressBarView.h"

#include "engine/scene/ObjectFile.h"
#include "engine/ui/Label.h"
#include "tests/ui/UiKitTest.h"

using namespace UISystem;

namespace {

class UIProgressBarTest : public UiKitTest {
protected:
    UIProgressBarTest()
        : Object(Engine::ReadObject(
              R"({"Name": "Bar", "UIProgressBarView": {"LblProgressText": "Text"}, "Children": [{"Name": "Text", "Label": {}}]})",
              "test", *Panel->Owner()))
        , Bar(Object->FindBehaviour<UIProgressBarView>())
    {
    }

    const std::string& Title() const { return Object->FindChild("Text")->FindBehaviour<Engine::Label>()->Text(); }

    // Object must stay declared before Bar, because members are initialised in this order and Bar
    // is looked up in Object.
    Engine::SceneObject* Object;
    UIProgressBarView* Bar;
};

TEST_F(UIProgressBarTest, ShowsValuesWithinItsEnds)
{
    // Only the fill is limited, not the text: 150 of 100 fills the bar to 1 but still reads
    // "150/100". A maximum of 0 counts as full.
    struct {
        float Max, Current, Progress;
        const char* Title;
    } cases[] = {
        {200.0f, 50.0f, 0.25f, "50/200"},
        {100.0f, 150.0f, 1.0f, "150/100"},
        {0.0f, 0.0f, 1.0f, "0/0"},
        {100.0f, -5.0f, 0.0f, "-5/100"},
    };
    for (const auto& [max, current, progress, title] : cases) {
        Bar->Extension().SetMaxValue(max);
        Bar->Extension().SetCurrentValue(current);
        EXPECT_EQ(Bar->Progress(), progress) << title;
        EXPECT_EQ(Title(), title);
    }
}

TEST_F(UIProgressBarTest, RunsToItsMaximumAndThenCallsTheLatestBack)
{
    // The first callback would add 100 and the second adds 1, so a final 1 proves that only the
    // latest ran, and once.
    int calls = 0;
    auto& value = Bar->Extension();
    value.SetMaxValue(200.0f);
    value.SetCurrentValue(10.0f);
    value.RunAnimatedProgress(100.0f, [&] { calls += 100; });
    value.RunAnimatedProgress(250.0f, [&] { ++calls; });
    for (int i = 0; i < 4; ++i)
        World.Step(0.1f);
    EXPECT_GT(value.CurrentValue(), 10.0f);
    EXPECT_LT(value.CurrentValue(), 200.0f);
    EXPECT_EQ(calls, 0);
    for (int i = 0; i < 6; ++i)
        World.Step(0.1f);
    EXPECT_EQ(value.CurrentValue(), 200.0f);
    EXPECT_EQ(calls, 1);
}

} // namespace
