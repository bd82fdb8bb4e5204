#include <algorithm>
#include <cmath>
#include <limits>
#include <set>

#include <gtest/gtest.h>

#include "engine/device/Haptics.h"
#include "tests/foundation/TestLog.h"
#include "tests/lane/SlingshotGame.h"

using namespace Gameplay;
using Engine::Vector3;
using Shared::Messages::ReplayCommand;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

namespace {

/// Gives the middle of a pad on the screen.
Engine::Vector2 MiddleOf(Engine::SceneObject& pad)
{
    const auto corners = Engine::Rectangle::Of(pad).WorldCorners();
    return static_cast<Engine::Vector2>(Lerp(corners[0], corners[2], 0.5f));
}

} // namespace

TEST(Slingshot, OneFingerThrowsFromTheFirstTouchToFallenPins)
{
    SlingshotGame game;
    std::vector<ReplayCommandType> sent;
    game.Slingshot->OnCommandSended.Add([&](const ReplayCommand& command) {
        if (sent.empty() || sent.back() != command.Type)
            sent.push_back(command.Type);
    });
    game.Touch();
    EXPECT_EQ(game.Mode(), SlingshotMode::Ready);
    game.Drag(0.0f, -0.7f);
    EXPECT_EQ(game.Mode(), SlingshotMode::Aim);
    game.WaitForMiddle();
    const float shownPower = game.Slingshot->SpeedProgress().Get();
    game.Lift();
    EXPECT_EQ(game.Slingshot->ThrowStatus().Get(), SlingshotThrowStatus::Perfect);
    game.Frames(400);

    ASSERT_EQ(game.Throws.size(), 1u);
    EXPECT_NEAR(game.Throws[0], shownPower, 0.001f);
    EXPECT_LT(game.Scene->PinHolder->PinsUpCount(), 10);
    EXPECT_EQ(sent,
              (std::vector{ReplayCommandType::AimBall, ReplayCommandType::SetThrowVisual, ReplayCommandType::AimBall,
                           ReplayCommandType::ThrowBall}));
}

TEST(Slingshot, ThePerfectThrowDoesNotAlwaysFellTheSamePins)
{
    SlingshotGame game;
    std::set<std::vector<int32_t>> standing;
    for (int i = 0; i < 6; ++i) {
        game.BeginTurn();
        game.PullAndLetGoStraight(-0.95f);
        game.Frames(500);
        standing.insert(game.Scene->PinHolder->GetPinsUpIndices().Items());
    }
    EXPECT_EQ(std::set(game.Throws.begin(), game.Throws.end()).size(), 1u) << "pulled to the stop";
    EXPECT_GE(standing.size(), 3u);
}

TEST(Slingshot, AThumbAMillimetreBesideTheLessonsWayStillHits)
{
    constexpr float MILLIMETRE = 16.0f; // The pixels of a millimetre on a phone's screen.
    constexpr float SHOWN = 82.0f; // The pixels by which the lesson's hand moves over the pad.
    SlingshotGame game;
    for (const float missed : {-MILLIMETRE, 0.0f, MILLIMETRE}) {
        game.BeginTurn();
        game.Scene->PinHolder->ResetPins({6});
        const Engine::Vector2 pad = MiddleOf(*game.Slingshot->Owner()->FindChild("ControlHolder/DirectionControl/Pad"));
        Engine::Input::BeginTouch(1, pad);
        game.Frames();
        Engine::Input::MoveTouch(1, pad + Engine::Vector2{SHOWN + missed, 0.0f});
        game.Frames();
        game.Lift();
        game.PullAndLetGoStraight(-0.75f);
        game.Frames(400);
        EXPECT_EQ(game.Scene->PinHolder->PinsUpCount(), 0) << missed;
    }
}

TEST(Slingshot, ABallLetGoNeverStopsOnItsWayToTheLane)
{
    struct Case {
        const char* Name;
        float PulledTo;
        int Loft;
        float FramesASecond;
    };
    for (const auto& [name, pulledTo, loft, framesASecond] :
         {Case{"usual", -0.75f, 10, 60.0f}, Case{"slow phone", -0.75f, 10, 20.0f}, Case{"weak", -0.55f, 10, 60.0f},
          Case{"full pull, tossed high", -0.9f, 100, 60.0f}, Case{"tossed high, slow phone", -0.75f, 100, 30.0f}}) {
        SCOPED_TRACE(name);
        SlingshotGame game;
        game.Player.PlayerIngameModel().Loft.Set(loft);
        game.Touch();
        game.Drag(0.0f, pulledTo);
        game.WaitForMiddle();
        game.Lift();
        Vector3 before = game.Ball();
        float stride = 0.0f, slowest = 1.0f;
        for (int frame = 0; frame < 60 && game.Ball().z < 1.0f; ++frame) {
            game.Game.World.Step(1.0f / framesASecond);
            const float next = (game.Ball() - std::exchange(before, game.Ball())).Length();
            if (stride > 0.0f)
                slowest = std::min(slowest, next / stride);
            stride = next;
        }
        EXPECT_GT(slowest, 0.4f) << "of the way that it came in the frame before";
    }
}

TEST(Slingshot, APullKeepsItsPowerUnderARestingFingerWhoeverBegan)
{
    std::vector<float> powers;
    for (const bool isPlayerFirst : {true, false}) {
        SCOPED_TRACE(isPlayerFirst ? "the player began" : "the opponent began");
        SlingshotGame game(isPlayerFirst);
        game.BeginTurn();
        const Engine::Vector2 ball = game.OnScreen(0.0f, 0.0f);
        const Engine::Vector2 pulled = game.OnScreen(0.0f, -0.72f);
        game.Touch();
        for (int step = 1; step <= 8; ++step) {
            Engine::Input::MoveTouch(1, ball + (pulled - ball) * (static_cast<float>(step) / 8.0f));
            game.Frames();
        }
        game.Frames();
        powers.push_back(game.Slingshot->SpeedProgress().Get());
        for (int frame = 0; frame < 120; ++frame) {
            // No finger is ever quite still.
            Engine::Input::MoveTouch(1, pulled + Engine::Vector2{frame % 2 ? 1.0f : 0.0f, 0.0f});
            game.Frames();
        }
        EXPECT_NEAR(game.Slingshot->SpeedProgress().Get(), powers.back(), 0.005f);
    }
    EXPECT_GT(powers[0], 0.5f);
    EXPECT_LT(powers[0], 1.0f);
    EXPECT_NEAR(powers[0], powers[1], 0.005f);
}

TEST(Slingshot, TheLaneFollowsAFingerOnThePadAndTheThrowGoesToItsMiddle)
{
    SlingshotGame game;
    Engine::SceneObject* pad = game.Slingshot->Owner()->FindChild("ControlHolder/DirectionControl/Pad");
    ASSERT_TRUE(pad->IsActive());
    const Engine::Vector2 finger = MiddleOf(*pad);
    const Engine::Vector2 pins = game.OnScreen(0.0f, 18.0f);
    const Engine::Vector2 ball = game.OnScreen(0.0f, 0.0f);
    for (const float way : {-100.0f, 100.0f}) {
        SCOPED_TRACE(way);
        Engine::Input::BeginTouch(1, finger);
        game.Frames();
        Engine::Input::MoveTouch(1, finger + Engine::Vector2{way, 0.0f});
        game.Frames(2);
        EXPECT_GT((game.OnScreen(0.0f, 18.0f).x - pins.x) / way, 0.5f);
        EXPECT_NEAR(game.OnScreen(0.0f, 0.0f).x, ball.x, 1.0f);
        const Engine::Vector3 ahead = game.Slingshot->AimDirection() * 18.0f;
        EXPECT_NEAR(game.OnScreen(ahead.x, ahead.z).x, ball.x, 1.0f);
        Engine::Input::MoveTouch(1, finger);
        game.Frames();
        game.Lift();
    }
}

TEST(Slingshot, ThePadsStayBelowTheBallOnAScreenThatGrows)
{
    SlingshotGame game;
    Engine::SceneObject* pad = game.Slingshot->Owner()->FindChild("ControlHolder/TwistControl");
    const Engine::Vector2 below = MiddleOf(*pad) - game.OnScreen(0.0f, 0.0f);
    Engine::Screen::SetSize(1080, 2400);
    game.Frames(2);
    const Engine::Vector2 stillBelow = MiddleOf(*pad) - game.OnScreen(0.0f, 0.0f);
    EXPECT_NEAR(stillBelow.x, below.x, 1.0f);
    EXPECT_NEAR(stillBelow.y, below.y, 10.0f);
}

TEST(Slingshot, APullIsFeltAsItGrowsAndASwingingAimInTheMiddleAlone)
{
    SlingshotGame game;
    std::vector<Engine::HapticPulse>& felt = Engine::Haptics::Played();
    felt.clear();
    const Engine::SceneObject& aim = *game.Scene->SlingshotObject->ActiveRoot().Owner();
    const auto& flash = *aim.FindChild("ArrowRoot/AimCenterFX")->FindBehaviour<Engine::ParticleSystem>();
    game.Touch();
    game.Drag(0.0f, -0.7f);
    EXPECT_GE(felt.size(), 3u);
    felt.clear();
    const auto side = [&] { return Cross(game.Slingshot->AimDirection(), game.Slingshot->ThrowForce()).y; };
    int flashes = 0;
    for (int frame = 0; frame < 240; ++frame) {
        const int before = flash.ParticleCount();
        game.Frames();
        if (flash.ParticleCount() <= before)
            continue;
        ++flashes;
        EXPECT_NEAR(side(), 0.0f, 0.02f);
    }
    EXPECT_GE(flashes, 2);
    EXPECT_EQ(felt.size(), static_cast<size_t>(flashes));
}

TEST(Slingshot, AFingerThatMovesOnceAndRestsIsUnderstood)
{
    SlingshotGame game;
    game.Touch();
    Engine::Input::MoveTouch(1, game.OnScreen(game.Ball().x, -0.7f));
    game.Frames(30);
    EXPECT_EQ(game.Mode(), SlingshotMode::Aim);
    game.Lift();
    game.Frames(60);
    EXPECT_EQ(game.Throws.size(), 1u);
}

TEST(Slingshot, ASlowFingerPlacesTheBallToHalfACentimetreOnASmallScreen)
{
    SlingshotGame game;
    Engine::Screen::SetSize(360, 640);
    game.Frames(2);
    const std::pair<const char*, Engine::Vector2> ways[] = {
        {"right", {1.0f, 0.0f}}, {"left", {-1.0f, 0.0f}}, {"right and a little back", {0.9f, -0.4f}}};
    for (const auto& [name, pixel] : ways) {
        SCOPED_TRACE(name);
        const float start = game.Ball().x;
        const auto finger = static_cast<Engine::Vector2>(game.Camera->WorldToScreenPoint(game.Ball()));
        game.Touch();
        for (int pixels = 1; pixels <= 40; ++pixels) {
            const float before = game.Ball().x;
            Engine::Input::MoveTouch(1, finger + pixel * static_cast<float>(pixels));
            game.Frames();
            EXPECT_LT(std::abs(game.Ball().x - before), 0.005f) << pixels;
        }
        game.Lift();
        EXPECT_GT((game.Ball().x - start) * pixel.x, 0.05f);
    }
}

TEST(Slingshot, AFlickForwardThrowsAPulledBall)
{
    struct Case {
        const char* Name;
        Engine::Vector2 Way; ///< The pixels that the finger moves between two frames.
        bool IsThrow;
    };
    const Case cases[] = {
        {"fast", {0.0f, 90.0f}, true},
        {"too slow", {0.0f, 80.0f}, false},
        {"aslant", {100.0f, 100.0f}, true},
        {"too much to the side", {170.0f, 60.0f}, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        SlingshotGame game;
        game.Touch();
        game.Drag(0.0f, -0.7f);
        Engine::Vector2 finger = game.OnScreen(0.0f, -0.7f);
        for (int i = 0; i < 12 && game.Mode() == SlingshotMode::Aim; ++i) {
            finger = finger + c.Way;
            Engine::Input::MoveTouch(1, finger);
            game.Frames();
        }
        game.Lift();
        game.Frames(100);
        EXPECT_EQ(game.Throws.size(), c.IsThrow ? 1u : 0u);
    }
}

TEST(Slingshot, WhatIsNoThrowPutsTheBallBackForTheNextTouch)
{
    struct Case {
        const char* Name;
        void (*Play)(SlingshotGame& game);
    };
    const Case cases[] = {
        {"too weak",
         [](SlingshotGame& game) {
             game.Drag(0.0f, -0.3f);
             game.Lift();
         }},
        {"taken back",
         [](SlingshotGame& game) {
             game.Drag(0.0f, -0.7f);
             game.Drag(-0.7f, -0.2f);
             game.Lift();
         }},
        {"cancelled",
         [](SlingshotGame& game) {
             game.Drag(0.0f, -0.3f);
             Engine::Input::CancelTouch(1);
             game.Frames();
         }},
        {"a call while aiming",
         [](SlingshotGame& game) {
             game.Drag(0.0f, -0.7f);
             game.Game.World.SetPaused(true);
             game.Game.World.SetPaused(false);
             Engine::Input::CancelTouch(1);
             game.Frames();
         }},
        {"the turn is over",
         [](SlingshotGame& game) {
             game.Drag(0.0f, -0.7f);
             game.Slingshot->SwitchState(false);
             game.Lift();
             game.BeginTurn();
         }},
    };
    for (const Case& play : cases) {
        SCOPED_TRACE(play.Name);
        SlingshotGame game;
        game.Touch();
        play.Play(game);
        game.Frames(60);
        EXPECT_EQ(game.Mode(), SlingshotMode::None);
        EXPECT_TRUE(game.Throws.empty());
        EXPECT_NEAR(game.Ball().z, 0.0f, 0.01f);

        game.Touch();
        game.Drag(0.0f, -0.6f);
        game.Lift();
        game.Frames(60);
        EXPECT_EQ(game.Throws.size(), 1u);
    }
}

TEST(Slingshot, ASecondFingerChangesNothing)
{
    SlingshotGame game;
    game.Touch();
    game.Drag(0.0f, -0.9f);
    const float power = game.Slingshot->SpeedProgress().Get();
    EXPECT_GT(power, 1.0f); // This is overpower.
    Engine::Input::BeginTouch(2, game.OnScreen(0.2f, -0.3f));
    game.Frames();
    game.Drag(-0.3f, 0.0f, /*finger=*/2);
    Engine::Input::CancelTouch(2);
    game.Frames();
    EXPECT_EQ(game.Mode(), SlingshotMode::Aim);
    EXPECT_FLOAT_EQ(game.Slingshot->SpeedProgress().Get(), power);
    game.Lift();
    game.Frames(60);
    ASSERT_EQ(game.Throws.size(), 1u);
    EXPECT_NEAR(game.Throws[0], power, 0.001f);
}

TEST(Slingshot, TheBallRollsWhereTheLineShowedIt)
{
    struct Case {
        const char* Name;
        int32_t Spin;
        float LoftAngle;
        float Direction;
    };
    for (const Case& thrown : {Case{"straight", 0, 0.0f, 0.0f}, Case{"hook", 40, 0.0f, 0.2f},
                               Case{"hook to the left, tossed", -40, 4.0f, -0.2f}}) {
        SCOPED_TRACE(thrown.Name);
        SlingshotGame game;
        game.Player.BallModel().Spin.Set(thrown.Spin);
        game.Player.PlayerIngameModel().LoftAngle.Set(thrown.LoftAngle);
        game.Slingshot->SetDirectionProgress(thrown.Direction);
        game.Touch();
        game.Drag(0.0f, -0.7f);
        game.WaitForMiddle();
        game.Frames(3);
        game.WaitForMiddle();
        const std::vector<Vector3> line = game.Predictor().PredictedPath();
        ASSERT_GT(line.size(), 30u);
        game.Lift();

        const Vector3 end = line.back();
        Vector3 before = game.Ball();
        for (int i = 0; i < 400 && game.Ball().z < end.z; ++i) {
            before = game.Ball();
            game.Frames();
        }
        const Vector3 after = game.Ball();
        ASSERT_GE(after.z, end.z);
        const float x = before.x + (after.x - before.x) * (end.z - before.z) / (after.z - before.z);
        EXPECT_NEAR(x, end.x, 0.05f);
    }
}

TEST(Slingshot, APeersBadCommandIsIgnoredWithOneLine)
{
    SlingshotGame game;
    const float nan = std::numeric_limits<float>::quiet_NaN();
    const float endless = std::numeric_limits<float>::infinity();
    struct Case {
        ReplayCommandType Type;
        ReplayCommandState State;
        std::vector<float> Parameters;
    };
    for (const Case& bad : {Case{ReplayCommandType::AimBall, ReplayCommandState::Start, {0.0f, nan, 0.0f, 3.0f}},
                            Case{ReplayCommandType::AimBall, ReplayCommandState::Execute, {0.0f, 1.0f}},
                            Case{ReplayCommandType::AimBall, ReplayCommandState::Stop, {1.0f, endless}},
                            Case{ReplayCommandType::ChangeAimDirection, ReplayCommandState::Execute, {}},
                            Case{ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, {1e30f}},
                            Case{ReplayCommandType::SetThrowVisual, ReplayCommandState::Execute, {}}}) {
        TestLog log;
        ReplayCommand command(ReplayCommandSource::AimBallWindow);
        command.Type = bad.Type;
        command.State = bad.State;
        for (const float parameter : bad.Parameters)
            command.Parameters.push_back(parameter);
        game.Slingshot->ApplyCommand(command);
        EXPECT_EQ(log.Lines.size(), 1u) << static_cast<int>(bad.Type);
        EXPECT_EQ(game.Mode(), SlingshotMode::None);
    }
}

TEST(Slingshot, ARecordedThrowIsThrownAgain)
{
    SlingshotGame game;
    std::vector<ReplayCommand> record;
    game.Slingshot->OnCommandSended.Add([&](const ReplayCommand& command) { record.push_back(command); });
    game.Touch();
    game.Drag(0.0f, -0.7f);
    game.Frames(20);
    game.Lift();
    game.Frames(60);
    const std::vector<ReplayCommand> commands = record;
    game.BeginTurn();
    for (const ReplayCommand& command : commands) {
        game.Slingshot->ApplyCommand(command);
        game.Frames();
    }
    game.Frames(60);
    ASSERT_EQ(game.Throws.size(), 2u);
    EXPECT_NEAR(game.Throws[0], game.Throws[1], 0.001f);
}

TEST(TouchControl, ProgressStopsAtItsLimitsAndGoesOnFromWhereItWas)
{
    GameWorld game;
    Engine::Screen::SetSize(1000, 2000);
    Engine::SceneObject& canvas = *game.World.Create<Engine::Canvas>("Canvas").Owner();
    auto& pad = Engine::MakeDefault<TouchControl>(&canvas);
    Engine::Rectangle::Of(*pad.Owner()).SetSize({200.0f, 200.0f});
    pad.Owner()->SetActive(false);
    pad.Owner()->SetActive(true);
    game.World.Step(0.02f);
    Engine::Vector2 progress;
    int ended = 0;
    pad.OnControlMoved.Add([&](Engine::Vector2 moved) { progress = moved; });
    pad.OnControlEnded.Add([&] { ++ended; });
    const auto send = [&](void (TouchControl::*handler)(Engine::PointerEvent&), float x, int finger = 1) {
        Engine::PointerEvent event;
        event.PointerId = finger;
        event.Position = {500.0f + x, 1000.0f};
        (pad.*handler)(event);
        return progress.x;
    };
    send(&TouchControl::OnPointerDown, 0.0f);
    EXPECT_FLOAT_EQ(send(&TouchControl::OnDrag, 50.0f), 0.5f);
    EXPECT_FLOAT_EQ(send(&TouchControl::OnDrag, 150.0f), 1.0f);
    EXPECT_FLOAT_EQ(send(&TouchControl::OnDrag, 120.0f), 0.7f);
    EXPECT_FLOAT_EQ(send(&TouchControl::OnDrag, -90.0f, /*finger=*/2), 0.7f);
    send(&TouchControl::OnPointerUp, 120.0f);
    send(&TouchControl::OnPointerDown, 0.0f);
    EXPECT_FLOAT_EQ(send(&TouchControl::OnDrag, -20.0f), 0.5f);
    pad.SetProgressMask({.HorizontalPositive = 0.0f});
    EXPECT_NEAR(send(&TouchControl::OnDrag, 60.0f), 0.0f, 1e-6f);
    pad.Owner()->SetActive(false); // The pad vanishes under the finger.
    EXPECT_EQ(ended, 2);
}
