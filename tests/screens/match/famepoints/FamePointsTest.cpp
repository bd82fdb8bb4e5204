#include "screens/match/famepoints/GameplayFamePointModule.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Label.h"
#include "screens/match/famepoints/RegisterFamePoints.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIProgressBarView.h"

using namespace UISystem;
using enum Game::Constants::FamePointsValuesTypes;

class FamePointsTest : public UiKitTest {
protected:
    FamePointsTest()
    {
        RegisterFamePoints(World.Classes());
        Module = &Engine::MakeDefault<GameplayFamePointModule>(Panel->Owner());
        Module->OnAnimationEnded = [this] { ++Ended; };
        Module->Clear();
        Module->SetMaxFP(100);
    }

    /// Shows a throw to its end. The answer is false when the end never came.
    bool Show(const GameplayFamePointModule::ThrowFamePoints& points)
    {
        Ended = 0;
        Module->ShowFP(points);
        for (int frame = 0; frame < 1000 && Ended == 0; ++frame) {
            World.Step(0.02f);
            if (const std::string source = TextOf("FpSource/LblSource"); Sources.empty() || Sources.back() != source)
                Sources.push_back(source);
        }
        return Ended == 1;
    }
    std::string TextOf(std::string_view label) const
    {
        return Module->Owner()->FindChild(label)->FindBehaviour<Engine::Label>()->Text();
    }
    float Bar(std::string_view name) const
    {
        return Module->Owner()->FindChild(name)->FindBehaviour<UIProgressBarView>()->Progress();
    }

    GameplayFamePointModule* Module;
    int Ended = 0;
    std::vector<std::string> Sources{""};
};

TEST_F(FamePointsTest, CountsTheSidesOfAThrowInOrderAndKeepsThemOnlyForAGoodResult)
{
    ASSERT_TRUE(Show({{ThrowResultSuccess, {"Strike", 20}}, {Accuracy, {"Nice", 10}}, {Speed, {"Fast", 20}}}));
    EXPECT_EQ(Sources, (std::vector<std::string>{"", "Fast", "Nice"}));
    EXPECT_EQ(TextOf("FpResult/LblResultSuccess"), "Strike");
    EXPECT_EQ(TextOf("FpCounter/LblCurrentFP"), "50");
    EXPECT_NEAR(Bar("FpBar/Progress"), 0.5f, 0.001f);

    ASSERT_TRUE(Show({{Spin, {"Wild", 30}}, {ThrowResultFail, {"Miss", 0}}}));
    EXPECT_EQ(TextOf("FpCounter/LblCurrentFP"), "50");
    EXPECT_NEAR(Bar("FpBar/FillProgress"), 0.5f, 0.001f);

    // Ten tenths of the rest are the whole rest, whatever floats make of them.
    for (int i = 0; i < 4; ++i)
        ASSERT_TRUE(Show({{Speed, {"Fast", 10}}}));
    ASSERT_TRUE(Show({{ThrowResultSuccess, {"Strike", 10}}}));
    EXPECT_EQ(TextOf("FpCounter/LblCurrentFP"), "100");
    EXPECT_EQ(Bar("FpBar/Progress"), 1.0f);
}

TEST_F(FamePointsTest, NeverKeepsTheMatchWaitingWhileItIsHidden)
{
    Module->SwitchState(false);
    Module->ShowFP({{Speed, {"Fast", 20}}});
    EXPECT_EQ(Ended, 1);
}
