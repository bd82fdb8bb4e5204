/*
 * Checks the configs and the data of a match on records made by hand: rooms and their pin layouts,
 * the interval chosen for a win rate, the reactions of bots, and throws put in order after
 * reading. The two tests of IsValid pass a provider that finds no other config, and read the
 * verdict from the result and the details from a message that the check overwrites.
 */
#include <gtest/gtest.h>

#include "model/match/EmojiChat.h"
#include "model/match/MatchData.h"
#include "model/match/ReplayChoice.h"
#include "model/match/Rooms.h"
#include "tests/model/NoOtherConfigs.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;

namespace {

// Makes a room with one sequence. The layouts are left as resize makes them, because the checks
// here depend only on how many there are.
std::shared_ptr<RoomGame> Room(int32_t id, const char* sequence, size_t layouts)
{
    auto room = std::make_shared<RoomGame>();
    room->RoomId = id;
    room->Sequences = {std::make_shared<PinLayoutSequence>()};
    room->Sequences[0]->Id = sequence;
    room->Sequences[0]->Layouts.resize(layouts);
    return room;
}

} // namespace

TEST(Rooms, AreFoundByNumber)
{
    RoomsConfig rooms;
    EXPECT_FALSE(rooms.GetRoomDataOfFirst(1));
    // Number 2 occurs twice, and the two lookups differ on it: GetRoomData gives the first such
    // room, GetRoomDataOfFirst the last. For an unknown number the former gives null and the
    // latter the first room of the list. The search for 7 also has to get past the null entry.
    rooms.RoomsGame = {Room(1, "a", 5), Room(2, "b", 5), nullptr, Room(2, "c", 5)};
    EXPECT_EQ(rooms.GetRoomData(2), rooms.RoomsGame[1]);
    EXPECT_EQ(rooms.GetRoomDataOfFirst(2), rooms.RoomsGame[3]);
    EXPECT_FALSE(rooms.GetRoomData(7));
    EXPECT_EQ(rooms.GetRoomDataOfFirst(7), rooms.RoomsGame[0]);
    EXPECT_TRUE(rooms.RoomsGame[0]->ContainsSequence("a"));
    EXPECT_THROW(rooms.RoomsGame[0]->GetPinLayoutSequence("A"), std::out_of_range);
}

TEST(Rooms, NeedSequencesForAWholeMatch)
{
    RoomsConfig rooms;
    NoOtherConfigs others;
    std::string message = "old";
    rooms.RoomsGame = {Room(2, "C", 5)};
    EXPECT_TRUE(rooms.IsValid(others, message));
    EXPECT_EQ(message, "");
    // Five layouts are enough, four and two are not. The check goes on after the first bad room
    // and names them all in list order.
    rooms.RoomsGame = {Room(1, "A", 4), Room(2, "C", 5), Room(3, "B", 2)};
    EXPECT_FALSE(rooms.IsValid(others, message));
    EXPECT_EQ(message, "Fix pin layout sequences: Room_1_Sequence_A, Room_3_Sequence_B");
}

TEST(ReplayControl, TakesTheFirstIntervalThatHoldsTheWinRate)
{
    const auto option = [](const char* segment, int32_t addition) {
        const auto interval = [addition](int32_t order, int32_t min, int32_t max) {
            return std::make_shared<ReplayControlInterval>(
                ReplayControlInterval{min, max, addition + order, order, {}});
        };
        auto room = std::make_shared<RoomReplayControlEntity>();
        room->RoomId = 1;
        // The narrow interval lies inside the wide one but is listed after it, so the lower order
        // has to decide, not the place in the list.
        room->ControlIntervals = {interval(2, 0, 60), interval(1, 40, 50)};
        auto made = std::make_shared<SegementedControlOption>();
        made->RFMSegment = segment;
        made->RoomOptions = {room};
        return made;
    };
    ReplayControlOptions options;
    options.SegmentedControls = {option("DEFAULT", 10), option("AAAA", 20)};

    // The addition tells which interval was taken: 21 is order 1 of "AAAA" and 12 is order 2 of
    // "DEFAULT". A rate of 50.0 fits both intervals and gets order 1, while 50.5 fits only the
    // wide one. The returned flag says whether the segment has an option of its own, so it stays
    // true even when no interval fits.
    const struct {
        const char* Segment;
        int32_t Room;
        float WinRate;
        int32_t Addition; ///< The addition, or 0 when no interval fits.
        bool OwnSegment;
    } cases[] = {
        {"AAAA", 1, 50.0f, 21, true}, {"AAAA", 1, 50.5f, 22, true},  {"AAAA", 1, 61.0f, 0, true},
        {"AAAA", 2, 50.0f, 0, true},  {"BBBB", 1, 39.9f, 12, false}, {"aaaa", 1, 45.0f, 11, false},
    };
    for (const auto& [segment, room, winRate, addition, ownSegment] : cases) {
        SCOPED_TRACE(Engine::Format("{0} {1} {2}", segment, room, winRate));
        std::shared_ptr<ReplayControlInterval> interval;
        EXPECT_EQ(options.GetOrFallback(room, winRate, segment, interval), ownSegment);
        EXPECT_EQ(interval ? interval->SegmentAdditionValue : 0, addition);
        EXPECT_EQ(options.Get(room, winRate, segment), interval);
    }
    options.SegmentedControls = EMPTY;
    EXPECT_FALSE(options.Get(1, 50.0f, "AAAA"));
}

TEST(EmojiChat, ReactionsNameWhatThereIs)
{
    using namespace EmojiChat;
    EmojiConfig chat;
    NoOtherConfigs others;
    std::string message = "old";
    EXPECT_TRUE(chat.IsValid(others, message));
    EXPECT_EQ(message, "");

    auto reaction = std::make_shared<BotReaction>();
    reaction->Id = "r";
    reaction->TriggerId = "t";
    // Only "e1" is defined below, and no trigger is, so one message has to carry both complaints.
    reaction->AvailableEmojis = {"e1", "e8", "e9"};
    chat.BotProfiles = {std::make_shared<BotProfile>()};
    chat.BotProfiles[0]->Reactions = {reaction};
    chat.Emojis = {std::make_shared<Emoji>(Emoji{"e1", {}, {}})};
    EXPECT_FALSE(chat.IsValid(others, message));
    EXPECT_EQ(message,
              "Missing emojis in reaction r. Add to emoji visual config: e8,e9 \n"
              "Missing trigger in reaction r. Add to triggers config: t \n");
}

TEST(MatchData, IsMendedAfterReading)
{
    MatchData sheet;
    sheet.Throws = nullptr;
    sheet.OnAfterDeserialize();
    EXPECT_FALSE(sheet.Throws.IsAbsent());

    for (const int32_t index : {4, 9, 2}) {
        sheet.Throws.push_back(std::make_shared<ThrowData>());
        sheet.Throws.back()->ThrowIndex = index;
        sheet.Throws.push_back(nullptr);
    }
    // The three nulls are dropped and the throws are numbered on from the first one: 4, 9, 2
    // become 4, 5, 6.
    sheet.OnAfterDeserialize();
    ASSERT_EQ(sheet.Throws.size(), 3u);
    for (size_t i = 0; i < 3; ++i)
        EXPECT_EQ(sheet.Throws[i]->ThrowIndex, static_cast<int32_t>(4 + i));
}
