/*
 * These tests run the client's quests, season pass, quest window, banners and level shop inside a
 * running client. The first test plays a whole match against the local server, on a copy of its
 * data that makes progress quick. The others build quests and seasons with the Make helpers and
 * put them in with Change. Where a test needs an exact answer, it first takes the server's place,
 * lets the client send its request, and then hands in an answer that carries that request's id.
 * State is shared through the player's data and the config tables, so a change made while a window
 * is open reaches that window too.
 */
#include <filesystem>

#include "engine/ui/Label.h"
#include "lane/ObjectHolder.h"
#include "model/ads/AdConfigs.h"
#include "model/ads/AdMessages.h"
#include "model/quests/QuestMessages.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonMessages.h"
#include "model/season/SeasonPass.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/quests/QuestCells.h"
#include "screens/progress/quests/QuestPopup.h"
#include "screens/progress/quests/QuestTabHolder.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "screens/progress/season/SeasonPassCell.h"
#include "screens/progress/season/UnlockSeasonPassLevelPopup.h"
#include "tests/screens/progress/ProgressTest.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"

using namespace Shared::Messages::Quests;
using namespace Shared::Messages::RewardLine;
using namespace UISystem;
using Client::QuestModule;
using Engine::Text;
using Shared::Messages::FindBy;
using Shared::Messages::Entities::ChestItem;
using Shared::Messages::Models::PlayerSharedQuests;
using Shared::Messages::Models::PlayerSharedRewardLine;
using SectionType = QuestWindowController::SectionType;
using UpdateType = QuestModule::RewardPointUpdateData::UpdateType;

namespace {

/// The server's data, changed so that one match is enough for a quest, and one quest for a level.
struct QuickData {
    // Declared as a member so that the copy lives as long as the fixture. The path is handed on to
    // the server in the constructor of QuickProgressTest.
    const TemporaryFolder Folder;

    QuickData()
    {
        std::filesystem::copy("local_server/data", Folder.Path);
        const std::string file = Folder.Path + "/progress.json";
        std::string text = Engine::ReadFile(file).value();
        // The first pair is spelled out so that the type of the list can be deduced. It also turns
        // the literals into plain pointers, which lets texts of different lengths stand in one
        // list.
        for (const auto& [from, to] : {std::pair("\"QuestsPlayGames\", 3,", "\"QuestsPlayGames\", 1,"),
                                       {"\"GivingDailyQuestsCount\": 3", "\"GivingDailyQuestsCount\": 8"},
                                       {"\"RewardPoints\": 10,", "\"RewardPoints\": 400,"}}) {
            // The patterns must match the data file to the letter, spaces and commas included. If
            // one is missing, the expectation names it, and the replace after it throws
            // std::out_of_range, because npos lies beyond the end of the text. Only the first
            // place found is changed.
            const size_t place = text.find(from);
            EXPECT_NE(place, std::string::npos) << from;
            text.replace(place, std::string_view(from).size(), to);
        }
        Engine::WriteFile(file, text);
    }
};

// The order of the bases matters. C++ builds them from left to right, so the folder is copied and
// edited before ProgressTest gets its path, and it is removed only after ProgressTest is gone.
// With the bases swapped, Folder.Path would be read before Folder exists.
class QuickProgressTest : private QuickData, public ProgressTest {
protected:
    QuickProgressTest()
        : ProgressTest(Folder.Path)
    {
    }

    /// Plays against the server's rival, to the result and back. Answers whether banners told of quests on the way.
    bool PlayMatch()
    {
        // The match is requested and answered before OnMatchStart is raised, because Ask returns
        // only when nothing is awaited any more. The menu thus starts a match that the server
        // already knows.
        const auto request = std::make_shared<Shared::Messages::StartMatchRequest>();
        request->RoomID = 1;
        Ask(request);
        Run->Menu().OnMatchStart.Raise();
        EXPECT_TRUE(Run->RunUntil(CoreLoopState::Game)) << Log.Text();
        // A banner is gone again after a while, so the flag gathers what each pass of the loop
        // sees. Looking only at the end could miss it.
        bool hasSeenBanner = false;
        // The condition also does the playing: each time it is checked it tries a throw. It holds
        // once the button of the result can be pressed and a banner has been seen, so a match
        // without any banner fails here.
        EXPECT_TRUE(Run->Run([&] {
            Throw();
            hasSeenBanner |= ClientRun::Find<QuestPopupController>() != nullptr;
            const auto result = ClientRun::Find<PostGameController>();
            return result && result->LocalView()->BtnMainMenu->Enable() && hasSeenBanner;
        })) << Log.Text();
        Press(*ClientRun::Find<PostGameController>()->LocalView()->BtnMainMenu);
        // Windows may cover the way back, so they are closed again and again until the main menu
        // is the current state.
        Run->Run([&] {
            CloseWindows();
            return Run->Machine->CurrentStateType() == CoreLoopState::MainMenu;
        });
        // The menu gets some frames to open its own windows, which are then closed as well, so
        // that the caller starts with a free screen.
        Run->Frames(20);
        CloseWindows();
        return hasSeenBanner;
    }

private:
    void Throw()
    {
        const auto hud = ClientRun::Find<InGameController>();
        const auto* lane = Run->Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
        // Called at any moment of the match, so it gives up quietly unless the HUD and the lane
        // exist, both the slingshot and the ball menu are active, and the ball has no force yet.
        // The last check keeps a ball that is already thrown from being thrown again.
        if (!hud || !lane || !hud->SlingshotModule().Owner()->IsActive() || !hud->BallSelectMenu().Owner()->IsActive()
            || lane->Ball->ThrowForce() != Engine::Vector3())
            return;
        // The ball is chosen before the throw is raised, in the order in which a player does it.
        hud->BallSelectMenu().SelectBall(0);
        hud->SlingshotModule().OnBallThrow.Raise(Engine::Vector3::FORWARD);
    }
};

// Id and TemplateId are the same, so a test can find the quest by either with one text. The
// counter keeps its default and the target is 5; tests that need another target set it afterwards.
std::shared_ptr<Quest> MakeQuest(const char* id, QuestState state = QuestState::Running)
{
    auto quest = std::make_shared<Quest>();
    quest->Id = id;
    quest->TemplateId = id;
    quest->Name = "QuestsMakeStrikes";
    quest->ChestTemplateId = "quest_daily_chest";
    quest->TargetCounter = 5;
    quest->State = state;
    return quest;
}

// Makes a season whose reward line has one item for each level, so level n stands at index n - 1.
// Rewards up to the player's level wait to be claimed and the later ones are closed. MakeSeason(3,
// 2, 0) gives NotReceived, NotReceived, NotOpened, in both the free and the paid slots.
std::shared_ptr<SeasonVersion> MakeSeason(int levels, int level, int points)
{
    auto season = std::make_shared<SeasonVersion>();
    season->Id = "season_1";
    season->Level = level;
    season->RewardPoints = points;
    for (int i = 1; i <= levels; ++i) {
        const auto item = std::make_shared<RewardLineItem>();
        item->RewardLevel = i;
        // The list copies the shared pointers, not the slots, so what is written here reaches the
        // item. The slots must already be there when the item has been made.
        for (const auto& slot : {item->FreeRewardSlot, item->PaidRewardSlot}) {
            slot->RewardEnitityId = "gold_pack_tier1";
            slot->RewardCount = 1;
            slot->Status = i <= level ? RewardStatus::NotReceived : RewardStatus::NotOpened;
        }
        season->RewardLine.push_back(item);
    }
    return season;
}

/// Claims the reward of a quest, and makes the answer to it.
std::shared_ptr<GetQuestRewardResponse> Claim(QuestModule& module, const TestRouter& router, const Text& questId)
{
    // The request has to go out first, as the answer takes its id from the last request the router
    // holds. The router must therefore be in place before Claim is called. The answer is only made
    // here; the caller changes it as needed and hands it to Receive.
    module.ClaimQuestReward(questId);
    const auto answer = std::make_shared<GetQuestRewardResponse>(router.All<GetQuestRewardRequest>().back()->RequestId);
    answer->QuestId = questId;
    answer->Reward = UISystem::ChestOpenHelper::CreateChest({}, /*silver=*/10, /*gold=*/0);
    return answer;
}

// Also takes a null season, which stands for a player without one.
std::shared_ptr<PlayerSharedRewardLine> MakeRewardLine(std::shared_ptr<SeasonVersion> season)
{
    auto line = std::make_shared<PlayerSharedRewardLine>();
    line->CurrentSeason = std::move(season);
    return line;
}

} // namespace

// Follows one quest from the match to the season's reward, against the real local server. The
// quick data makes one game enough for the quest, and its points enough for at least one level.
TEST_F(QuickProgressTest, AMatchMovesAQuestWhoseRewardRaisesTheSeason)
{
    QuestModule& module = Services().QuestModule();
    EXPECT_TRUE(PlayMatch()) << "banners tell how quests moved";
    const auto quest = FindBy(module.GetQuests(), &QuestBase::TemplateId, "daily_Games");
    ASSERT_TRUE(quest);
    ASSERT_EQ(quest->State, QuestState::Completed) << Log.Text();
    EXPECT_TRUE(module.HasAnyCompletedQuests());
    const int32_t levelBefore = module.CurrentSeason()->Level;

    const auto window = std::make_shared<QuestWindowController>(Services());
    window->InitialSection = SectionType::Quests;
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    Run->Frames(5);
    // The list has cells only for the rows near the visible part, so the quest's cell may not
    // exist yet. Scrolling goes on by two rows until the cell appears or row 12 is reached.
    for (int row = 0; !window->GetQuestCell("daily_Games") && row < 12; row += 2) {
        window->LocalView()->ScrollView->ScrollToIndex(row, /*animated=*/false);
        Run->Frames(2);
    }
    auto* cell = dynamic_cast<QuestCell*>(window->GetQuestCell("daily_Games"));
    ASSERT_TRUE(cell);
    auto* button = cell->GetButtonTransform()->FindBehaviour<UIButton>();
    // Each refusal must leave the button usable, or the claim after the loop would send nothing.
    // Settle waits for the refused answer before the next fault is set.
    for (const auto& refusal : Refusals("GetQuestRewardRequest")) {
        Server.SetGameFaults(refusal);
        Press(*button);
        Settle();
    }
    Server.SetGameFaults({});
    // The expected sum starts from the silver before the claim, and the handler adds what the
    // chest in the answer holds. If the wallet got more or less than the box shows, the two would
    // differ.
    uint64_t silver = Services().PlayerData().CurrenrySilver().Get();
    const Engine::Action<const std::shared_ptr<GetQuestRewardResponse>&> onAnswer(
        [&](const auto& answer) { silver += std::dynamic_pointer_cast<ChestItem>(answer->Reward)->Silver; });
    Services().NetworkLayer().RegisterHandler<GetQuestRewardResponse>(onAnswer);
    Press(*button);
    Press(*button); // An impatient finger claims no second time.
    ASSERT_TRUE(CloseChest()) << Log.Text();
    // The handler refers to a local variable, so it is taken out before the test goes on to other
    // things.
    Services().NetworkLayer().UnRegisterHandler<GetQuestRewardResponse>(onAnswer);
    EXPECT_EQ(Services().PlayerData().CurrenrySilver().Get(), silver) << "the box shows all that comes";
    // The refused requests count as well. A second request from the double press would push the
    // number above 3.
    EXPECT_EQ(Server.RequestCount("GetQuestRewardRequest"), 3);
    EXPECT_GT(module.CurrentSeason()->Level, levelBefore);
    // The quest is looked up again by its id, because the pointer from before the claim may be an
    // older object than the one the module now holds.
    EXPECT_EQ(module.GetQuest(quest->Id)->State, QuestState::Rewarded);

    // The points fly into the bar, which then counts up to the next level.
    const std::string nextLevel = std::to_string(module.CurrentSeason()->Level + 1);
    EXPECT_TRUE(Run->Run([&] { return window->LocalView()->LblNextLevel->Text() == nextLevel; })) << Log.Text();

    // The reward of the new level is claimed once.
    window->ToSeasonPassSection();
    Run->Frames(5);
    const int32_t level = module.CurrentSeason()->Level;
    // Looks the slot up anew at each call, since an answer may bring a new season object and a
    // kept pointer would then show an old status.
    const auto slot = [&] {
        return FindBy(module.CurrentSeason()->RewardLine, &RewardLineItem::RewardLevel, level)->FreeRewardSlot;
    };
    ASSERT_EQ(slot()->Status, RewardStatus::NotReceived);
    module.ClaimSeasonPassFreeReward(level);
    ASSERT_TRUE(CloseChest()) << Log.Text();
    EXPECT_EQ(slot()->Status, RewardStatus::Received);
    Text claimed = "nothing yet";
    module.OnSeasonPassRewardClaimed.Add([&](const Text& reward) { claimed = reward; });
    // The second claim goes to the server too, and the event tells when it is over. Only then does
    // the unchanged status prove anything.
    module.ClaimSeasonPassFreeReward(level);
    EXPECT_TRUE(Run->Run([&] { return claimed == ""; })) << "the server gives it once";
    EXPECT_EQ(slot()->Status, RewardStatus::Received);
}

TEST_F(ProgressTest, TellsTheStepsInWhichClaimedPointsFillLevels)
{
    // The table is the one the client itself reads, so it is emptied and refilled in place. The
    // points are totals: level 2 begins at 100 and level 3 at 250, which makes the second step 150
    // wide.
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RewardLevelConfig>();
    config->RewardLevelTemplates.clear();
    for (const auto& [level, points] : {std::pair(1, 0), {2, 100}, {3, 250}}) {
        const auto entry = std::make_shared<RewardLevelTemplate>();
        entry->Level = level;
        entry->RewardPoints = points;
        config->RewardLevelTemplates.push_back(entry);
    }
    QuestModule& module = Services().QuestModule();
    const TestRouter& router = TakeTheServersPlace();
    // Plays a claim in the order the client meets it: the old season, then the new season from the
    // server, then the answer with the points. It returns the old season object, because that is
    // the one the module moves forward step by step while the new one is already there.
    const auto claim = [&](uint32_t points) {
        const auto before = MakeSeason(3, 1, 80);
        Change(MakeRewardLine(before));
        Change(MakeRewardLine(MakeSeason(3, 3, 250)));
        const auto answer = Claim(module, router, "quest");
        answer->FamePoints = points;
        answer->ActiveQuests = {MakeQuest("quest")};
        Receive(answer);
        EXPECT_TRUE(CloseChest());
        return before;
    };

    // Without a listener the old season is still brought up to date, but no steps are kept for a
    // bar to show.
    EXPECT_EQ(claim(200)->Level, 3) << "also while nobody looks";
    EXPECT_TRUE(module.RewardPointUpdateInfo().empty());

    module.AddRewardPointUpdateDataListener();
    const auto before = claim(200);
    EXPECT_EQ(before->Level, 3);
    // 80 and 200 would be 280, but the table ends at 250, so the points stop there.
    EXPECT_EQ(before->RewardPoints, 250) << "not beyond the last level";
    EXPECT_EQ(before->RewardLine[2]->FreeRewardSlot->Status, RewardStatus::NotReceived);
    std::vector<std::array<int32_t, 4>> steps;
    for (const auto& step : module.RewardPointUpdateInfo())
        steps.push_back({static_cast<int32_t>(step.Type), step.PrevValue, step.CurrentValue, step.LevelValue});
    // Each row holds type, previous value, current value and level width. Type 0 moves the points
    // and type 1 the level. From 80 the bar fills to 100 of 100, the level goes from 1 to 2, the
    // bar then runs from 0 to 150 of 150, since 250 - 100 = 150, and the level goes from 2 to 3.
    // The remaining 30 points make no step.
    const std::vector<std::array<int32_t, 4>> expected{
        {0, 80, 100, 100}, {1, 1, 2, 100}, {0, 0, 150, 150}, {1, 2, 3, 150}};
    EXPECT_EQ(steps, expected);
    module.RemoveRewardPointUpdateDataListener();
    EXPECT_TRUE(module.RewardPointUpdateInfo().empty());
}

// Compares two ways to the same picture: the bar after its animation has run into the last level,
// and the bar of a window freshly opened at that level. No fixed numbers are expected, only that
// both agree.
TEST_F(ProgressTest, TheBarOfTheLastLevelStaysFull)
{
    const auto window = std::make_shared<QuestWindowController>(Services());
    window->InitialSection = SectionType::Quests;
    const auto quest = MakeQuest("daily_Games", QuestState::Completed);
    const auto quests = std::make_shared<PlayerSharedQuests>();
    quests->Quests = {quest};
    Change(quests);
    Change(MakeRewardLine(MakeSeason(15, 14, 4860)));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    Run->Frames(5);
    const auto shown = [&] {
        const QuestWindowView& view = *window->LocalView();
        return std::pair(view.LblNextLevel->Text(), view.ProgressBar->Extension().CurrentValue());
    };
    Change(MakeRewardLine(MakeSeason(15, 15, 4910)));
    // The router is put in place while the arguments are evaluated, which is before Claim sends
    // its request.
    const auto answer = Claim(Services().QuestModule(), TakeTheServersPlace(), quest->Id);
    answer->FamePoints = 50;
    answer->ActiveQuests = {quest};
    Receive(answer);
    ASSERT_TRUE(CloseChest()) << Log.Text();
    // Leaves time for the points to fly and the bar to fill. Read too early, the values would be
    // those of a running animation.
    Run->Frames(100);
    const auto after = shown();
    window->HideWindow();
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    Run->Frames(5);
    EXPECT_EQ(after, shown()) << "as when it is opened anew";
}

TEST_F(ProgressTest, AnswersThatBringNothingChangeNothing)
{
    QuestModule& module = Services().QuestModule();
    int claims = 0;
    module.OnQuestRewardClaimed.Add([&](const Text&) { ++claims; });
    const auto quests = module.GetQuests();

    const TestRouter& router = TakeTheServersPlace();
    // The first reward is null and the second is an item of another type, so a cast to a chest
    // gives null in both cases. Neither may open a box or count as a claim.
    for (const auto& reward : {std::shared_ptr<Shared::Messages::Entities::GoldPackItem>(),
                               std::make_shared<Shared::Messages::Entities::GoldPackItem>()}) {
        const auto answer = Claim(module, router, "quest");
        answer->Reward = reward; // It is no chest.
        Receive(answer);
    }
    const auto refusal = Claim(module, router, "quest");
    refusal->Error = std::make_shared<Shared::Messages::BaseError>(Shared::Messages::ErrorType::QuestsException);
    Receive(refusal);
    EXPECT_FALSE(ClientRun::Find<ChestOpenWindowController>());
    EXPECT_EQ(claims, 0);
    EXPECT_EQ(module.GetQuests(), quests);

    // The season has changed in between.
    std::vector<Text> rewards;
    module.OnSeasonPassRewardClaimed.Add([&](const Text& reward) { rewards.push_back(reward); });
    // At level 2 the free reward of level 1 can be claimed, so the request really goes out.
    Change(MakeRewardLine(MakeSeason(3, 2, 0)));
    module.ClaimSeasonPassFreeReward(1);
    const auto late =
        std::make_shared<GetSeasonPassRewardResponse>(router.All<GetSeasonPassRewardRequest>().back()->RequestId);
    // MakeSeason names its season "season_1", so this answer belongs to another one. Its reward
    // must not mark a slot of the current season or open a box, though level and item would fit,
    // while its quests are still taken over.
    late->SeasonId = "season_0";
    late->RewardLevel = 1;
    late->RewardEntityId = "gold_pack_tier1";
    late->Reward = std::make_shared<ChestItem>();
    late->Quests = {MakeQuest("new")};
    Receive(late);
    EXPECT_EQ(module.CurrentSeason()->RewardLine[0]->FreeRewardSlot->Status, RewardStatus::NotReceived);
    EXPECT_FALSE(ClientRun::Find<ChestOpenWindowController>());
    EXPECT_EQ(module.GetQuests().front()->Id, "new") << "the quests are those of now";
    // The event comes exactly once even for the late answer, so whoever waits for the end of the
    // claim hears of it.
    EXPECT_EQ(rewards, std::vector<Text>{""});
}

TEST_F(ProgressTest, ForgetsSeenQuestsThatAreGone)
{
    QuestModule& module = Services().QuestModule();
    const auto give = [&](Engine::List<std::shared_ptr<QuestBase>> quests) {
        const auto component = std::make_shared<PlayerSharedQuests>();
        component->Quests = std::move(quests);
        Change(component);
    };
    // The null entry must be skipped, so three entries count as two quests.
    give({MakeQuest("a"), nullptr, MakeQuest("b")});
    EXPECT_EQ(module.QuestCount(), 2);
    EXPECT_TRUE(module.HasUnviewedQuests());
    module.AddViewedQuest("a");
    module.AddViewedQuest("b");
    EXPECT_FALSE(module.HasUnviewedQuests());
    module.SaveViewedQuests();
    give({MakeQuest("b"), MakeQuest("c")});
    EXPECT_TRUE(module.HasUnviewedQuests());
    // Both "a" and "b" were saved, and the second list no longer has "a". The stored text loses it
    // without another call of SaveViewedQuests, while "c" is new and counts as not viewed.
    EXPECT_EQ(PlayerStorage::GetString("ViewedQuests"), "b");
}

TEST_F(ProgressTest, ShowsBannersOneAfterTheOtherWhateverHidesThem)
{
    QuestModule& module = Services().QuestModule();
    // Banners left from the start of the game would come before those of the test. The queue is
    // emptied, and the frames let a banner that is still on screen go away.
    module.StopShowQuestPopup(/*clearQueue=*/true);
    Run->Frames(80);
    const auto banner = [] { return ClientRun::Find<QuestPopupController>(); };
    const auto title = [&] { return banner() ? banner()->LocalView()->Title->Text() : std::string(); };
    // The numbers are the old count, the new count and the target. The first bar thus runs from
    // 3/10 to 5/10, the second ends at 5/5, and the third has a target of 0, which must not be
    // divided by and counts as complete.
    module.TESTQuestPopup("first", 3, 5, 10);
    module.TESTQuestPopup("second", 1, 5, 5);
    module.TESTQuestPopup("third", 0, 1, 0);
    EXPECT_FALSE(banner()) << "nobody is looking";

    module.StartShowQuestPopups();
    ASSERT_EQ(title(), "first");
    // Taken once and used for the second and third banner too, so the test relies on all of them
    // using the same view.
    const auto& view = *banner()->LocalView();
    EXPECT_FLOAT_EQ(view.Bar->Progress(), 0.3f);
    Run->Frames(25);
    EXPECT_FLOAT_EQ(view.Bar->Progress(), 0.5f);
    EXPECT_FALSE(view.BackShine->IsActive());
    Run->Frames(30);
    ASSERT_EQ(title(), "second");
    Run->Frames(25);
    EXPECT_TRUE(view.BackShine->IsActive()) << "it is complete";

    // Closes the second banner from outside, before its time is up. The queue must go on from
    // there and not wait for an end that the banner itself can no longer report.
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    Run->Frames(2);
    EXPECT_EQ(title(), "third") << "the next one comes all the same";
    Run->Frames(25);
    EXPECT_TRUE(view.BackShine->IsActive());
}

TEST_F(ProgressTest, ListsQuestsByWhatThePlayerCanDo)
{
    auto done = MakeQuest("done", QuestState::Rewarded);
    auto premium = MakeQuest("premium", QuestState::Completed);
    premium->QuestType = QuestType::Premium;
    auto weekly = MakeQuest("weekly");
    weekly->DurationType = QuestDurationType::WeeklyQuest;
    // A target of 0 gives the cell's progress nothing to divide by; the cell must still be shown.
    weekly->TargetCounter = 0;
    const auto component = std::make_shared<PlayerSharedQuests>();
    component->Quests = {done, MakeQuest("running"), premium, weekly};
    Change(component);
    Change(MakeRewardLine(MakeSeason(3, 1, 0)));

    const auto window = std::make_shared<QuestWindowController>(Services());
    window->InitialSection = SectionType::Quests;
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    Run->Frames(5);
    const UIDynamicScrollView& list = *window->LocalView()->ScrollView;
    const auto rowOf = [&](const char* id) {
        // Both lookups may give null, and two nulls would compare as equal. The first check keeps
        // a row without a cell from passing for the row of a quest that has none.
        for (int i = 0; i < 12; ++i)
            if (list.GetCellForIndex(i) && list.GetCellForIndex(i) == window->GetQuestCell(id))
                return i;
        return -1;
    };
    // The list shows the title of the day, its quests, and the title of the week.
    EXPECT_EQ(rowOf("premium"), 1);
    // The component lists done, running, premium, weekly. The window puts the completed quest
    // first, the running one next and the rewarded one last, so the days' quests take rows 1 to 3,
    // and the week's title in row 4 pushes "weekly" to row 5.
    EXPECT_EQ(rowOf("running"), 2);
    EXPECT_EQ(rowOf("done"), 3);
    EXPECT_EQ(rowOf("weekly"), 5);
    EXPECT_EQ(window->InitialSection, SectionType::SeasonPass) << "for the next opening";

    // Only players who bought the season pass claim its quests.
    TestRouter& router = TakeTheServersPlace();
    const auto collect = [&](const char* id) {
        Press(*dynamic_cast<QuestCell&>(*window->GetQuestCell(id)).GetButtonTransform()->FindBehaviour<UIButton>());
    };
    // Neither press may send a request: "premium" is completed but the pass is not bought, and
    // "running" is not completed. After the pass is unlocked the same press on "premium" sends
    // one.
    collect("premium");
    collect("running");
    EXPECT_TRUE(router.All<GetQuestRewardRequest>().empty());
    const auto season = MakeSeason(3, 1, 0);
    season->PaidRewardLineUnlocked = true;
    Change(MakeRewardLine(season));
    collect("premium");
    EXPECT_EQ(router.All<GetQuestRewardRequest>().size(), 1u);
    window->HideWindow();
}

TEST_F(ProgressTest, LivesWithTablesThatHaveGaps)
{
    const auto quests = std::make_shared<PlayerSharedQuests>();
    Change(quests);
    const auto season = MakeSeason(5, 5, 100000);
    // Index 1 is level 2, which has no item at all; level 3 lacks its free slot, and the paid
    // reward of level 4 has an id no table knows. Each gap must be passed over while the rows are
    // filled.
    season->RewardLine[1] = nullptr;
    season->RewardLine[2]->FreeRewardSlot = nullptr;
    season->RewardLine[3]->PaidRewardSlot->RewardEnitityId = "nobody knows";
    // A time long past, so the season has ended and no time is left to show.
    season->ExpireTimestamp = 1;
    Change(MakeRewardLine(season));
    const auto ads = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::AdRewardLineConfig>();
    ads->RewardLineSectionCount = 0;
    ads->RewardItems.push_back(nullptr);

    const auto window = std::make_shared<QuestWindowController>(Services());
    for (const SectionType section : {SectionType::Quests, SectionType::SeasonPass}) {
        // Set before each opening, because the window goes back to the season pass section once it
        // has been shown.
        window->InitialSection = section;
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        Run->Frames(5);
        EXPECT_EQ(window->LocalView()->SeasonTimerHours->Text(), "") << "the season is over";
        EXPECT_FALSE(window->LocalView()->TimerBack->Owner()->IsActiveSelf()) << "units without digits";
        EXPECT_FALSE(window->LocalView()->NextLevelBuyHolder->Owner()->IsActive()) << "there is no next level";
        window->HideWindow();
    }
    Change(MakeRewardLine(nullptr));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // With no season the level counts as 0, so the next one is 1.
    EXPECT_EQ(window->LocalView()->LblNextLevel->Text(), "1");
    window->HideWindow();
}

TEST_F(ProgressTest, AHundredLevelsScrollLikeTen)
{
    const auto window = std::make_shared<QuestWindowController>(Services());
    std::vector<size_t> cells;
    for (const int levels : {10, 100}) {
        // The player stands in the middle, at level 5 of 10 and then 50 of 100, so the window has
        // to scroll by itself to rows 4 and 49.
        Change(MakeRewardLine(MakeSeason(levels, levels / 2, 0)));
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        Run->Frames(5);
        const QuestWindowView& view = *window->LocalView();
        cells.push_back(view.ScrollView->Owner()->AllOnDescendants<SeasonPassCell>().size());
        EXPECT_TRUE(view.ScrollView->GetCellForIndex(levels / 2 - 1)) << "the player's level is in sight";
        EXPECT_TRUE(view.NextLevelBuyHolder->Owner()->IsActive());
        view.ScrollView->ScrollToIndex(levels - 1, /*animated=*/false);
        Run->Frames(2);
        EXPECT_TRUE(view.ScrollView->GetCellForIndex(levels - 1));
        window->HideWindow();
    }
    // The number of cells must depend on the size of the view and not on the number of levels. Two
    // more are allowed, as a row may be partly in sight at either edge.
    EXPECT_LE(cells[1], cells[0] + 2);
}

TEST_F(ProgressTest, SellsOnlyLevelsThatAreLeft)
{
    // Level 7 of 10 leaves three levels, so the slots for 1 and 3 levels are offered and the one
    // for 5 is hidden.
    const auto season = MakeSeason(10, 7, 0);
    Change(MakeRewardLine(season));
    const auto wallet = std::make_shared<Shared::Messages::Models::PlayerSharedWallet>();
    wallet->Gold = 129;
    Change(wallet);
    TestRouter& router = TakeTheServersPlace();
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RewardLevelConfig>();
    const auto popup = std::make_shared<UnlockSeasonPassLevelPopupController>(Services());
    uint64_t missing = 0;
    popup->OnNotEnoughGoldToBuySeasonPassLevel.Add([&](uint64_t gold) { missing = gold; });
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    popup->Setup(config);

    const auto& slots = popup->LocalView()->Slots; // The slots sell 1 level for 50, 3 for 130 and 5 for 200.
    ASSERT_EQ(slots.size(), 3u);
    EXPECT_TRUE(slots[0]->Owner()->IsActive());
    EXPECT_TRUE(slots[1]->Owner()->IsActive());
    EXPECT_FALSE(slots[2]->Owner()->IsActive());
    // The slot costs 130 and the wallet holds 129, so the popup reports 1 missing and sends
    // nothing.
    slots[1]->OnSlotBuyButtonClick.Raise(2);
    EXPECT_EQ(missing, 1u);
    EXPECT_TRUE(router.All<BuyRewardLevelsRequest>().empty());
    const auto richer = std::make_shared<Shared::Messages::Models::PlayerSharedWallet>();
    richer->Gold = 130;
    Change(richer);
    // Gives back all the purchase requests sent so far, not just the new ones. The sizes 1, 2 and
    // 3 below therefore mean that each double press added exactly one.
    const auto buyTwice = [&] {
        slots[1]->OnSlotBuyButtonClick.Raise(2);
        slots[1]->OnSlotBuyButtonClick.Raise(2);
        return router.All<BuyRewardLevelsRequest>();
    };
    const auto id = [&] { return router.All<BuyRewardLevelsRequest>().back()->RequestId; };
    EXPECT_EQ(buyTwice().size(), 1u) << "a double tap buys once";

    const auto refusal = std::make_shared<BuyRewardLevelsResponse>(id());
    refusal->Error = std::make_shared<Shared::Messages::BaseError>(Shared::Messages::ErrorType::NotEnoughGold);
    Receive(refusal);
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(buyTwice().size(), 2u);
    // A general error is another type than the purchase's own answer, yet it must end the waiting
    // too. Otherwise the button would stay locked and the next double press would add no request.
    Receive(std::make_shared<Shared::Messages::ErrorResponse>(id()));
    EXPECT_EQ(buyTwice().size(), 3u) << "also after the server broke down";
    // Only an answer without an error closes the popup.
    Receive(std::make_shared<BuyRewardLevelsResponse>(id()));
    EXPECT_FALSE(popup->IsActive());
}
