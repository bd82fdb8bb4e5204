/*
 * Drives buttons with simulated touches and hand-made frames, then checks the callbacks they
 * raise, the colours they take and where they are drawn. The fixture reads one button under the
 * panel, and its handlers append a word each to Told, so a test compares a whole sequence
 * including its order. Press and Lift change the touch and then step the world, so a test sees the
 * result of a finished frame. Touches and screen size are set through static calls, which is why
 * the constructor settles both before it builds anything.
 */
#include "ui/widgets/UIButton.h"

#include <vector>

#include "engine/scene/ObjectFile.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "tests/ui/UiKitTest.h"

using namespace UISystem;
using Engine::Input;

namespace {

class UIButtonTest : public UiKitTest {
protected:
    UIButtonTest()
    {
        Input::Reset();
        Engine::Screen::SetSize(1000, 1000);
        // The button below names no style of its own; the grey here is what turns its label away
        // from #FFD34D when it is disabled.
        Files.Files["Styles/ButtonStyleDefault"] = R"({"Class": "UIButtonStyle", "DisabledColor": "#808080"})";
        Object = Engine::ReadObject(R"({"Name": "Buy", "Image": {}, "UIButton": {}, "UIButtonAnimator": {},
            "Children": [{"Name": "Label", "Label": {"Color": "#FFD34D"}}]})",
                                    "test", *Panel->Owner());
        Button = Object->FindBehaviour<UIButton>();
        Button->Command().OnSelect.Add([this](UIButton&) { Told.emplace_back("select"); });
        Button->Command().OnDeselect.Add([this](UIButton&) { Told.emplace_back("deselect"); });
        Button->Command().OnClick.Add([this](UIButton&) { Told.emplace_back("click"); });
        Step();
    }

    void Step() { World.Step(0.02f); }
    void Press(int finger)
    {
        // The middle of the 1000 by 1000 screen, where the buttons without an offset lie.
        Input::BeginTouch(finger, {500.0f, 500.0f});
        Step();
    }
    void Lift(int finger)
    {
        Input::EndTouch(finger);
        Step();
    }

    using Calls = std::vector<std::string>;

    Engine::SceneObject* Object;
    UIButton* Button;
    Calls Told;
};

TEST_F(UIButtonTest, TellsOfAPressAndAClickInsideIt)
{
    Press(1);
    Lift(1);
    EXPECT_EQ(Told, (Calls{"select", "deselect", "click"}));

    Told.clear();
    Press(1);
    // The finger leaves the button before it lifts, so the selection ends but no click follows.
    Input::MoveTouch(1, {100.0f, 100.0f});
    Step();
    Lift(1);
    EXPECT_EQ(Told, (Calls{"select", "deselect"}));

    Told.clear();
    Button->SetEnable(false);
    Press(1);
    Lift(1);
    EXPECT_TRUE(Told.empty());
}

TEST_F(UIButtonTest, TwoFingersClickOnce)
{
    Press(1);
    // The second finger lands while the first still holds the button, and must add neither a
    // second select nor a second click.
    Press(2);
    Lift(2);
    Lift(1);
    EXPECT_EQ(Told, (Calls{"select", "deselect", "click"}));
}

TEST_F(UIButtonTest, ShowsEachStateInItsColours)
{
    Files.Files["Style"] = R"({"Class": "UIButtonStyle", "SelectedColor": "#FF0000", "PressedColor": "#00FF00",
        "LockedColor": "#0000FF", "LockedTextColor": "#FFFF00", "DisabledColor": "#808080"})";
    Engine::SceneObject& object = *Engine::ReadObject(
        R"({"Name": "Tab", "Image": {"Color": "#FFFFFF"}, "UIButton": {"Style": "Style"},
            "Children": [{"Name": "Label", "Label": {"Color": "#FFFFFF"}}]})",
        "test", *Panel->Owner());
    auto& button = *object.FindBehaviour<UIButton>();
    // One button runs through all rows in turn, so each state must also replace the colours of the
    // one before. Locked is the only state with a text colour of its own; the others tint image
    // and text alike, Normal shows the white of the template, and None looks like Disabled.
    struct {
        ButtonState State;
        const char *Image, *Text;
    } cases[] = {
        {ButtonState::Normal, "#FFFFFF", "#FFFFFF"},   {ButtonState::Pressed, "#00FF00", "#00FF00"},
        {ButtonState::Selected, "#FF0000", "#FF0000"}, {ButtonState::Locked, "#0000FF", "#FFFF00"},
        {ButtonState::Disabled, "#808080", "#808080"}, {ButtonState::None, "#808080", "#808080"},
    };
    for (const auto& [state, image, text] : cases) {
        button.SetState(state);
        EXPECT_EQ(object.FindBehaviour<Engine::Graphic>()->Color(), *Engine::Color::Parse(image)) << image;
        EXPECT_EQ(button.Label()->Color(), *Engine::Color::Parse(text)) << text;
    }
}

TEST_F(UIButtonTest, GivesColoursBackAfterAState)
{
    const Engine::Color color = Button->Label()->Color();
    Button->SetState(ButtonState::Disabled);
    EXPECT_NE(Button->Label()->Color(), color);
    // A full press and lift moves the button on from the state set by hand, and the label must
    // then have its own colour again, not the grey.
    Press(1);
    Lift(1);
    EXPECT_EQ(Button->Label()->Color(), color);
}

TEST_F(UIButtonTest, SinksOntoItsLipWhilePressed)
{
    Engine::ReadObject(R"({"Name": "Play", "Rectangle": {"SizeDelta": [400, 100]}, "UIButton": {},
        "Box": {"Colors": ["#00FF00"], "Shadows": [{"Y": -10, "Color": "#008800", "Inside": true}]},
        "Children": [{"Name": "Icon", "Image": {"TakesHits": false}}]})",
                       "test", *Panel->Owner());
    struct Drawn {
        float Icon, Top, Foot, Lip;
        bool operator==(const Drawn&) const = default;
    };
    // Play is added to the panel last and its icon is drawn after its box, so the two are the last
    // items of the list. An item added behind them would break these indices.
    const auto draw = [] {
        const std::vector<Engine::DrawItem>& items = Engine::UserInterface::Current().Draw().Items;
        const Engine::DrawItem& box = items[items.size() - 2];
        const float foot = box.ToWorld.Position().y + box.Mesh->Box->Area.y;
        return Drawn{items.back().ToWorld.Position().y, foot + box.Mesh->Box->Area.w, foot,
                     box.Mesh->Box->Shadows[0].Place.y};
    };
    Step();
    const Drawn atRest = draw();
    Press(1);
    // Icon and top edge sink by 7 while the foot stays, so the box gets 7 lower. Of the 10 units
    // of the inner shadow 3 are left.
    EXPECT_EQ(draw(), (Drawn{atRest.Icon - 7.0f, atRest.Top - 7.0f, atRest.Foot, 3.0f}));
    Lift(1);
    EXPECT_EQ(draw(), atRest);
}

} // namespace
