/*
 * Checks the loading window and the record of the room that was practised. The fixture describes
 * the prefab in memory and links it to the controller, so the first test can show the window
 * through WindowsPool and feed it fractions. The second test needs no window and works on
 * PracticeModule alone.
 */
#include "screens/match/MatchLoadingController.h"

#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "screens/match/PracticeModule.h"
#include "screens/match/rooms/RegisterRooms.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;

class MatchLoadingTest : public UiKitTest {
protected:
    MatchLoadingTest()
    {
        RegisterRooms(World.Classes());
        Files.Files["Assets/MatchLoadingView.prefab"] = R"({
            "Name": "MatchLoadingView", "Canvas": {}, "MatchLoadingView": {}, "Children": [
                {"Name": "LoadingBar", "Rectangle": {}, "UIProgressBarView": {"_lblProgressText": "LblProgressText"},
                 "Children": [{"Name": "Img", "Box": {}}, {"Name": "LblProgressText", "Label": {}}]},
                {"Name": "TipsText", "Label": {}}]})";
        Files.Files["UIDataCollector"] =
            R"({"Pathes": [{"Type": "MatchLoadingController", "Path": "Assets/MatchLoadingView.prefab"}]})";
    }
};

TEST_F(MatchLoadingTest, ShowsHowFarItIsWithinTheBarsEnds)
{
    const auto window = std::make_shared<MatchLoadingController>();
    window->UpdateLoadingProgress(0.5f); // The window has no view yet.
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Default);
    ASSERT_TRUE(window->LocalView());
    UIProgressBarView& bar = *window->LocalView()->_loadingBar;
    EXPECT_FALSE(window->LocalView()->_tipsText->Text().empty());
    // Fractions are held between 0 and 1: -1 shows 0, 0.64 stays as it is and 1.5 shows 1.
    for (const auto& [fraction, shown] : {std::pair(-1.0f, 0.0f), {0.64f, 0.64f}, {1.5f, 1.0f}}) {
        window->UpdateLoadingProgress(fraction);
        EXPECT_FLOAT_EQ(bar.Progress(), shown);
    }
    // The last fraction was 1.5, so the label must follow the held value and not read 150%.
    EXPECT_EQ(bar.Owner()->FindOnDescendants<Engine::Label>()->Text(), "100%");
    window->HideWindow();
}

TEST_F(MatchLoadingTest, TheMenuReturnsToThePractisedRoomOnce)
{
    Client::PracticeModule practice;
    EXPECT_FALSE(practice.HasPracticeInfo());
    practice.PlayPracticeInRoom(3);
    EXPECT_TRUE(practice.HasPracticeInfo());
    EXPECT_EQ(practice.RoomId(), 3);
    practice.ClearPracticeInfo();
    EXPECT_FALSE(practice.HasPracticeInfo());

    // Another run of the game knows that practice was seen.
    practice.SetAnyPracticeViewed(true);
    // A second module object sees the mark, so it is kept outside the object. It is taken back
    // below, or it would stay set for later tests.
    EXPECT_TRUE(Client::PracticeModule().IsAnyPracticeViewed());
    practice.SetAnyPracticeViewed(false);
}
