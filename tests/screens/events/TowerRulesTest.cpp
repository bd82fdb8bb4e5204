/*
 * Plays the rules of a tower without its scene: the tests report throws and the pins left
 * standing, and ask whether the floor or the match is won or lost. The fixture sets up a level
 * from floors made here and sends the calls of a throw in their proper order. Time passes only
 * through the world's steps, so the floor's time limit can be reached while a ball is rolling or
 * between throws.
 */
#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "screens/events/towers/PVEMatchModule.h"

using Gameplay::PinType;
using Gameplay::PVEFrame;
using Gameplay::PVEMatchModule;
using namespace Shared::Messages::Configs;

namespace {

std::shared_ptr<PVEFrame> Floor(int32_t order, int32_t throws, int32_t seconds, const char* pins = "11,13")
{
    const auto floor = std::make_shared<PVEFrame>();
    floor->Order = order;
    floor->ThrowCount = throws;
    floor->FrameTime = seconds;
    floor->PinLayout.push_back(std::make_shared<PinTypeLayout>(PinTypeLayout{PinType::SmallPin, pins}));
    return floor;
}

class TowerRules : public testing::Test {
protected:
    TowerRules() { Engine::Clock::Reset(); }
    // The world quits while the rules, the player and the templates still exist, since members are
    // destroyed after this body.
    ~TowerRules() override { World.Quit(); }

    void Begin(std::initializer_list<std::shared_ptr<PVEFrame>> floors)
    {
        const auto level = std::make_shared<PVELevel>();
        for (const auto& floor : floors)
            level->Frames.push_back(floor);
        Rules.Setup(1, "step", level, /*isFirstPlay=*/true, Gameplay::HSVTowerType::Blue);
    }
    // Takes the indices of the pins that still stand, so an empty list means that all have fallen.
    // The rolling time passes between the release and the result, when the ball counts as on its
    // way.
    void Throw(Engine::List<int32_t> standing, float rollingSeconds = 0.0f)
    {
        Rules.OnTurnStart();
        Rules.OnThrowStart();
        Rules.OnThrowMaked();
        Wait(rollingSeconds);
        Rules.OnThrowResultEnd("", std::move(standing));
    }
    void Wait(float seconds)
    {
        for (float time = 0.0f; time < seconds; time += 0.1f)
            World.Step(0.1f);
    }

    Engine::World World;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    PVEMatchModule Rules{Player};
};

} // namespace

TEST_F(TowerRules, CountThrowsAndLetALostFloorBePlayedAgain)
{
    // The floors are given in the wrong order on purpose, and the rules have to begin with order
    // 1.
    Begin({Floor(2, 2, 0, "11"), Floor(1, 2, 0)});
    EXPECT_EQ(Rules.FramePinLayout(), "11,13") << "the lowest floor comes first";
    Throw({1});
    EXPECT_FALSE(Rules.IsFrameCompleted());
    EXPECT_FALSE(Rules.IsMatchCompleted());
    Throw(Engine::EMPTY);
    EXPECT_TRUE(Rules.IsFrameCompleted());
    EXPECT_FALSE(Rules.IsMatchCompleted());

    // The next turn moves on to the second floor, which has one pin and two throws. Both leave the
    // pin standing, so the floor is lost.
    Throw({0});
    EXPECT_EQ(Rules.FramePinLayout(), "11");
    Throw({0});
    EXPECT_TRUE(Rules.IsFrameFailed());
    EXPECT_FALSE(Rules.IsWon());
    // The reset gives back the throws and the pin of the lost floor but keeps the one floor
    // already won.
    Rules.Reset();
    EXPECT_EQ(Rules.CompletedFrames(), 1);
    EXPECT_EQ(Rules.FrameCompletedThrows(), 0);
    EXPECT_EQ(Rules.FramePinUpIndices().Count(), 1);
    Throw(Engine::EMPTY);
    EXPECT_TRUE(Rules.IsMatchCompleted());
    EXPECT_TRUE(Rules.IsWon());
}

TEST_F(TowerRules, LetTheThrowOnItsWayFinishWhenTimeRunsOut)
{
    int told = 0;
    Rules.OnFrameTimerEnded = [&] { ++told; };
    Begin({Floor(1, 0, 5), Floor(2, 0, 5), Floor(3, 0, 5)});
    // The time of 5 seconds is over before the ball arrives after 6, but the result still counts
    // and the floor is won.
    Throw(Engine::EMPTY, /*rollingSeconds=*/6.0f);
    EXPECT_TRUE(Rules.IsFrameCompleted());
    EXPECT_FALSE(Rules.IsFrameFailed());

    Throw({0}, 2.0f);
    // The throw is started but not released, so no ball is on its way. 2 seconds of rolling and 2
    // of waiting stay below 5, and the next 2 go beyond it.
    Rules.OnThrowStart();
    Wait(2.0f);
    EXPECT_FALSE(Rules.IsFrameFailed());
    Wait(2.0f);
    EXPECT_EQ(told, 1) << "only when no ball is on its way";
    EXPECT_TRUE(Rules.IsFrameFailed());
}

TEST_F(TowerRules, NumberPinsGroupByGroup)
{
    const auto floor = Floor(1, 1, 0);
    floor->PinLayout.push_back(std::make_shared<PinTypeLayout>(PinTypeLayout{PinType::BigFlashPin, "15"}));
    const Gameplay::FramePins pins = PVEMatchModule::GeneratePinDataForFrame(*floor);
    // The groups are joined in their order, and the types run parallel to the pins: two small ones
    // for 11 and 13, one big flash pin for 15.
    EXPECT_EQ(pins.Layout, "11,13,15");
    EXPECT_EQ(pins.Types, (Engine::List<PinType>{PinType::SmallPin, PinType::SmallPin, PinType::BigFlashPin}));
    const auto rack = Floor(1, 1, 0, "");
    EXPECT_EQ(PVEMatchModule::GeneratePinDataForFrame(*rack).Types.Count(), 10);
}
