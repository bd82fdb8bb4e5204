#include "screens/match/result/PostGameController.h"

#include "core/data/Localization.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Label.h"
#include "model/match/Rooms.h"
#include "model/shop/Shop.h"
#include "screens/match/result/PostGameSilverMultiplier.h"
#include "screens/match/result/RegisterMatchResult.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/foundation/TestLog.h"
#include "tests/screens/match/MatchServices.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages;
using namespace UISystem;
using Configs::ConsumableType;
using Placements::Configs::PlacementId;
using State = MatchCompleted::CompletedState;

namespace {

std::shared_ptr<Configs::RoomsConfig> Rooms()
{
    const auto room = std::make_shared<Configs::RoomGame>();
    room->RoomId = 1;
    room->WinRating = 30;
    room->LooseRating = 20;
    room->WinSilver = 7200;
    room->Audience = 1000;
    auto rooms = std::make_shared<Configs::RoomsConfig>();
    rooms->RoomsGame = {room};
    return rooms;
}

std::shared_ptr<Configs::BuyInReturnConfig> Returns()
{
    auto returns = std::make_shared<Configs::BuyInReturnConfig>();
    returns->BuyInReturnItems.push_back({.RoomId = 1, .ReturnValue = 900});
    return returns;
}

FrameInfo Frame(int32_t score)
{
    FrameInfo frame;
    frame.AddThrowScore(score, ThrowInfo::ThrowScoreType::CurrentFrame, ThrowResult::Open);
    return frame;
}

class PostGameTest : public UiKitTest {
protected:
    PostGameTest()
    {
        RegisterMatchResult(World.Classes());
        Files.Files["Assets/PostGameView.prefab"] =
            R"({"Name": "PostGameView", "Canvas": {},
                "PostGameView": {"BtnMainMenuHSVApplier": {"HsvEffect": {}}, "Loser": {"RawImage": {}}}})";
        Files.Files["UIDataCollector"] =
            R"({"Pathes": [{"Type": "PostGameController", "Path": "Assets/PostGameView.prefab"}]})";
        Services.Player->SetLastPlayerRoomId(1);
    }

    static std::shared_ptr<MatchCompleted> Result(State state)
    {
        auto result = std::make_shared<MatchCompleted>();
        result->State = state;
        result->Rewards = std::make_shared<MatchRewardsData>();
        result->Rewards->AddFollowers = 250;
        result->Rewards->FromFollowersSilver = 640;
        return result;
    }
    /// Shows the result of a match that the player has played with 9 and 8 pins against 7.
    std::shared_ptr<PostGameController> Show(bool isOfServer = true, std::vector<FrameInfo> own = {Frame(9), Frame(8)})
    {
        const auto rival = std::make_shared<PlayerMatchData>();
        rival->MetaData = std::make_shared<MatchMetaData>();
        rival->MetaData->PlayerData = std::make_shared<ShortPlayerData>();
        rival->MetaData->PlayerData->PlayerId = "rival";
        rival->MetaData->PlayerData->Rating = 10;
        PostGameMatch match;
        match.IsOfServer = isOfServer;
        match.Players = {rival};
        match.FrameInfos.Set("me", std::move(own));
        match.FrameInfos.Set("rival", {Frame(7), FrameInfo()}); // He was about to begin the next frame.
        Window = std::make_shared<PostGameController>(Services, match);
        Window->OnContinueClick.Add([this](bool skipsAd, bool isAdWatched) {
            Left += skipsAd ? "without an advertisement;" : isAdWatched ? "after a video;" : "plainly;";
        });
        WindowsPool::Instance().ShowWindow(Window, WindowLayer::Default);
        return Window;
    }
    void OpenVideos()
    {
        const auto placements = std::make_shared<Models::PlayerSharedPlacements>();
        for (const auto id : {PlacementId::SoftPostgame, PlacementId::WinRewardMultipyer}) {
            placements->Placements.push_back(std::make_shared<Placements::Placement>());
            placements->Placements.back()->Id = id;
            placements->Placements.back()->ShowsLeft = 1;
        }
        Services.Player->UpdateComponents({placements});
    }
    void TearDown() override { Window->HideWindow(); }
    static int CountOf(std::string_view text, std::string_view word)
    {
        int count = 0;
        for (size_t at = 0; (at = text.find(word, at)) != std::string_view::npos; at += word.size())
            ++count;
        return count;
    }
    static std::string TextOf(Engine::Behaviour& part, std::string_view name)
    {
        return part.Owner()->FindChild(name)->FindBehaviour<Engine::Label>()->Text();
    }

    TestConfigs Configs{{Rooms(), Returns()}};
    MatchServices Services;
    std::shared_ptr<PostGameController> Window;
    std::string Left; ///< The way on that the player chose.
};

} // namespace

TEST_F(PostGameTest, TellsWhatTheMatchDidToBothRatings)
{
    struct Case {
        const char* Name;
        State Result;
        Engine::List<ConsumableType> Boosters;
        const char* PlayerBefore;
        const char* RivalAfter;
    };
    const Case cases[] = {
        {"won, the rival had less than it costs", State::Win, {}, "70", "0"},
        {"won twice the rating", State::Win, {ConsumableType::RatingMultiplyer}, "40", "0"},
        {"lost", State::Loose, {}, "120", "40"},
        {"lost with the rating saved", State::Loose, {ConsumableType::RatingSaver}, "100", "40"},
        {"a draw", State::Draw, {ConsumableType::RatingMultiplyer}, "100", "10"},
    };
    const auto window = Show();
    for (const auto& [name, state, boosters, player, rival] : cases) {
        SCOPED_TRACE(name);
        const auto result = Result(state);
        result->UsedConsumables = boosters;
        Services.Player->SetLastMatchResult(result);
        EXPECT_EQ(TextOf(*window->LocalView()->UserPanelPlayer, "LblPreviousRating"), player);
        EXPECT_EQ(TextOf(*window->LocalView()->UserPanelPlayer, "LblCurrentRating"), "100");
        EXPECT_EQ(TextOf(*window->LocalView()->UserPanelOpponent, "LblPreviousRating"), "10") << "as the match began";
        EXPECT_EQ(TextOf(*window->LocalView()->UserPanelOpponent, "LblCurrentRating"), rival);
    }
}

TEST_F(PostGameTest, TheCoachsMatchShowsTheRatingThatComesWithHisBox)
{
    const auto result = Result(State::Win);
    result->Rewards->AddRating = 30;
    Services.Player->SetLastMatchResult(result);
    const PostGameView& view = *Show(/*isOfServer=*/false)->LocalView();
    EXPECT_EQ(TextOf(*view.UserPanelPlayer, "LblPreviousRating"), "100");
    EXPECT_EQ(TextOf(*view.UserPanelPlayer, "LblCurrentRating"), "130");
}

TEST_F(PostGameTest, WhoHadNoRatingLosesNone)
{
    const auto info = std::make_shared<Models::PlayerSharedInfo>();
    Services.Player->UpdateComponents({info});
    Services.Player->SetLastMatchResult(Result(State::Loose));
    const auto window = Show();
    EXPECT_EQ(TextOf(*window->LocalView()->UserPanelPlayer, "LblPreviousRating"), "0");
}

TEST_F(PostGameTest, ShowsScoresAndRewardsAndIsLeftOnce)
{
    Services.Player->SetLastMatchResult(Result(State::Win));
    const auto window = Show();
    PostGameView& view = *window->LocalView();
    EXPECT_EQ(TextOf(*view.ScorePanel, "PlayerTotal"), "17");
    EXPECT_EQ(TextOf(*view.ScorePanel, "OpponentTotal"), "7");
    EXPECT_EQ(TextOf(*view.ScorePanel, "OpponentSlots0"), "7");
    EXPECT_EQ(TextOf(*view.ScorePanel, "OpponentSlots1"), "0") << "has no pins yet";
    EXPECT_EQ(TextOf(*view.ScorePanel, "OpponentSlots2"), "–") << "was not played";
    EXPECT_EQ(view.PrizeBonusWithFollowers->Text(), "0") << "it is counted up before the player's eyes";
    for (int i = 0; i < 40; ++i)
        World.Step(0.05f);
    EXPECT_EQ(view.PrizeBonusWithFollowers->Text(), "7 840");
    EXPECT_EQ(view.PlayeFollowersResult->Text(), "250\n1000");
    EXPECT_FLOAT_EQ(view.FamePointsBar->Progress(), 0.25f);
    EXPECT_FALSE(view.NewOwnedChestHolder->IsActiveSelf()) << "no box was won";

    const TestLog log;
    Press(*view.BtnMainMenu);
    Press(*view.BtnMainMenu);
    EXPECT_EQ(Left, "plainly;");
    EXPECT_EQ(CountOf(log.Text(), "postmatch_continue"), 1);
}

TEST_F(PostGameTest, ShowsSilverThatComesWithoutAVictory)
{
    struct Case {
        const char* Name;
        bool IsOfServer;
        State Result;
        uint64_t Silver;
        const char* Shown; ///< The text that is shown, or null for nothing.
    };
    const Case cases[] = {
        {"won", true, State::Win, 7840, nullptr}, // The prizes are shown elsewhere.
        {"lost", true, State::Loose, 0, nullptr},
        {"a draw gives the stake back", true, State::Draw, 3600, "+3 600"},
        {"lost to the coach, who pays in any case", false, State::Win, 180, "+180"},
    };
    for (const auto& [name, isOfServer, state, silver, shown] : cases) {
        SCOPED_TRACE(name);
        const auto result = Result(state);
        result->Rewards->AddSilver = silver;
        Services.Player->SetLastMatchResult(result);
        const PostGameView& view = *Show(isOfServer, {Frame(1), Frame(1), Frame(1)})->LocalView();
        EXPECT_EQ(view.SilverWithoutVictory->IsActiveSelf(), shown != nullptr);
        if (shown) {
            EXPECT_EQ(view.LblSilverWithoutVictory->Text(), shown);
        }
        Window->HideWindow();
    }
}

TEST_F(PostGameTest, HasAWordForEachResult)
{
    Files.Files[Client::Localization::FILE_NAME] = R"({"English": {
        "PostGameWon": "won", "PostGameOpponentLeft": "alone", "PostGameLost": "lost",
        "PostGameLostClosely": "lost by {0}", "PostGameLeft": "gone", "PostGameEven": "even"}})";
    struct Case {
        State Result;
        bool IsLeft;
        const char* Message;
    };
    const Case cases[] = {{State::Win, false, "won"},          {State::Win, true, "alone"},
                          {State::Loose, false, "lost by 10"}, {State::Loose, true, "gone"},
                          {State::Draw, false, "even"},        {State::Draw, true, "gone"}};
    const auto window = Show();
    for (const auto& [state, isLeft, message] : cases) {
        const auto result = Result(state);
        result->MatchLeaved = isLeft;
        Services.Player->SetLastMatchResult(result);
        EXPECT_EQ(window->LocalView()->LblMessage->Text(), message);
    }
    window->HideWindow();
    Services.Player->SetLastMatchResult(Result(State::Loose));
    EXPECT_EQ(Show(/*isOfServer=*/false)->LocalView()->LblMessage->Text(), "gone") << "before the third frame";
    Window->HideWindow();
    Show(/*isOfServer=*/false, {Frame(9), Frame(8), Frame(0)});
    EXPECT_EQ(Window->LocalView()->LblMessage->Text(), "won") << "by the points";
}

TEST_F(PostGameTest, AVideoMultipliesWhatWasWon)
{
    OpenVideos();
    Services.Player->SetLastMatchResult(Result(State::Win));
    PostGameView& view = *Show()->LocalView();
    EXPECT_FALSE(view.BtnMainMenu->Owner()->IsActiveSelf());
    EXPECT_FALSE(view.BtnLoseAd->Owner()->IsActiveSelf());
    // The arrow is stopped a little to the left of the strip's right end.
    Engine::SceneObject* arrow =
        view.ObjSilverMultiplier->Owner()->FindOnDescendants<PostGameMultiplierHolder>()->Owner();
    arrow->FindChild("ObjArrow")->SetLocalPosition({200.0f, 0.0f, 0.0f});
    Press(*view.ObjSilverMultiplier->Owner()->FindOnDescendants<UIButton>());
    for (int frame = 0; frame < 10; ++frame)
        World.Step(0.05f);
    EXPECT_EQ(Services.Ads->Payloads, std::vector<std::string>{R"({"MultiplyerId":5})"});
    EXPECT_EQ(Left, "without an advertisement;");
}

TEST_F(PostGameTest, AVideoGivesLostSilverBack)
{
    OpenVideos();
    Services.Player->SetLastMatchResult(Result(State::Loose));
    PostGameView& view = *Show()->LocalView();
    EXPECT_FALSE(view.ObjSilverMultiplier->Owner()->IsActiveSelf());
    EXPECT_EQ(view.LblSilverFromAd->Text(), "900");
    const TestLog log;
    Press(*view.BtnLoseAd);
    EXPECT_EQ(CountOf(log.Text(), "postmatch_continue"), 0) << "told only of the plain way on";
    EXPECT_EQ(Services.Player->LastMatchData().ReturnedSilver, 900u);
    EXPECT_EQ(Left, "after a video;");
}
