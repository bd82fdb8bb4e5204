/*
 * Plays a user of the controls: a finger through Tap, Press, Move and Lift, a keyboard through
 * Input::Press and Input::Type, and Frame to let time pass. Listeners note what a control tells in
 * a local list or string, which is then compared with the expected notices in their order, so that
 * a missing, doubled or unwanted one shows. Points are given in the same units as the rectangles,
 * with y growing upwards. Setters that end in Silently must change the state without a notice.
 */
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

/// Allows only small letters, and at most three.
struct ThreeLetters final : TextValidator {
    // Returns the letter to insert, or 0 to refuse it, and moves the caret itself when it accepts.
    // Counting bytes is enough, as nothing but single-byte letters gets in. From "aBcde" it takes
    // a, c and d; B is no small letter and e would be the fourth.
    char32_t Validate(const std::string& text, int& caret, char32_t typed) override
    {
        if (text.size() >= 3 || typed < U'a' || typed > U'z')
            return 0;
        ++caret;
        return typed;
    }
};

// Sends whole strokes without a Frame between them, so that all of them wait for the same frame.
void PressKeys(std::initializer_list<Key> keys)
{
    for (const Key key : keys) {
        Input::Press(key);
        Input::Release(key);
    }
}

} // namespace

TEST_F(UiTest, ButtonsClickWhileTheyCanBeUsed)
{
    auto& button = Make("Button", {0, 0, 200, 100}).Owner()->AddBehaviour<Button>();
    int clicks = 0;
    button.Clicked.Add([&] { ++clicks; });
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    button.SetInteractable(false);
    Tap({50, 50});
    button.SetInteractable(true);
    auto& group = Root->AddBehaviour<CanvasGroup>();
    group.SetInteractable(false);
    // The group blocks the button without touching the button's own switch, so taking the group
    // away later needs no repair.
    EXPECT_TRUE(button.IsInteractable()) << "its own switch";
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    // A disabled group no longer counts, although it is still set to not interactable.
    group.SetEnabled(false);
    Tap({50, 50});
    EXPECT_EQ(clicks, 2);
}

TEST_F(UiTest, OfTheTogglesOfAGroupOneIsOn)
{
    auto& group = Root->AddBehaviour<ToggleGroup>();
    std::vector<Toggle*> toggles;
    std::vector<std::string> told;
    for (int i = 0; i < 3; ++i) {
        Toggle& toggle = Make(std::to_string(i), {100.0f * i, 0, 100, 100}).Owner()->AddBehaviour<Toggle>();
        toggle.SetGroup(&group);
        // The index is captured by value, as the loop variable is gone when the notice comes.
        toggle.Changed.Add([&, i](bool on) { told.push_back(std::to_string(i) + (on ? "+" : "-")); });
        toggles.push_back(&toggle);
    }
    Tap({50, 50});
    Tap({150, 50});
    // The toggle that was on tells that it is off before the new one tells that it is on.
    EXPECT_EQ(std::exchange(told, {}), (std::vector<std::string>{"0+", "0-", "1+"}));
    Tap({150, 50});
    EXPECT_TRUE(toggles[1]->IsOn()) << "the player cannot turn off the last one";
    // This also turns off the second toggle, again without a notice, as the empty list below
    // shows.
    toggles[2]->SetOnSilently(true);
    EXPECT_EQ(group.TurnedOn(), toggles[2]);
    toggles[2]->SetOnSilently(false);
    EXPECT_EQ(group.TurnedOn(), nullptr) << "code can";
    EXPECT_TRUE(told.empty());
    group.SetAllowsNone(true);
    Tap({50, 50});
    Tap({50, 50});
    EXPECT_EQ(told, (std::vector<std::string>{"0+", "0-"}));
}

TEST_F(UiTest, TextIsTypedWhereTheCaretIs)
{
    SceneObject& object = MakeDefault(ClassOf<TextInput>(), Root);
    auto& input = *object.FindBehaviour<TextInput>();
    Rectangle::Of(object).SetSize({400, 80});
    std::string told;
    const auto tell = [&](const char* name) {
        return [&told, name](const std::string& text) { told += std::string(name) + ":" + text + " "; };
    };
    input.Selected.Add(tell("selected"));
    input.Changed.Add(tell("changed"));
    input.Submitted.Add(tell("submitted"));
    input.Ended.Add(tell("ended"));

    // No field has the focus yet, so this text goes nowhere and must not turn up later.
    Input::Type("lost");
    Frame();
    Tap({500, 1000});
    EXPECT_TRUE(input.IsFocused());
    // The literal is split because b is a hexadecimal digit and would otherwise be read as part of
    // the escape before it.
    Input::Type("a\xF0\x9F\x98\x80"
                "b");
    Frame();
    EXPECT_EQ(input.Caret(), 4) << "an emoji counts as two";
    // Left goes from 4 to 3, and Backspace then removes both units of the emoji at once, which
    // leaves "ab" with the caret at 1.
    PressKeys({Key::Left, Key::Backspace});
    Frame();
    // Letters and keys must be handled in the order they came: d makes "adb", Backspace "ab" and c
    // "acb". If all letters went first, Backspace would take the c and leave "adb".
    Input::Type("d");
    PressKeys({Key::Backspace});
    Input::Type("c"); // The letter comes in the same frame as the key before it.
    Frame();
    EXPECT_EQ(input.Text(), "acb");
    EXPECT_EQ(input.TextLabel()->Text(), "acb\u200B");
    // The x replaces the two selected letters, so "acb" becomes "xb". Home and Delete then take
    // the x away.
    input.Select(0, 2);
    Input::Type("x");
    Frame();
    PressKeys({Key::Home, Key::Delete, Key::Enter});
    Frame();
    EXPECT_EQ(input.Text(), "b");
    EXPECT_FALSE(input.IsFocused());
    EXPECT_EQ(told,
              "selected: changed:a changed:a\xF0\x9F\x98\x80 changed:a\xF0\x9F\x98\x80"
              "b changed:ab changed:adb changed:ab changed:acb changed:xb changed:b submitted:b ended:b ");

    told.clear();
    input.Focus();
    Tap({10, 10});
    // Losing the focus ends the input but does not submit it.
    EXPECT_EQ(told, "selected:b ended:b ") << "a press elsewhere takes the keyboard away";
}

TEST_F(UiTest, FieldsRefuseWhatDoesNotBelong)
{
    struct Case {
        const char* Name;
        TextContent Content;
        // Zero means no limit. The limit counts units as the caret does: with 3, "ab" leaves one
        // unit free, so the emoji, which needs two, is refused and c still fits.
        int Limit;
        const char* Typed;
        const char* Text;
    };
    const Case cases[] = {
        {"limit", TextContent::Standard, 4, "hello\n", "hell"},
        {"limit in units", TextContent::Standard, 3,
         "ab\xF0\x9F\x98\x80"
         "c",
         "abc"},
        {"whole number", TextContent::Integer, 0, "-1-2.a3", "-123"},
        {"decimal", TextContent::Decimal, 0, "1.5.2", "1.52"},
        {"validator", TextContent::Custom, 0, "aBcde", "acd"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        auto& input = *MakeDefault(ClassOf<TextInput>(), Root).FindBehaviour<TextInput>();
        input.SetContent(c.Content);
        input.SetCharacterLimit(c.Limit);
        // Every case gets the validator, but only Custom content asks it; otherwise "hello" would
        // stop after three letters.
        input.SetValidator(std::make_shared<ThreeLetters>());
        input.Type(c.Typed);
        EXPECT_EQ(input.Text(), c.Text);
    }
}

TEST_F(UiTest, ListsAreScrolledByDragBarAndCode)
{
    SceneObject& object = MakeDefault(ClassOf<ScrollView>(), Root);
    auto& view = *object.FindBehaviour<ScrollView>();
    Rectangle::Of(object).SetSize({400, 400});
    view.Content()->SetHeight(1000);
    Frame();
    // The position runs from 1 at the top to 0 at the bottom.
    EXPECT_EQ(view.Position(), (Vector2{0, 1})) << "at the top";

    Press({500, 900});
    Move({500, 1050});
    Move({500, 1200});
    // The first move only starts the drag. The content follows from there, 1200 - 1050 = 150, and
    // not from the press, which would give 300.
    EXPECT_NEAR(view.Content()->AnchoredY(), 150, 1) << "from where the drag began";
    Lift();
    Frame(20);
    EXPECT_GT(view.Content()->AnchoredY(), 200) << "it runs on";
    Frame(500);
    EXPECT_GE(view.Position().y, 0.0f);
    view.GoToTop();
    EXPECT_NEAR(view.Content()->AnchoredY(), 0, 0.01f);

    Press({500, 1100});
    Move({500, 1000});
    Move({500, 900});
    // The finger goes down by 100 after the drag began, but beyond the end the content follows by
    // less than that, and it comes back once it is let go.
    EXPECT_LT(view.Content()->AnchoredY(), -10) << "pulled beyond its end";
    EXPECT_GT(view.Content()->AnchoredY(), -100);
    Lift();
    Frame(100);
    EXPECT_NEAR(view.Content()->AnchoredY(), 0, 0.1f);
}

TEST_F(UiTest, ScrollBarsTellTheirValue)
{
    SceneObject& object = MakeDefault(ClassOf<ScrollBar>(), Root);
    auto& bar = *object.FindBehaviour<ScrollBar>();
    Rectangle::Of(object).SetSize({400, 40});
    std::vector<float> told;
    bar.Changed.Add([&](float value) { told.push_back(value); });
    bar.SetSize(0.5f);
    bar.SetValue(0.5f);
    bar.SetValue(0.5f);
    bar.SetValueSilently(0.0f);
    // Setting the same value again tells nothing.
    EXPECT_EQ(std::exchange(told, {}), std::vector<float>{0.5f});
    Press({350, 1000});
    // The handle covers half of the 400 units, so 200 are left for it to move in, and a drag of 50
    // from value 0 gives 50 / 200 = 0.25.
    Move({400, 1000});
    Lift();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_NEAR(told[0], 0.25f, 0.001f) << "a quarter of the track is half of the way";
}

TEST_F(UiTest, ADropDownShowsWhatIsChosen)
{
    SceneObject& object = MakeDefault(ClassOf<DropDown>(), Root);
    auto& menu = *object.FindBehaviour<DropDown>();
    Rectangle::Of(object).SetSize({300, 50});
    std::vector<int> told;
    menu.Changed.Add([&](int index) { told.push_back(index); });
    menu.SetOptions({"one", "two", "three"});
    menu.SetIndexSilently(2);
    EXPECT_EQ(menu.Chosen(), "three");
    Tap({500, 1000});
    ASSERT_TRUE(menu.IsOpen());
    // The menu's middle is at 1000, and each 50 goes down by one row.
    Tap({500, 1000 - 50 - 50}); // This is the second option below the menu.
    EXPECT_FALSE(menu.IsOpen());
    EXPECT_EQ(told, std::vector<int>{1});
    EXPECT_EQ(menu.Chosen(), "two");

    Tap({500, 1000});
    Tap({10, 10});
    EXPECT_FALSE(menu.IsOpen()) << "a click elsewhere closes it";
    EXPECT_EQ(menu.Index(), 1);
    // The index was 1, which an empty list does not have; the menu must then show nothing and stay
    // closed.
    menu.SetOptions({});
    Tap({500, 1000});
    EXPECT_FALSE(menu.IsOpen());
    EXPECT_EQ(menu.Chosen(), "");
}
