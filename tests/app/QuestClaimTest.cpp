#include "tests/app/ImpatientTest.h"

using UISystem::ChestOpenWindowController;

namespace {

/// The player has won three quests, and looks at their list.
class QuestClaimTest : public ImpatientTest {
protected:
    static constexpr int QUESTS = 3;
    /// The end of the day on which the test plays. Until then the server draws no other quests.
    static constexpr int64_t LAST_SECOND = 1797465599;

    QuestClaimTest()
        : ImpatientTest({.Developers = true, .Events = true})
    {
        LocalServer::Json quests = LocalServer::Json::array();
        for (int i = 0; i < QUESTS; ++i)
            quests.push_back({{"$type", "Quest"},
                              {"Id", "quest" + std::to_string(i)},
                              {"TemplateId", "daily_Strikes"},
                              {"ChestTemplateId", "quest_daily_chest"},
                              {"QuestStatAttribute", "Strikes"},
                              {"State", "Completed"},
                              {"QuestType", "Default"},
                              {"ProgressCounter", 5},
                              {"TargetCounter", 5},
                              {"RewardPoints", 10},
                              {"GoldReward", 0},
                              {"SilverReward", 0},
                              {"Name", "QuestsMakeStrikes"},
                              {"FameLevel", 1},
                              {"DurationType", "Daily"},
                              {"ExpireTimestamp", LAST_SECOND}});
        Server.ChangePlayers({{"PlayerSharedQuests", {{"Quests", quests}}}});
    }
    void SetUp() override
    {
        Engine::Clock::HoldWallClock({2026, 12, 16, 12, 0, 0});
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        GoHome();
        Run.SlowDown(Server, {.Least = GetParam(), .Most = GetParam()});
        OpenList();
    }

    void OpenList()
    {
        Tap("Btn_Quest");
        Tap("BtnQuestsSection");
    }
    /// Counts the quests that promise a reward to whoever touches them.
    int Promises()
    {
        int count = 0;
        for (const auto* button : Run.World.AllBehaviours<Engine::Button>())
            count += button->Owner()->Name == "CollectBtn" && button->Owner()->IsActive();
        return count;
    }
    int Requests() const { return Server.RequestCount("GetQuestRewardRequest"); }
    /// Sees all that is in the box, and closes it in a frame that lasts so many seconds.
    void OpenBox(float lastFrame = Player::FRAME)
    {
        const auto isOpen = [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; };
        Finger.WaitFor("The box", isOpen);
        while (isOpen()) {
            if (Engine::Button* close = ClientRun::FindButton<ChestOpenWindowController>("BtnClose")) {
                close->Clicked.Raise();
                Run.World.Step(lastFrame);
            } else {
                StepOn(Finger);
            }
        }
    }
};

INSTANTIATE_TEST_SUITE_P(SecondsOfAnAnswer, QuestClaimTest, testing::Values(0.25f));

} // namespace

TEST_P(QuestClaimTest, EachTouchBringsARewardHoweverLongTheFramesAre)
{
    for (int left = QUESTS; left > 0; --left) {
        ASSERT_EQ(Promises(), left);
        Tap("CollectBtn");
        OpenBox(/*lastFrame=*/3.0f); // The points have come and gone in it.
        Finger.Wait(2.0f);
    }
    EXPECT_EQ(Promises(), 0);
    EXPECT_EQ(Requests(), QUESTS);
}

TEST_P(QuestClaimTest, AnAnswerThatComesTwiceIsOneBox)
{
    // Only the last request is sent again. The menu asks for news now, and then not for another minute.
    Run.World.Step(60.0f);
    ASSERT_TRUE(Run.RunUntilQuiet());
    Tap("CollectBtn");
    Finger.WaitFor("The box", [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; });
    Server.CutLines();
    ASSERT_TRUE(Run.Run([&] { return Requests() == 2 && !Run.Machine->NetworkLayer().IsAwaitingAnswer(); }))
        << Log.Text();
    OpenBox();
    Finger.Wait(2.0f);
    EXPECT_FALSE(ClientRun::Find<ChestOpenWindowController>());
}

TEST_P(QuestClaimTest, AClaimIsSentOnceAlsoWhenTheListIsOpenedAnew)
{
    Run.SlowDown(Server, {.Least = 10.0f, .Most = 10.0f});
    Tap("CollectBtn");
    Tap("BtnSeasonPassSection");
    Tap("BtnQuestsSection");
    Finger.Wait(0.5f);
    for (auto* button : Run.World.AllBehaviours<Engine::Button>())
        if (button->Owner()->Name == "CollectBtn" && button->IsUsable())
            button->Clicked.Raise();
    OpenBox();
    Finger.Wait(15.0f);
    EXPECT_EQ(Requests(), 1);
}
