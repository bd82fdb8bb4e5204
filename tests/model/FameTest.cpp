/*
 * Checks how follower counts select fame levels and steps, how lists and ranges are read from
 * text, when daily gold is due again, and when tower layouts are refused. The configs are put
 * together in memory, and lookups that find nothing are turned into -1 so that they fit into the
 * same tables as real results. Quest ranges are filled in by BuildIndex, whereas the sponsors in
 * these tests are read without it.
 */
#include <gtest/gtest.h>

#include "model/fame/FameLevels.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Towers.h"
#include "tests/model/NoOtherConfigs.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;

namespace {

std::shared_ptr<FameLevel> Level(int32_t id, int32_t followers)
{
    auto level = std::make_shared<FameLevel>();
    level->Id = id;
    level->Followers = followers;
    return level;
}

std::shared_ptr<FameStep> Step(int32_t followers)
{
    auto step = std::make_shared<FameStep>();
    step->Followers = followers;
    return step;
}

/// Gives the followers of a record, or -1 for none.
template <class T>
int32_t FollowersOf(const std::shared_ptr<T>& found)
{
    return found ? found->Followers : -1;
}

} // namespace

TEST(FameLevels, AreReachedByFollowers)
{
    FameLevelConfig fame;
    fame.FameLevels = {Level(1, 10), Level(2, 100), Level(3, 500), Level(4, 300)}; // The order of the list decides.
    const struct {
        // Ten billion followers need 64 bits. The result is level 4 with its 300, as it is last in
        // the list. At 499 level 4 is not reached although 300 would do, because level 3 before it
        // asks for 500.
        int64_t Followers;
        int32_t Reached;
    } cases[] = {{9, -1}, {10, 10}, {99, 10}, {100, 100}, {499, 100}, {10'000'000'000, 300}};
    for (const auto& [followers, reached] : cases)
        EXPECT_EQ(FollowersOf(fame.GetFameLevel(followers)), reached) << followers;

    EXPECT_EQ(fame.GetNextFameLevel(fame.FameLevels[0])->Id, 2);
    // The last level is its own successor, so a caller gets a level back here and not null.
    EXPECT_EQ(fame.GetNextFameLevel(fame.FameLevels[3]), fame.FameLevels[3]);
    EXPECT_EQ(fame.GetNextFameLevel(nullptr)->Id, 1) << "of a player without a level";
}

TEST(FameLevels, HaveStepsWithTowers)
{
    FameLevel level;
    // Unlike levels, steps are chosen by value and not by their place in the list: 39 followers
    // have reached 20 and go on to 40. Beyond the highest step there is no next one.
    level.FameSteps = {Step(40), Step(5), Step(20)};
    const struct {
        int32_t Followers, Reached, Next;
    } cases[] = {{4, -1, 5}, {39, 20, 40}, {40, 40, -1}};
    for (const auto& [followers, reached, next] : cases) {
        EXPECT_EQ(FollowersOf(level.GetFameStep(followers)), reached) << followers;
        EXPECT_EQ(FollowersOf(level.GetNextFameStep(followers)), next) << followers;
    }

    FameStep& step = *level.FameSteps[0];
    EXPECT_THROW(step.GetLvlIDByOrder(1), std::out_of_range);
    step.PVELevels = {std::make_shared<PVELevelOrder>(PVELevelOrder{"second", 2}),
                      std::make_shared<PVELevelOrder>(PVELevelOrder{"first", 1})};
    EXPECT_EQ(step.GetLvlIDByOrder(1), "first");
    // An order past the end is no error once the list has entries: 4 gives the level with order 2.
    EXPECT_EQ(step.GetLvlIDByOrder(4), "second");
}

TEST(FameLevels, ReadTheirListsFromText)
{
    FameLevelConfig fame;
    fame.FameLevels = {Level(1, 0), Level(2, 10)};
    FameLevel& first = *fame.FameLevels[0];
    // Empty parts between commas are dropped, but spaces are kept, hence " shoes" with its leading
    // space.
    first.SponsorsForLevel = ",cola,, shoes,";
    EXPECT_EQ(first.GetAvailableSponsors(), (List<Text>{"cola", " shoes"}));

    first.QuestsLevelRange = "3-7";
    // Setting the text does not change the range, which stays at 0 and 0 until BuildIndex has
    // parsed it.
    EXPECT_EQ(first.GetQuestRange(), std::pair(0, 0));
    for (const char* range : {"", "3", "3-x"}) {
        fame.FameLevels[1]->QuestsLevelRange = range;
        EXPECT_THROW(fame.BuildIndex(), std::invalid_argument) << range;
    }
    EXPECT_EQ(first.GetQuestRange(), std::pair(3, 7)); // The levels before the bad one keep what was built.
}

// The day ends at a multiple of 86,400 seconds and not a full day after the gain. Gold taken ten
// hours into day 100 is due again 14 hours later, at the start of day 101.
TEST(DailyGold, IsGivenOnceADay)
{
    constexpr int32_t DAY = 86'400;
    Fame::DailyGoldInfo gold;
    EXPECT_FALSE(gold.IsGaned(100 * DAY));
    gold.LastGainedTimestamp = 100 * DAY + 36'000;
    EXPECT_TRUE(gold.IsGaned(100 * DAY));
    EXPECT_TRUE(gold.IsGaned(101 * DAY - 1));
    EXPECT_FALSE(gold.IsGaned(101 * DAY));
    EXPECT_EQ(gold.GetNextDailyGold(), 101 * DAY);
}

// A place may be used once per frame, counted over all pin types together. Pin 33 appears in two
// frames and is accepted, while 44 appears as a standard and a small pin in one frame and is not.
TEST(Towers, MayNotPutTwoPinsOnOnePlace)
{
    const auto frame = [](const char* standard, const char* small) {
        auto made = std::make_shared<PVEFrame>();
        made->PinLayout = {std::make_shared<PinTypeLayout>(PinTypeLayout{PinType::StandartPin, standard}),
                           std::make_shared<PinTypeLayout>(PinTypeLayout{PinType::SmallPin, small})};
        return made;
    };
    PVELevelConfig towers;
    towers.PVELevels = {std::make_shared<PVELevel>()};
    auto& frames = towers.PVELevels[0]->Frames;
    NoOtherConfigs others;
    std::string message = "old";

    frames = {frame("44,33", "35,,22"), frame("44", "33")};
    EXPECT_TRUE(towers.IsValid(others, message));
    EXPECT_EQ(message, "");

    // The spaces after the commas must not hide the clash: " 44" counts as the same pin as "44".
    frames = {frame("44, 33", "35, 44")};
    EXPECT_FALSE(towers.IsValid(others, message));
    EXPECT_EQ(message, "Pin 44 is not unique in PveFramePins position. Remove from all except one. \n");

    frames = {frame("44,head", "")};
    // Text that is no number throws and is not reported through the message.
    EXPECT_THROW(towers.IsValid(others, message), std::invalid_argument);
}
