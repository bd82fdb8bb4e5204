#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "lane/unused/TapJoystick.h"
#include "tests/lane/GameLane.h"

using namespace Gameplay;
using Engine::Input;
using Engine::Vector2;

namespace {

/// Gives each test a joystick in the middle of the screen, 200 wide, whose stick goes 100 to each side. Its reports are
/// written down.
struct JoystickTest : testing::Test, ITapJoystickHandler {
    GameWorld Game;
    TapJoystick* Joystick = nullptr;
    std::string Told;

    void SetUp() override
    {
        Input::Reset();
        Engine::Screen::SetSize(1000, 2000);
        Joystick = Engine::ReadObject(R"({
            "Name": "Joystick", "Rectangle": {"SizeDelta": [400, 400]},
            "TapJoystick": {
                "ImgBack": {"Rectangle": {"SizeDelta": [200, 200]}},
                "Config": {
                    "Class": "JoystickConfig", "MovedNub": false, "DeathZoneRadius": 10, "LongPressTime": 0.4,
                    "JoystickStates": [{"State": "Idle"}]
                },
                "CancelZone": "Zone"
            },
            "Children": [{"Name": "Zone", "JoystickCancelZone": {"ZoneType": "Circle"}}]
        })",
                                      "test", *Game.World.Create<Engine::Canvas>("Canvas").Owner())
                       ->FindBehaviour<TapJoystick>();
    }
    void TearDown() override { Input::Reset(); }

    std::string Play(const std::function<void()>& play)
    {
        Joystick->Init(this, 7);
        Joystick->Show();
        Told.clear();
        play();
        return Told;
    }
    void Frame(float seconds = 0.05f) { Game.World.Step(seconds); }
    void Touch(Vector2 fromMiddle, int finger = 1)
    {
        Input::BeginTouch(finger, Place(fromMiddle));
        Frame();
    }
    void Drag(Vector2 fromMiddle, int finger = 1)
    {
        Input::MoveTouch(finger, Place(fromMiddle));
        Frame();
    }
    void Lift(int finger = 1)
    {
        Input::EndTouch(finger);
        Frame();
    }
    static Vector2 Place(Vector2 fromMiddle) { return Vector2{500.0f, 1000.0f} + fromMiddle; }

    void OnTap(int, Vector2) override { Told += "tap "; }
    void OnPress(int id) override { Told += Engine::Format("press{0} ", id); }
    void OnLongPress(int) override { Told += "long "; }
    void OnMove(int, float power, Vector2 direction, bool cancelZone) override
    {
        Told += Engine::Format("move({0:0.0} {1:0} {2:0}{3}) ", power, direction.x, direction.y, cancelZone ? "!" : "");
    }
    void OnCancel(int) override { Told += "cancel "; }
    void OnRelease(int, float power, Vector2) override { Told += Engine::Format("release({0:0.0}) ", power); }
};

} // namespace

TEST_F(JoystickTest, TellsTapsFromPullsAndLongPresses)
{
    EXPECT_EQ(Play([&] {
                  Touch({});
                  Lift();
              }),
              "press7 tap ");
    EXPECT_EQ(Play([&] {
                  Touch({});
                  Drag({50.0f, 0.0f});
                  Touch({}, /*finger=*/2); // This finger is one too many.
                  Drag({0.0f, 300.0f});
                  Lift(2);
                  Lift();
              }),
              "press7 move(0.5 1 0) move(0.5 1 0) move(1.0 0 1) move(1.0 0 1) release(1.0) ");
    EXPECT_EQ(Play([&] {
                  Touch({});
                  for (int i = 0; i < 20; ++i)
                      Frame();
                  Lift();
              }),
              "press7 long release(0.0) ");
}

TEST_F(JoystickTest, ABlockOrACallEndsTheTouch)
{
    EXPECT_EQ(Play([&] {
                  Touch({});
                  Drag({50.0f, 0.0f});
                  Joystick->AddState(JoystickState::Blocked);
                  Joystick->AddState(JoystickState::Locked);
                  Drag({80.0f, 0.0f});
                  Lift();
                  Touch({});
                  Lift();
                  Joystick->RemoveState(JoystickState::Blocked);
                  Touch({});
                  Lift();
                  Joystick->RemoveState(JoystickState::Locked);
                  Touch({});
              }),
              "press7 move(0.5 1 0) cancel press7 ");
    Lift();
    EXPECT_EQ(Play([&] {
                  Touch({});
                  Drag({50.0f, 0.0f});
                  Game.World.SetPaused(true);
                  Game.World.SetPaused(false);
                  Drag({80.0f, 0.0f});
                  Lift();
              }),
              "press7 move(0.5 1 0) cancel ");
}

TEST_F(JoystickTest, AFarFingerTakesBackWhatItBegan)
{
    EXPECT_EQ(Play([&] {
                  Touch({});
                  Drag({0.0f, 440.0f});
                  Drag({0.0f, 460.0f});
                  Lift();
              }),
              "press7 move(1.0 0 1) move(1.0 0 1!) cancel ");
}
