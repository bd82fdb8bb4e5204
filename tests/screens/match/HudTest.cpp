#include "core/data/EntityTemplatesHolder.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "lane/RegisterMatchScene.h"
#include "lane/control/SlingshotModule.h"
#include "screens/match/RegisterMatchScreens.h"
#include "screens/match/famepoints/RegisterFamePoints.h"
#include "screens/match/hud/BallSelectMenu.h"
#include "screens/match/hud/FrameMonitorScreen.h"
#include "screens/match/hud/PlayerMonitorScreen.h"
#include "screens/match/hud/TurnNotifier.h"
#include "tests/content/ContentFolder.h"
#include "tests/ui/UiKitTest.h"

using namespace UISystem;
using Shared::Messages::FrameInfo;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;
using Scored = Shared::Messages::ThrowInfo::ThrowScoreType;
using enum Shared::Messages::ThrowResult;

namespace {

class HudTest : public UiKitTest {
protected:
    HudTest()
    {
        RegisterMatchScene(World.Classes());
        RegisterFamePoints(World.Classes());
        RegisterMatchScreens(World.Classes());
    }
    template <class T>
    T& Make()
    {
        return Engine::MakeDefault<T>(Panel->Owner());
    }
    void Wait(float seconds)
    {
        for (float passed = 0.0f; passed < seconds; passed += 0.02f)
            World.Step(0.02f);
    }
};

class ScoreSheetTest : public HudTest {
protected:
    using Frames = std::vector<FrameInfo>;

    ScoreSheetTest()
    {
        Sheet.OnScoreAnimationEnded.Add([this] { ++Ends; });
        Sheet.ClearMonitor();
    }
    static FrameMonitorScreen::FrameInfos Match(const Frames& player)
    {
        FrameMonitorScreen::FrameInfos infos;
        infos.Set("me", player);
        infos.Set("rival", Frames(3));
        return infos;
    }
    /// Gives the player's frames and sum as they are seen.
    std::string Text() const
    {
        std::string text;
        for (const char* name : {"Slots0", "Slots1", "Slots2"})
            for (const Engine::Label* label : Part(name).AllOnDescendants<Engine::Label>())
                text += label->Text() + (label->Text().empty() ? "" : " ");
        return text + "= " + Part("PlayerTotalScore").FindOnDescendants<Engine::Label>()->Text();
    }
    Engine::SceneObject& Part(std::string_view name) const
    {
        return *Sheet.Animator().Owner()->FindChild(std::string(name));
    }

    FrameMonitorScreen& MakeSheet()
    {
        World.Content().SetSource(&_builtInFiles);
        Engine::SceneObject& sheet =
            Engine::Instantiate(*World.Content().LoadTemplate("UI/Match/ScoreSheet"), Panel->Owner());
        return *sheet.FindBehaviour<FrameMonitorScreen>();
    }

    ContentFolder _builtInFiles;
    FrameMonitorScreen& Sheet = MakeSheet();
    int Ends = 0; ///< How often the sheet has counted everything.
};

} // namespace

TEST_F(ScoreSheetTest, CountsThrowByThrowWhatTheRulesSay)
{
    Frames frames(3);
    frames[0].AddThrowScore(10, Scored::CurrentFrame, Strike);
    frames[0].IsClosed = true;
    Sheet.ApplyLastThrowInfos(Match(frames), "me");
    EXPECT_EQ(Text(), "10 = 0") << "the points hang over their frame";
    EXPECT_EQ(Ends, 0);
    Wait(2.0f);
    EXPECT_EQ(Text(), "X = 10");
    EXPECT_EQ(Ends, 1);

    frames[0].AddThrowScore(7, Scored::ExtraFromNextOneFrame, AnyPin);
    frames[1].AddThrowScore(7, Scored::CurrentFrame, AnyPin);
    Sheet.ApplyLastThrowInfos(Match(frames), "me");
    Wait(0.1f);
    Sheet.ForceEnd(); // The player has seen enough.
    EXPECT_EQ(Text(), "X 7 = 24");
    EXPECT_EQ(Ends, 2);

    frames[0].AddThrowScore(3, Scored::ExtraFromNextOneFrame, Spare);
    frames[0].IsCompleted = true;
    frames[1].AddThrowScore(3, Scored::CurrentFrame, Spare);
    frames[1].IsClosed = true;
    Sheet.SetThrowInfos(Match(frames), "me");
    EXPECT_EQ(Text(), "20 / = 30");
    Sheet.SetThrowInfos(Match(frames), "me"); // The sheet is told the same twice.
    EXPECT_EQ(Text(), "20 / = 30");
    Frames other(3);
    other[0].AddThrowScore(12, Scored::CurrentFrame, Strike);
    Sheet.SetThrowInfos(Match(other), "me"); // Nonsense must not hold the match up.

    Sheet.ClearMonitor();
    EXPECT_EQ(Text(), "= 0");
    Sheet.SetThrowInfos(Match(frames), "me"); // The player comes back into the match.
    EXPECT_EQ(Text(), "20 / = 30");
}

TEST_F(ScoreSheetTest, MarksAFrameByWhatWasThrown)
{
    const struct {
        const char* Name;
        std::vector<std::pair<int32_t, Shared::Messages::ThrowResult>> Throws;
        bool IsClosed;
        const char* Mark;
    } cases[] = {
        {"nothing yet", {{0, Miss}}, false, "- = 0"},
        {"some", {{8, Split}}, false, "8 = 8"},
        {"a spare after a split", {{8, Split}, {2, SpareAfterSplit}}, true, "/ = 10"},
        {"nothing at all", {{0, Miss}, {0, OpenMiss}}, true, "0 = 0"},
    };
    for (const auto& [name, throws, isClosed, mark] : cases) {
        SCOPED_TRACE(name);
        Frames frames(3);
        for (const auto& [pins, result] : throws)
            frames[0].AddThrowScore(pins, Scored::CurrentFrame, result);
        frames[0].IsClosed = isClosed;
        Sheet.ClearMonitor();
        Sheet.SetThrowInfos(Match(frames), "me");
        EXPECT_EQ(Text(), mark);
    }
}

TEST_F(HudTest, ABannerLetsThePlayerThrowBeforeItIsGone)
{
    TurnNotifier& banner = Make<TurnNotifier>();
    std::string told;
    banner.SwitchToPlayerTurn([&] { told += "1"; }, [&] { told += "2"; });
    Wait(0.3f);
    banner.SwitchToOpponentTurn([&] { told += "a"; }, [&] { told += "b"; }); // The turn was skipped.
    Wait(0.45f);
    EXPECT_EQ(told, "");
    Wait(0.1f);
    EXPECT_EQ(told, "a");
    Wait(1.5f);
    EXPECT_EQ(told, "ab");
    EXPECT_FALSE(banner.Owner()->IsActive());
}

TEST_F(HudTest, OffersAsManyBallsAsThereAreAndOnlyToWhoThrows)
{
    const Client::EntityTemplatesHolder templates;
    BallSelectMenu& menu = Make<BallSelectMenu>();
    menu.Init(Engine::MakeDefault<Gameplay::Ball>(), templates, Make<Gameplay::SlingshotModule>());
    std::string told;
    menu.BallChanged.Add([&](int ball) { told += std::to_string(ball); });
    menu.OnCommandSended.Add(
        [&](const auto& command) { told += command.Type == ReplayCommandType::OpenWindow ? " opened " : " picked "; });
    const auto buttons = menu.Owner()->AllOnDescendants<BallButton>();
    const auto offer = [&](size_t count, bool isPlayerTurn) {
        told = "";
        BallSelectMenu::Balls balls = Engine::EMPTY;
        for (size_t i = 0; i < count; ++i)
            balls.push_back(std::make_shared<Gameplay::IBallChoice::MatchBallState>());
        menu.Setup(balls, isPlayerTurn);
        menu.SwitchBallSelect(true);
        menu.SwitchBallSelect(true); // The menu is open already.
    };

    offer(12, /*isPlayerTurn=*/true);
    buttons[2]->Command().OnClick.Raise(*buttons[2]);
    EXPECT_EQ(told, " opened 2 picked ");
    for (const BallButton* button : buttons)
        EXPECT_EQ(button->IsSelected(), button == buttons[2]);

    offer(1, /*isPlayerTurn=*/true);
    EXPECT_TRUE(buttons[0]->Owner()->IsActiveSelf());
    EXPECT_FALSE(buttons[1]->Owner()->IsActiveSelf());
    menu.SelectBall(1);
    EXPECT_EQ(told, " opened ");
    menu.SelectBall(0);

    offer(3, /*isPlayerTurn=*/false);
    buttons[1]->Command().OnClick.Raise(*buttons[1]);
    EXPECT_EQ(told, " opened ") << "the opponent chooses";
    const auto replay = [&](float ball) {
        menu.ApplyCommand(
            {ReplayCommandSource::PresetMonitor, ReplayCommandType::ChangePreset, ReplayCommandState::Execute, {ball}});
    };
    replay(1e20f);
    replay(-1.0f);
    EXPECT_EQ(told, " opened ");
    replay(1.0f);
    EXPECT_EQ(told, " opened 1 picked ");
}

TEST_F(HudTest, ShowsTheSignsOfAMatchBeforeThoseOfATurn)
{
    auto& signs = Make<PlayerMonitorExtraEffectHolder>();
    const auto images = signs.Owner()->AllOnDescendants<Engine::Image>();
    const auto luck = std::make_shared<Engine::Sprite>(), focus = std::make_shared<Engine::Sprite>(),
               blaster = std::make_shared<Engine::Sprite>();
    const auto shown = [&] {
        std::vector<std::shared_ptr<Engine::Sprite>> sprites;
        for (const Engine::SceneObject* child : signs.Owner()->Children())
            if (const auto* image = child->FindBehaviour<Engine::Image>(); image && child->IsActiveSelf())
                sprites.push_back(image->Sprite());
        return sprites;
    };
    signs.AddTurnExtraEffect(luck);
    signs.AddTurnExtraEffect(focus);
    signs.AddMatchExtraEffect(blaster);
    signs.AddMatchExtraEffect(blaster);
    EXPECT_EQ(shown(), (std::vector{blaster, luck, focus}));
    signs.ClearTurnEffects();
    EXPECT_EQ(shown(), std::vector{blaster});
    for (int i = 0; i < 9; ++i)
        signs.AddTurnExtraEffect(std::make_shared<Engine::Sprite>());
    EXPECT_EQ(shown().size(), images.size()) << "no place is left for the others";
}
