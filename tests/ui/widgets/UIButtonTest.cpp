#include "ui/widgets/UIButton.h"

#include <vector>

#include "engine/scene/ObjectFile.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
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
    Press(2);
    Lift(2);
    Lift(1);
    EXPECT_EQ(Told, (Calls{"select", "deselect", "click"}));
}

TEST_F(UIButtonTest, GivesColoursBackAfterAState)
{
    const Engine::Color color = Button->Label()->Color();
    Button->SetState(ButtonState::Disabled);
    EXPECT_NE(Button->Label()->Color(), color);
    Press(1);
    Lift(1);
    EXPECT_EQ(Button->Label()->Color(), color);
}

} // namespace
