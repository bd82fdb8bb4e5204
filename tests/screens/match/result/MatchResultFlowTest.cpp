#include "screens/match/result/MatchResultFlowController.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/PlayerStorage.h"
#include "model/match/MatchMessages.h"
#include "screens/match/result/RegisterMatchResult.h"
#include "tests/screens/match/MatchServices.h"
#include "tests/ui/UiKitTest.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages;
using namespace UISystem;
using State = MatchCompleted::CompletedState;

class MatchResultFlowTest : public UiKitTest {
protected:
    MatchResultFlowTest()
    {
        PlayerStorage::DeleteAll();
        RegisterMatchResult(World.Classes());
        Files.Files["Assets/MatchResultFlowView.prefab"] =
            R"({"Name": "MatchResultFlowView", "Canvas": {}, "MatchResultFlowView": {}})";
        Files.Files["UIDataCollector"] =
            R"({"Pathes": [{"Type": "MatchResultFlowController", "Path": "Assets/MatchResultFlowView.prefab"}]})";
    }

    void EndMatch(State state, int32_t followers)
    {
        auto result = std::make_shared<MatchCompleted>();
        result->MatchId = Shared::Guid::Create();
        result->State = state;
        result->Rewards = std::make_shared<MatchRewardsData>();
        result->Rewards->AddFollowers = followers;
        result->Rewards->AddSilver = 500;
        Services.Player->SetLastMatchResult(result);
    }

    /// Opens the menu, and gives the prizes that fly there, in order, until the menu may go on.
    std::string Fly(float frame)
    {
        int ended = 0;
        std::string flown;
        const auto window = std::make_shared<MatchResultFlowController>(*Services.Player, Menu);
        window->Setup(*Panel->Owner(), *Panel->Owner(), [&] { ++ended; });
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
        for (int i = 0; i < 200 && ended == 0; ++i) {
            const MatchResultFlowView& view = *window->LocalView();
            const std::pair<const char*, const CoinFlow&> flows[] = {{"followers ", *view.FollowersFlow},
                                                                     {"rating ", *view.RatingFlow},
                                                                     {"silver ", *view.SoftCurrencyFlow}};
            for (const auto& [name, flow] : flows)
                if (flow.Owner()->IsActive() && flown.find(name) == std::string::npos)
                    flown += name;
            World.Step(frame);
        }
        for (int i = 0; i < 5; ++i)
            World.Step(frame);
        EXPECT_EQ(ended, 1);
        EXPECT_FALSE(window->IsActive());
        return flown;
    }

    MatchServices Services;
    const MetaMenuObjectProvider Menu; ///< The menu's bar is hidden.
};

TEST_F(MatchResultFlowTest, LetsEachMatchsPrizesFlyOnce)
{
    struct Case {
        const char* Name;
        State Result;
        int32_t Followers;
        uint64_t ReturnedSilver;
        const char* Flown;
    };
    const Case cases[] = {
        {"won", State::Win, 64, 0, "followers rating silver "},
        {"won without followers", State::Win, 0, 0, ""},
        {"lost", State::Loose, 12, 0, "followers "},
        {"lost, silver bought back", State::Loose, 12, 900, "followers silver "},
        {"lost without followers, silver bought back", State::Loose, 0, 900, "silver "},
        {"a draw without followers", State::Draw, 0, 0, ""},
    };
    // The second time is that of a phone that stands still for a moment.
    for (const float frame : {0.05f, 0.7f})
        for (const auto& [name, state, followers, returned, flown] : cases) {
            SCOPED_TRACE(name);
            EndMatch(state, followers);
            Services.Player->LastMatchData().ReturnedSilver = returned;
            EXPECT_EQ(Fly(frame), flown);
            EXPECT_EQ(Services.Player->LastMatchData().ReturnedSilver, 0u);
            EXPECT_EQ(Fly(frame), "") << "it was seen";
        }
}

TEST_F(MatchResultFlowTest, IsOverOnceAlsoWhenSomebodyElseHidesIt)
{
    auto& counter = World.Create<Engine::Label>("Rating", Panel->Owner());
    MetaMenuObjectProvider menu;
    menu.LblRating = counter;
    // The window is hidden before the first flight, and during each of them.
    for (const int frames : {0, 5, 20, 40}) {
        SCOPED_TRACE(frames);
        EndMatch(State::Win, 64);
        int ended = 0;
        const auto window = std::make_shared<MatchResultFlowController>(*Services.Player, menu);
        window->Setup(*Panel->Owner(), *Panel->Owner(), [&] { ++ended; });
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
        for (int i = 0; i < frames; ++i)
            World.Step(0.05f);
        ASSERT_EQ(ended, 0);
        counter.SetText("on its way");
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        for (int i = 0; i < 100; ++i)
            World.Step(0.05f);
        EXPECT_EQ(ended, 1);
        EXPECT_EQ(counter.Text(), "100") << "what the player has";
    }
}
