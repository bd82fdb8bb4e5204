#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Layers.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/scene/NotifyAnimationChanged.h"
#include "foundation/scene/SceneBehaviours.h"
#include "foundation/scene/SceneHelpers.h"
#include "foundation/unused/CollisionHandler.h"
#include "foundation/unused/SceneBehaviours.h"
#include "foundation/unused/SceneHelpers.h"
#include "tests/foundation/TestLog.h"

using Engine::SceneObject;
using Utilities::MethodExtensionForCordelBehaviourTransform;

namespace {

class SceneHelpersTest : public testing::Test {
protected:
    SceneHelpersTest()
    {
        Engine::Clock::Reset();
        RegisterFoundation(world.Classes());
    }

    TestLog log;
    std::string told; ///< The end of the world still writes here, so it is declared before the world.
    Engine::World world;
};

} // namespace

TEST_F(SceneHelpersTest, SetLayersAndFindNamesakes)
{
    SceneObject& parent = world.Create("Panel");
    SceneObject& child = world.Create("Panel", &parent);
    CordelLayerHelper::SetLayer(parent, 9, /*isRecursive=*/false);
    EXPECT_EQ(child.Layer, Engine::DEFAULT_LAYER);
    CordelLayerHelper::SetLayer(parent, CordelLayerHelper::UI, /*isRecursive=*/true);
    EXPECT_EQ(child.Layer, Engine::UI_LAYER);
    EXPECT_EQ(Utilities::GameObjects::GetDuplicatedObject(child), &parent);
    EXPECT_EQ(Utilities::GameObjects::GetDuplicatedObject(parent), nullptr);
}

TEST_F(SceneHelpersTest, RollAnObjectUnderTheFinger)
{
    SceneObject& ball = world.Create("Ball");
    constexpr float QUARTER = 6.2831855f / 4.0f;
    MethodExtensionForCordelBehaviourTransform::RotateBy(ball, 0.0f, QUARTER, 1.0f);
    EXPECT_EQ(ball.Up(), Engine::Vector3::FORWARD);
    MethodExtensionForCordelBehaviourTransform::RotateBy(ball, QUARTER, 0.0f, 1.0f);
    EXPECT_EQ(ball.Up(), Engine::Vector3::FORWARD) << "about the parent's axis";
    EXPECT_EQ(ball.Right(), Engine::Vector3(0.0f, -1.0f, 0.0f));
}

TEST_F(SceneHelpersTest, TellOfSwitchingAndOfTriggers)
{
    auto& notifier = world.Create<GameObjectStateNotifier>("Button");
    notifier.OnGOEnabled.Add([&] { told += "on "; });
    notifier.OnGODisabled.Add([&] { told += "off "; });
    notifier.Owner()->SetActive(false);
    notifier.Owner()->SetActive(true);
    EXPECT_EQ(told, "off on ");

    told.clear();
    SceneObject& lane = world.Create("Lane");
    lane.AddBehaviour<Engine::BoxCollider>();
    SceneObject& gate = world.Create("Gate", &lane);
    gate.Tag = "Gate";
    gate.AddBehaviour<Engine::BoxCollider>().SetTrigger(true);
    auto& handler = gate.AddBehaviour<CollisionHandler>();
    handler.DebugMode = true;
    handler.OnCollisionEnterEvent.Add([&](SceneObject&, SceneObject& other) { told += "+" + other.Name + ' '; });
    handler.OnCollisionExitEvent.Add([&](SceneObject&, SceneObject& other) { told += "-" + other.Name + ' '; });
    SceneObject& ball = world.Create("Ball");
    ball.Tag = "Player";
    ball.AddBehaviour<Engine::RigidBody>().SetKinematic(true);
    ball.AddBehaviour<Engine::SphereCollider>();
    world.Step(0.1f);
    ball.SetPosition({0.0f, 5.0f, 0.0f});
    world.Step(0.1f);
    EXPECT_EQ(told, "+Ball -Ball ");
    EXPECT_EQ(log.Text(),
              "<b>[CollisionHandler]</b> <i>Collision between Gate and Player</i>\n"
              "<b>[CollisionHandler]</b> <i>Collision ended between Gate and Player</i>\n");
}

TEST_F(SceneHelpersTest, SwitchAnEffectOffWhenItIsOver)
{
    constexpr std::string_view EFFECT = R"({"Name": "Effect", "Active": false, "ParticleSystemDisabler": {
        "ParticleSystems": [{"ParticleSystem": {"Duration": 0.5, "StartLifetime": 0.1}},
                            {"ParticleSystem": {"Duration": 1, "StartLifetime": 1.2}}]}})";
    SceneObject& effect = *Engine::ReadObject(EFFECT, "test", world.ActiveScene());
    for (int round = 0; round < 2; ++round) {
        effect.SetActive(true);
        auto isOffAfter = [&, passed = 0.0f](float seconds) mutable {
            for (; passed < seconds - 0.01f; passed += 0.05f)
                world.Step(0.05f);
            return !effect.IsActive();
        };
        EXPECT_FALSE(isOffAfter(1.2f)) << "the last particles still live";
        EXPECT_TRUE(isOffAfter(1.4f));
    }
}

namespace {

struct Notifier final : Engine::Behaviour, IAnimationNotifier {
    void RegisterAnimationNotifier(NotifyAnimationChanged&) override { Told += "register "; }
    void UnRegisterAnimationNotifier(NotifyAnimationChanged&) override { }
    void NotifyStateEnter(NotifyAnimationChanged&, const Engine::AnimatorStateInfo& state) override
    {
        Told += state.IsName("Throw") ? "enter " : "? ";
    }
    void NotifyStateExit(NotifyAnimationChanged&, const Engine::AnimatorStateInfo&) override { Told += "exit "; }
    std::string Told;
};

} // namespace

TEST_F(SceneHelpersTest, TellOfMarkedAnimationStates)
{
    auto controller = std::make_shared<Engine::AnimatorController>();
    Engine::AnimatorState idle, marked;
    idle.Name = "Idle";
    marked.Name = "Throw";
    marked.Behaviours = {"NotifyAnimationChanged"};
    Engine::AnimatorLayer layer;
    layer.States = {idle, marked};
    controller->Layers = {layer};

    auto& animator = world.Create<Engine::Animator>("Unit");
    animator.SetController(controller);
    animator.Play("Throw");
    animator.Advance(0.0f);
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_TRUE(log.Text().starts_with("<b>Animator must contain IAnimationNotifier</b>"));

    auto& notifier = animator.Owner()->AddBehaviour<Notifier>();
    for (const char* state : {"Idle", "Throw", "Idle", "Throw"}) {
        animator.Play(state);
        animator.Advance(0.0f);
    }
    EXPECT_EQ(notifier.Told, "register enter exit enter ");
}
