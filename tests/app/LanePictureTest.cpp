/*
 * Shows the lane at chosen moments and checks the pins, the camera and the log. Complaints are
 * gathered from before each world is made, so those of its setup count too.
 */
#include "app/LanePicture.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "tests/app/LaneWorld.h"

using namespace Engine;

namespace {

/// Collects what the log says of the match's scene, from before a world begins.
class LanePictureTest : public testing::Test {
protected:
    LanePictureTest()
    {
        Log::SetSink([this](const std::string& message, const std::string&, LogType type) {
            // Pictures and sounds are not made for a test.
            const bool isOfScene = message.find("Scenes/") != message.npos || message.find("Match/") != message.npos;
            if (type != LogType::Plain && isOfScene)
                complaints.push_back(message);
        });
    }
    // The sink holds a pointer to this fixture, so it must be replaced before the list is gone.
    ~LanePictureTest() override { Log::SetSink({}); }

    std::vector<std::string> complaints;
};

} // namespace

TEST_F(LanePictureTest, ShowsEveryRoomWithoutComplaint)
{
    for (int room = 1; room <= 12; ++room) {
        LaneWorld lane;
        ASSERT_TRUE(ShowLane(lane.World, std::to_string(room), "aim")) << room;
        EXPECT_EQ(lane.Scene().PinHolder->PinsUpCount(), 10) << room;
        // The list is not emptied between rooms: a complaint in room 3 also fails rooms 4 to 12,
        // so the first room named is the one to look at.
        EXPECT_EQ(complaints, std::vector<std::string>()) << room;
    }
    // A room past the last, a name that is no number and an unknown moment are each refused.
    LaneWorld lane;
    EXPECT_FALSE(ShowLane(lane.World, "13", "aim"));
    EXPECT_FALSE(ShowLane(lane.World, "one", "aim"));
    EXPECT_FALSE(ShowLane(lane.World, "1", "later"));
}

TEST_F(LanePictureTest, SeesAThrowFromBehindTheBallAndThenThePins)
{
    LaneWorld lane;
    const auto camera = [&] { return lane.Scene().InGameCamera->Owner()->Position().z; };
    ASSERT_TRUE(ShowLane(lane.World, "1", "flight"));
    const float ball = lane.Scene().Ball->Owner()->Position().z;
    EXPECT_GT(camera(), 2.0f);
    EXPECT_LT(camera(), ball);

    ASSERT_TRUE(ShowLane(lane.World, "1", "pins"));
    SkipSeconds(lane.World, 2.0f);
    EXPECT_GT(camera(), 14.0f);
    EXPECT_LT(lane.Scene().PinHolder->PinsUpCount(), 5);
}

TEST_F(LanePictureTest, TheOpeningFlightsStayBeforeTheWallOverThePins)
{
    LaneWorld lane;
    ASSERT_TRUE(ShowLane(lane.World, "1", "aim"));
    auto& cameras = *lane.Scene().GameAnimationController;
    const Engine::SceneObject& seen = *cameras.Owner()->FindChild("Intro");
    for (const auto& [flight, begin] : {std::pair{1, 14.0f}, {2, 16.6f}, {3, 4.0f}}) {
        constexpr float WALL = 17.7f;
        int ended = 0;
        cameras.PlayIntro(/*introEnable=*/true, [&ended] { ++ended; }, flight);
        EXPECT_FLOAT_EQ(seen.Position().z, begin) << "its first frame is drawn already";
        // 100 steps of 0.05 give each flight five seconds to end, and its callback must have come
        // exactly once by then.
        for (int i = 0; i < 100 && !ended; ++i) {
            lane.World.Step(0.05f);
            EXPECT_LT(seen.Position().z, WALL) << flight;
        }
        EXPECT_EQ(ended, 1);
    }
}
