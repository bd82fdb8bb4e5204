/*
 * Adds drawing functions to the overlay and runs frames, in which each function both draws its
 * controls and learns of clicks and typing. The functions hold the test's variables by reference,
 * so a change made between frames shows in the next pass.
 */
#include "engine/ui/Overlay.h"

#include <stdexcept>

#include "tests/engine/ui/UiTest.h"

using namespace Engine;

TEST_F(UiTest, AClickInsideAPassChangesTheRestOfIt)
{
    int page = 0;
    std::vector<std::string> drawn;
    Overlay::Current().Drawing.Add([&](Overlay& overlay) {
        overlay.IsEnabled = page > 0;
        if (overlay.Button({0, 0, 100, 50}, "less"))
            --page;
        // The switch stays as it was set, so without this line "more" would be off too while page
        // is 0.
        overlay.IsEnabled = true;
        if (overlay.Button({100, 0, 100, 50}, "more"))
            ++page;
        overlay.Text({0, 50, 100, 50}, std::to_string(page));
        drawn.push_back(std::to_string(page));
    });
    // Touches count y from the bottom of the 2000 high screen and the overlay from the top, so
    // 1980 lies 20 below the upper edge.
    Tap({50, 1980});
    EXPECT_EQ(page, 0) << "switched off";
    Tap({150, 1980});
    Frame();
    // The pass that sees the click already writes "1", as the button is asked before the text is
    // drawn.
    EXPECT_EQ(drawn, (std::vector<std::string>{"0", "0", "0", "1", "1"}));
    Press({150, 1980});
    Move({150, 1000});
    Lift();
    EXPECT_EQ(page, 1) << "released elsewhere";

    const DrawList& list = UserInterface::Current().Draw();
    ASSERT_FALSE(list.Items.empty());
    EXPECT_TRUE(list.Items.back().OnScreen);
}

TEST_F(UiTest, TextsOfTheOverlayReadTagsOnlyWhenAsked)
{
    OverlayStyle style;
    Overlay::Current().Drawing.Add([&](Overlay& overlay) { overlay.Text({0, 0, 500, 50}, "<b>ab</b>", style); });
    // The nine characters with tags unread, or only the two letters, at four vertices each.
    for (const auto& [readsTags, letters] : {std::pair(false, 9u), {true, 2u}}) {
        style.ReadsTags = readsTags;
        Frame();
        EXPECT_EQ(UserInterface::Current().Draw().Items.back().Mesh->Vertices.size(), letters * 4);
    }
}

TEST_F(UiTest, FieldsOfTheOverlayAreTypedInto)
{
    std::string text = "AddGold <value>";
    bool mustSelect = true;
    bool isShown = true;
    Overlay::Current().Drawing.Add([&](Overlay& overlay) {
        if (!isShown)
            return;
        if (overlay.FocusedField() != "input")
            overlay.Focus("input");
        // Selects "<value>", from 8 to 15, in the first pass only. Selecting again in each pass
        // would let Backspace remove all of "50".
        if (std::exchange(mustSelect, false))
            overlay.Select(text, 8, static_cast<int>(text.size()));
        overlay.Field({0, 0, 500, 50}, "input", text);
    });
    Input::Type("50");
    Frame();
    EXPECT_EQ(text, "AddGold 50");
    Input::Press(Key::Backspace);
    Frame();
    EXPECT_EQ(text, "AddGold 5");
    isShown = false;
    Frame();
    EXPECT_EQ(Overlay::Current().FocusedField(), "");
}

TEST_F(UiTest, AFaultEndsOnlyItsPass)
{
    int passes = 0;
    Overlay::Current().Drawing.Add([&](Overlay&) {
        // Only the first pass throws; the second must still come, with one entry in the log.
        if (++passes == 1)
            throw std::runtime_error("a command failed");
    });
    Frame(2);
    EXPECT_EQ(passes, 2);
    EXPECT_EQ(Logged.size(), 1u);
}
