#include <cmath>

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "lane/ExtraEffectHelper.h"
#include "tests/lane/GameLane.h"

using namespace Gameplay;
using Client::ExtraEffectType;
using Shared::Messages::ReplayCommand;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;
using enum Shared::Messages::Configs::ConsumableType;

namespace {

struct ExtraEffects : testing::Test {
    GameLane Game;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    std::vector<ReplayCommand> Sent;

    ExtraEffectHelper::BallStates Balls() const
    {
        ExtraEffectHelper::BallStates balls;
        for (const char* id : {"power_1", "spin_2", "newbie_3"})
            balls.push_back(std::make_shared<IBallChoice::MatchBallState>(IBallChoice::MatchBallState{id, 1}));
        return balls;
    }
    ExtraEffectType Roll(ExtraEffectHelper& helper, int32_t throwNumber)
    {
        Sent.clear();
        helper.OnCommandSended.Add([this](const ReplayCommand& command) { Sent.push_back(command); });
        helper.Prepare(Balls(), 1, throwNumber);
        helper.CalculateChances();
        return helper.EffectType().Get();
    }
};

} // namespace

TEST_F(ExtraEffects, TheFirstBallThatCanIsCriticalAndFaster)
{
    ExtraEffectHelper helper(Player, {});
    helper.OverrideCriticalChance(3.0f);
    EXPECT_EQ(Roll(helper, 1), ExtraEffectType::Critical);
    EXPECT_EQ(helper.BallTemplateId(), "power_1");
    ASSERT_EQ(Sent.size(), 2u);
    EXPECT_EQ(Sent[0].Parameters.Items(), std::vector{0.0f});
    EXPECT_EQ(Sent[1].Parameters.Items(), (std::vector{1.0f, 0.0f}));
    EXPECT_FLOAT_EQ(helper.TryModifyPlayerThrowSpeed(8.0f, "power_1"), 8.8f);
    EXPECT_FLOAT_EQ(helper.TryModifyPlayerThrowSpeed(8.0f, "spin_2"), 8.0f);

    helper.OverrideCriticalChance(0.0f);
    EXPECT_EQ(Roll(helper, 2), ExtraEffectType::None);
    EXPECT_TRUE(helper.BallTemplateId().empty());
}

TEST_F(ExtraEffects, ABoosterDecidesTheFirstThrowAndNoOther)
{
    ExtraEffectHelper helper(Player, {FirstThrowFocus, BallBlaster});
    helper.OverrideCriticalChance(1.0f);
    const int32_t total = ExtraEffectHelper::FocusEffectTotalCount();
    EXPECT_EQ(Roll(helper, 1), ExtraEffectType::Focus);
    EXPECT_EQ(ExtraEffectHelper::FocusEffectTotalCount(), total + 1);
    EXPECT_EQ(helper.GetBallStatIncrement(), 10);
    EXPECT_EQ(Roll(helper, 2), ExtraEffectType::Critical);
}

TEST_F(ExtraEffects, SwitchesOfDevelopersReachOnlyThoseWhoLive)
{
    {
        ExtraEffectHelper gone(Player, {});
    }
    ExtraEffectHelper helper(Player, {});
    helper.OverrideCriticalChance(1.0f);
    ExtraEffectHelper::IsExtraEffectsDisabled.Set(true);
    EXPECT_EQ(Roll(helper, 1), ExtraEffectType::None);
    ExtraEffectHelper::IsExtraEffectsDisabled.Set(false);
}

TEST_F(ExtraEffects, AReplaysCommandsCountWhenTheyCanBeRead)
{
    ExtraEffectHelper helper(Player, {});
    helper.Prepare(Balls(), 1, 1);
    const auto apply = [&](ReplayCommandType type, Engine::List<float> parameters,
                           ReplayCommandSource source = ReplayCommandSource::ExtraEffectHelper) {
        ReplayCommand command(source);
        command.Type = type;
        command.Parameters = std::move(parameters);
        helper.ApplyCommand(command);
        return helper.EffectType().Get();
    };
    for (const auto& broken :
         {Engine::List<float>(), {1.0f}, {NAN, 0.0f}, {17.0f, 0.0f}, {-3.0f, 0.0f}, {1.0f, INFINITY}})
        EXPECT_EQ(apply(ReplayCommandType::ExtraEffect, broken), ExtraEffectType::None);
    EXPECT_EQ(apply(ReplayCommandType::ExtraEffect, {3.0f, 0.0f}, ReplayCommandSource::AimBallWindow),
              ExtraEffectType::None);
    EXPECT_EQ(apply(ReplayCommandType::ExtraEffect, {2.0f, -1.0f}), ExtraEffectType::Focus);
    EXPECT_TRUE(helper.BallTemplateId().empty());
    EXPECT_EQ(apply(ReplayCommandType::ExtraEffect, {1.0f, 1.0f}), ExtraEffectType::Critical);
    EXPECT_EQ(helper.BallTemplateId(), "spin_2");
    apply(ReplayCommandType::BallBlaster, {1.0f});
    EXPECT_TRUE(helper.IsBallBlasterActive().Get());
}

TEST(TrackFriction, FollowsTheOilAndNeverLeavesItsRange)
{
    GameLane game;
    TrackFriction& friction = *game.World.FindBehaviour<TrackFriction>();
    const float first = friction.GetFrictionForPosition({0.0f, 0.0f, -1.0f});
    const float last = friction.GetFrictionForPosition({0.0f, 0.0f, 25.0f});
    EXPECT_FLOAT_EQ(first, 0.04f);
    EXPECT_FLOAT_EQ(last, 0.2f);
    float before = first;
    for (float z = 0.0f; z < 19.0f; z += 0.25f) {
        const float now = friction.GetFrictionForPosition({0.0f, 0.0f, z});
        EXPECT_GE(now, before - 1e-3f) << z;
        EXPECT_LE(now, last);
        before = now;
    }
    friction.SwitchBorders(true);
    const Launch wide{.Velocity = {1.5f, 0.0f, 8.0f}, .AngularVelocity = {}};
    game.Lane->SetUp();
    game.Lane->Throw(wide, 1.0f);
    while (game.Lane->TheBall().Owner()->Position().z < 17.0f)
        game.Lane->Step();
    EXPECT_LT(std::abs(game.Lane->TheBall().Owner()->Position().x), 0.53f);
}
