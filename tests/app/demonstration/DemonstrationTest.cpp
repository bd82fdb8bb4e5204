/*
 * Plays a bowling scene through simulated mouse input and checks the pin count, the list of rows
 * and that a throw can be repeated exactly. Machine puts the shared clock, input, random numbers,
 * screen and log into a fixed state; as the first base of Demonstration, it does so before
 * DemonstrationWorld loads the scene. Throw drags the ball through Input while Run steps the
 * world, and the tests then read the lane, a label or the matrices that Places collects.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "tests/app/demonstration/DemonstrationWorld.h"

using namespace Engine;

namespace {

/// What stands still before a world begins.
struct Machine {
    std::vector<std::string> Logged;

    Machine()
    {
        Clock::Reset();
        Input::Reset();
        Random::Shared() = Random(7);
        Screen::SetSize(1080, 1920);
        Log::SetSink([this](const std::string& message, const std::string&, LogType) { Logged.push_back(message); });
    }
    // The sink holds this, so it has to go before Logged does. Machine is destroyed after
    // DemonstrationWorld, so messages logged while the world closes still reach it.
    ~Machine() { Log::SetSink({}); }
};

/// The scene as a player finds it, without a picture.
struct Demonstration : Machine, DemonstrationWorld {
    Vector2 OnScreen(Vector3 place)
    {
        return static_cast<Vector2>(World.FindBehaviour<Camera>()->WorldToScreenPoint(place));
    }

    /// Every place and rotation there is, to the bit.
    std::vector<float> Places()
    {
        std::vector<float> places;
        World.ForEachActive([&](SceneObject& object) {
            const float* values = object.ToWorld().Data();
            places.insert(places.end(), values, values + 16);
            return true;
        });
        return places;
    }

    /// With the mouse, as a player does: pulls the ball back by so much, and lets go.
    void Throw(Vector3 pull)
    {
        const Vector3 ball = World.FindObject("Ball")->Position();
        Input::MoveMouse(OnScreen(ball));
        Input::Press(Key::MouseLeft);
        Run(0.1f);
        Input::MoveMouse(OnScreen(ball + pull));
        // Lets the world step with the ball pulled back before the button is released; otherwise
        // both changes would arrive in the same step.
        Run(0.1f);
        Input::Release(Key::MouseLeft);
        Run(4.5f);
    }
};

} // namespace

TEST(Demonstration, TheMouseThrowsTheBallAndTheListTellsWhatFell)
{
    Demonstration game;
    EXPECT_EQ(game.Logged, std::vector<std::string>());
    EXPECT_EQ(game.Lane().FallenPins(), 0);

    game.Throw({0.01f, 0.0f, -0.5f});
    // Kept before the next run, after which the lane counts zero again.
    const int fallen = game.Lane().FallenPins();
    EXPECT_GE(fallen, 5);
    game.Run(5.0f);
    EXPECT_EQ(game.Lane().FallenPins(), 0) << "all stand again";
    const SceneObject& rows = *game.World.FindObject("Rows");
    const std::string row = rows.Children().front()->FindBehaviour<Label>()->Text();
    EXPECT_NE(row.find(fallen == 10 ? "STRIKE" : std::to_string(fallen) + " pins"), row.npos) << row;

    // The button ends a throw that is under way.
    game.Throw({0.0f, 0.0f, -0.5f});
    EXPECT_GT(game.Lane().FallenPins(), 0);
    Input::MoveMouse(game.World.FindObject("NewPins")->FindBehaviour<Rectangle>()->WorldArea().Center());
    Input::Press(Key::MouseLeft);
    game.Run(0.05f);
    Input::Release(Key::MouseLeft);
    game.Run(0.05f);
    EXPECT_EQ(game.Lane().FallenPins(), 0);
}

TEST(Demonstration, TheSameInputsGiveTheSameSceneToTheBit)
{
    const auto play = [] {
        Demonstration game;
        game.Throw({-0.03f, 0.0f, -0.6f});
        return game.Places();
    };
    const std::vector<float> first = play();
    // Each object gives 16 floats, so this takes at least 32 objects (32 x 16 = 512).
    EXPECT_GT(first.size(), 500u);
    EXPECT_EQ(first, play());
}
