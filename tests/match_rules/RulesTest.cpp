/*
 * Checks the small rules that a match is built from: naming throws, telling whether a pin stands,
 * drawing random numbers, converting stats, rotating balls, placing pins, and packing replays.
 * Most tests run a table of cases or exact numbers through one helper, without a match around it.
 * Data that may come from a peer gets special care: an unreadable value must lead to a fallback,
 * an exception or a replay marked invalid, depending on the helper.
 */
#include <cmath>
#include <functional>
#include <limits>

#include <gtest/gtest.h>

#include "match_rules/BallSelectRuntimePlayerHelper.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/PcgRandom.h"
#include "match_rules/PinLayoutGenerator.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/Replays.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"
#include "tests/match_rules/Throws.h"
#include "wire/Serializer.h"

using namespace Shared;
using namespace Shared::Messages;
using Orvel::Vesk::Common::Misc::PcgRandom;

TEST(MatchModuleHelper, ClassifiesThrowsAndNamesSplits)
{
    // Places count from 0, so {6, 9} are the pins 7 and 10. An empty list means that no pin
    // stands, a strike, while an absent one means that there is no result at all.
    const struct {
        List<int32_t> Standing;
        ThrowResult Result;
        std::optional<std::string_view> Name;
    } cases[] = {
        {{6, 9}, ThrowResult::Split, "Snake Eyes"},
        {{1, 2}, ThrowResult::AnyPin, "Side-by-Side"},
        {{0, 4}, ThrowResult::AnyPin, ""},
        {{3, 9}, ThrowResult::Split, std::nullopt},
        {{5}, ThrowResult::AnyPin, std::nullopt},
        {{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, ThrowResult::Miss, std::nullopt},
        {EMPTY, ThrowResult::Strike, std::nullopt},
        {nullptr, ThrowResult::None, std::nullopt},
        {{-1, 99}, ThrowResult::AnyPin, std::nullopt}, // A peer sent places that this layout does not have.
    };
    for (const auto& [standing, result, name] : cases) {
        EXPECT_EQ(MatchModuleHelper::GetResultForFirstThrowInFrame(standing, ""), result);
        EXPECT_EQ(MatchModuleHelper::GetSplitName(standing), name);
    }

    // The layout comes from a peer as well, and counts as the standard rack when it is unreadable.
    EXPECT_EQ(MatchModuleHelper::GetResultForFirstThrowInFrame({6, 9}, "44,x"), ThrowResult::Split);
    // The two places are the ends of the range of int32_t, so their difference does not fit in
    // one. They must still count as far apart, and thus as a split.
    EXPECT_EQ(MatchModuleHelper::GetResultForFirstThrowInFrame({0, 1}, "2147483647,-2147483648"), ThrowResult::Split);

    using enum ThrowResult;
    const List<int32_t> three{0, 1, 2};
    // Starts with three pins standing each time, so the outcome depends on what is left and on how
    // the first throw ended.
    const auto second = [&](const List<int32_t>& end, ThrowResult previous) {
        return MatchModuleHelper::GetResultForSecondThrowInFrame(three, end, previous);
    };
    EXPECT_EQ(second(EMPTY, AnyPin), Spare);
    EXPECT_EQ(second(EMPTY, Split), SpareAfterSplit);
    EXPECT_EQ(second({1}, Miss), Open);
    // Leaving all three pins is told apart from leaving one of them, which is a plain open frame.
    EXPECT_EQ(second(three, AnyPin), OpenMiss);
    // A strike leaves no second throw, so there is nothing to name even though no pin stands.
    EXPECT_EQ(second(EMPTY, Strike), None);
    EXPECT_EQ(second(nullptr, AnyPin), None);
}

TEST(MatchModuleHelper, SeesWhetherAPinStands)
{
    // The turn about the upright axis is a fixed 123 degrees, which must not matter: a pin may
    // spin and still stand.
    const auto stands = [](float height, float x, float z) {
        return MatchModuleHelper::IsPinUp(std::array{0.0f, height, 0.0f}, std::array{x, 123.0f, z});
    };
    EXPECT_TRUE(stands(0.0f, 0.0f, 0.0f));
    // Angles wrap around, so 355.1 is a lean of 4.9 degrees. The limits of 5 degrees and of 0.025
    // in height are themselves already too much, as the next two lines show.
    EXPECT_TRUE(stands(0.0249f, 355.1f, 4.9f));
    EXPECT_FALSE(stands(0.0249f, 355.0f, 0.0f));
    EXPECT_FALSE(stands(0.025f, 0.0f, 0.0f));
    EXPECT_FALSE(stands(-0.0001f, 0.0f, 0.0f));
    EXPECT_FALSE(MatchModuleHelper::IsPinUp(std::array{0.0f}, std::array{0.0f, 0.0f, 0.0f})) << "half a position";
    // Empty entries are skipped and blanks are trimmed, but an entry that is not a number throws.
    EXPECT_EQ(MatchModuleHelper::ParcePinLayout("44,, 33 "), (std::vector<int32_t>{44, 33}));
    EXPECT_THROW(MatchModuleHelper::ParcePinLayout("44,x"), std::invalid_argument);
}

// Compares exact values on purpose. Both sides must draw the same numbers from the same seed, so a
// change in the arithmetic that looks harmless, even in the last digit of a double, breaks the
// agreement.
TEST(PcgRandom, DrawsTheNumbersThatTheServerDraws)
{
    PcgRandom random(0, 0);
    EXPECT_EQ(random.GetUInt32(), 0u);
    EXPECT_EQ(random.GetUInt32(), 3837872008u);
    EXPECT_EQ(PcgRandom::CreateDouble(0, 0), 0.5000000000000001);
    // The lowest seed gives 2 to the power of -53, which is tiny but still above zero.
    EXPECT_EQ(PcgRandom::CreateDouble(std::numeric_limits<int32_t>::min(), 0), std::ldexp(1.0, -53));
    EXPECT_EQ(random.GetInt32(5, 5), 5);
    for (int i = 0; i < 1000; ++i) {
        // The bounds are given in reverse, and the numbers must still fall from 3 to 7.
        const int32_t drawn = random.GetInt32(7, 3);
        EXPECT_TRUE(drawn >= 3 && drawn <= 7);
    }
    // There is no result to compare. The span of all int32_t values is wider than an int32_t can
    // hold, and the call must still return.
    random.GetInt32(std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max());
}

TEST(StatsConversionHelper, ReadsTablesBetweenTheirKeys)
{
    Configs::StatConversionConfig config;
    config.Speed = {{0.0f, 1.0f}, {100.0f, 3.0f}};
    config.SpinToRotation = {{0.0f, 5.0f}, {100.0f, 25.0f}};
    using namespace StatsConversionHelper;
    EXPECT_EQ(SpeedStatToSpeed(0, config), 1.0f);
    // Halfway between the keys 0 and 100 lies halfway between 1 and 3. Above the last key the last
    // value holds, but below the first key there is nothing to read, and the call throws.
    EXPECT_EQ(SpeedStatToSpeed(50, config), 2.0f);
    EXPECT_EQ(SpeedStatToSpeed(1000, config), 3.0f);
    EXPECT_THROW(SpeedStatToSpeed(-1, config), std::out_of_range);
    EXPECT_EQ(MassStatToBallMass(3, config), 0.0f) << "no table";
    // The table is read by size and the sign is put back: 5 + (25 - 5) * 0.4 = 13, so -40 gives
    // -13. Zero spin gives 0, although the table has 5 there.
    EXPECT_EQ(SpinStatToRotation(-40, config), -13.0f);
    EXPECT_EQ(SpinStatToRotation(0, config), 0.0f);
    EXPECT_EQ(TossStatToTossAngle(50), 4.5f);

    Configs::CurveData cut;
    cut.Keys = {0.0f, 50.0f, 100.0f};
    // There are three keys but one value. A stat of 60 lies between the second and third keys, so
    // its values are missing and the call must throw rather than read past the end.
    cut.Values = {6.0f};
    EXPECT_THROW(PowerStatToBallMassForRoom(60, cut), std::out_of_range);
}

TEST(BallSelectRuntimePlayerHelper, SendsTheThrownBallToTheBack)
{
    // Makes a rack with one ball for each letter, so that an order of balls can be written as a
    // word.
    const auto rackOf = [](std::string_view ids) {
        const auto rack = std::make_shared<ShortPlayerData::PlayerRackspotState>();
        for (const char id : ids) {
            rack->BallsState.push_back(std::make_shared<ShortPlayerData::PlayerRackspotState::MatchBallState>());
            rack->BallsState.back()->BallTemplateId = std::string(1, id);
        }
        return rack;
    };
    // The first three balls are offered, and only one of those can go to the back. D in "ABCDE" is
    // fourth, so nothing moves. With fewer than three balls none is offered, though the rack still
    // turns.
    const struct {
        const char* Name;
        std::string Balls;
        std::string Thrown;
        std::string After;
        std::string Offered;
    } cases[] = {
        {"second of five", "ABCDE", "B", "ACDEB", "ACD"}, {"not offered", "ABCDE", "D", "ABCDE", "ABC"},
        {"already last", "ABE", "E", "ABE", "ABE"},       {"no ball", "ABC", "", "ABC", "ABC"},
        {"two balls offer nothing", "AB", "A", "BA", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        // The view works on this rack itself and not on a copy, which is why the new order can be
        // read from `rack` afterwards.
        const auto rack = rackOf(each.Balls);
        BallSelectRuntimePlayerHelper view;
        view.Setup("me", {{"me", rack}});
        view.BallSelected("me", each.Thrown);
        std::string after;
        for (const auto& ball : rack->BallsState)
            after += ball->BallTemplateId;
        EXPECT_EQ(after, each.After);
        std::string offered;
        for (const Text& ball : view.GetBallsForThrow("me"))
            offered += ball;
        EXPECT_EQ(offered, each.Offered);
    }
}

TEST(PinLayouts, StandOnTheLaneAndInDiagrams)
{
    const auto places = PinLayoutHelper::GetDefaultPinLayoutPositions();
    ASSERT_EQ(places.size(), 10u);
    EXPECT_EQ(places[0], Engine::Vector3(0.0f, 0.0f, 0.0f));
    EXPECT_EQ(places[1], Engine::Vector3(-0.1524f, 0.0f, 0.263525f));
    // The last pin stands three rows behind the first, at 3 * 0.263525, and three half gaps to the
    // side, at 3 * 0.1524.
    EXPECT_EQ(places[9], Engine::Vector3(0.4572f, 0.0f, 0.790575f));
    const auto anchors = PinLayoutHelper::GetPinMarkerAnchors({100.0f, 100.0f}, {10.0f, 10.0f}, "44,17");
    EXPECT_EQ(anchors[0], (Engine::Vector2{0.5f, 0.5f}));
    // A marker is 10 wide in an area of 100, so 0.95 leaves 5 units to the edge, which is half a
    // marker.
    EXPECT_EQ(anchors[1], (Engine::Vector2{0.95f, 0.95f}));
}

TEST(PinLayouts, AreDrawnToAnAverageWeight)
{
    Configs::PinLayoutConfig config;
    List<std::shared_ptr<Configs::RoomPinLayout>> candidates = EMPTY;
    for (int i = 0; i < 12; ++i) {
        const auto layout = std::make_shared<Configs::PinLayout>();
        layout->Id = std::to_string(i);
        layout->Pattern = "44";
        config.Layouts.push_back(layout);
        candidates.push_back(std::make_shared<Configs::RoomPinLayout>());
        candidates.back()->LayoutID = layout->Id;
        // Weights run from 0 to 99 in steps of 9. Five layouts pass when their numbers add up to
        // between 25 and 31: 3, 5, 6, 7 and 9 make 30, and 30 * 9 / 5 = 54.
        candidates.back()->Weight = static_cast<float>(i * 9);
    }
    for (int i = 0; i < 200; ++i) {
        float weight = 0.0f;
        const MatchPinLayouts drawn = PinLayoutGenerator::GeneratePinLayouts(candidates, config, nullptr);
        ASSERT_EQ(drawn.size(), 5u);
        // The ID of a layout is also its index among the candidates, which leads back to its
        // weight.
        for (const auto& layout : drawn)
            weight += candidates[static_cast<size_t>(std::stoi(layout->Id.Str()))]->Weight;
        EXPECT_NEAR(weight / 5.0f, 50.0f, 6.0f);
    }
    EXPECT_THROW(PinLayoutGenerator::GeneratePinLayouts(EMPTY, config, nullptr), std::runtime_error);
}

TEST(Replays, KeepEveryNthFrameAndTheSoundsOfTheOthers)
{
    using Sound = ReplaySoundData;
    // The last frame is kept whether or not its turn has come: of 8 frames, every third gives 0, 3
    // and 6, and 7 is added. A compression of 0 leaves the two ends, and -1 drops nothing.
    const struct {
        const char* Name;
        int Compression;
        size_t Frames;
        std::vector<float> Kept;
    } cases[] = {
        {"every third", 3, 8, {0, 3, 6, 7}},
        {"last one falls in place", 3, 7, {0, 3, 6}},
        {"all", 1, 3, {0, 1, 2}},
        {"all by -1", -1, 3, {0, 1, 2}},
        {"only the ends", 0, 5, {0, 4}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        ReplayTurnData replay("a");
        replay.FrameCompression = each.Compression;
        for (size_t i = 0; i < each.Frames; ++i)
            replay.AddReplayFrame(TestThrows::Sample({}, static_cast<float>(i)));
        Replays::Compress(replay);
        std::vector<float> kept;
        for (const auto& frame : replay.GetFrames())
            kept.push_back(frame->Time);
        EXPECT_EQ(kept, each.Kept);
        EXPECT_EQ(replay.GetFrames().back(), replay.LastFrame);
    }

    ReplayTurnData replay("a");
    replay.FrameCompression = 2;
    for (int i = 0; i < 3; ++i)
        replay.AddReplayFrame(TestThrows::Sample({}));
    // Frame 1 is dropped, and its sounds pass to frame 2, which has a sound of pin 3 already.
    // Sound 5 of pin 3 goes, sound 5 of pin 4 stays first, and sound 7 of pin 3 comes second.
    replay.GetFrames()[1]->SoundEvents = {Sound{ReplayObjectType::Pin3, 5, Sound::SoundEventType::PLAY},
                                          Sound{ReplayObjectType::Pin4, 5, Sound::SoundEventType::PLAY}};
    replay.GetFrames()[2]->SoundEvents = {Sound{ReplayObjectType::Pin3, 7, Sound::SoundEventType::PLAY}};
    Replays::Compress(replay);
    ASSERT_EQ(replay.LastFrame->SoundEvents.size(), 2u) << "a later sound of the same pin takes the place of the first";
    EXPECT_EQ(replay.LastFrame->SoundEvents[1].SoundId, 7);
}

TEST(Replays, SurviveTheWayAndWhatPeersSend)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    const auto command = [](ReplayCommandType type, List<float> parameters) {
        ReplayCommand made(ReplayCommandSource::PhysicEvent);
        made.Type = type;
        made.Parameters = std::move(parameters);
        return made;
    };
    const auto good = TestThrows::Replay("a", 1, 1, {0, 1, 2}, {1});
    good->AddReplayCommand(
        command(ReplayCommandType::ThrowBall, {0.5f, 40.0f})); // Older clients sent throws without power.
    Replays::SerializeInternals(*good, serializer);
    // The copy keeps the packed bytes but loses its commands and frames, so what is checked below
    // can only come from unpacking.
    ReplayTurnData copy = *good;
    copy._commands = {};
    copy._frames = {};
    EXPECT_TRUE(Replays::DeserializeInternals(copy, serializer));
    EXPECT_TRUE(copy.IsValid());
    EXPECT_EQ(copy.GetFrames().size(), 2u);
    // Unpacking must point `LastFrame` at the frame in the list again, or a change to one would
    // not be seen in the other.
    EXPECT_EQ(copy.LastFrame, copy.GetFrames().back());
    EXPECT_EQ(Replays::GetEndPinsUpIndices(copy), (List<int32_t>{1}));

    const struct {
        const char* Name;
        std::function<void(ReplayTurnData&)> Break;
        // Tells when the damage is done: before packing, so that bad values travel inside readable
        // data, or afterwards, so that the packed bytes themselves are bad.
        bool IsPacked = true;
    } cases[] = {
        {"no data", [](auto& replay) { replay.FramesData = {}; }, false},
        {"garbage", [](auto& replay) { replay.CommandsData = {0x93, 0xc1}; }, false},
        {"half a position", [](auto& replay) { replay.LastFrame->PositionDatas[0].Position = {1.0f}; }},
        {"not a number", [](auto& replay) { replay.FirstFrame->PositionDatas[3].Rotation[1] = std::nanf(""); }},
        {"unknown object",
         [](auto& replay) { replay.FirstFrame->PositionDatas[3].ObjectType = static_cast<ReplayObjectType>(11); }},
        {"first frame after days", [](auto& replay) { replay.FirstFrame->Time = 1e6f; }},
        {"minutes of frames",
         [](auto& replay) { replay._frames.List.Items().resize(20'000, std::make_shared<ReplayFrame>()); }},
        {"unreadable layout", [](auto& replay) { replay.PinLayout = "44,x"; }},
        {"effect without its ball",
         [&](auto& replay) { replay.AddReplayCommand(command(ReplayCommandType::ExtraEffect, {1.0f})); }},
        {"pin that no number holds",
         [&](auto& replay) { replay.AddReplayCommand(command(ReplayCommandType::LuckyPinToss, {1e30f})); }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        const auto sent = TestThrows::Replay("a", 1, 1, {0, 1, 2}, {1});
        if (each.IsPacked)
            each.Break(*sent);
        Replays::SerializeInternals(*sent, serializer);
        if (!each.IsPacked)
            each.Break(*sent);
        // Failure is told twice, by the answer and by the mark on the replay, so that code which
        // sees the replay later knows it too.
        EXPECT_FALSE(Replays::DeserializeInternals(*sent, serializer));
        EXPECT_FALSE(sent->IsValid());
    }
}
