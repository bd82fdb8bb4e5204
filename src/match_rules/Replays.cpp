/*
 * Judges, thins, packs and unpacks the replay of one throw, and reads the standing pins from its
 * end frames. Thinning has to come before packing, which takes the frames as they are at that
 * moment. Unpacking fills the lists, sets the first and last frame from them and checks whether
 * everything can be played; a replay that fails is emptied and marked as invalid. Reading the pins
 * checks only the end frames, so it still works on a replay that fails elsewhere.
 */
#include "match_rules/Replays.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "match_rules/MatchModuleHelper.h"
#include "model/ISerializer.h"
#include "model/match/Constants.h"

namespace Shared::Messages::Replays {
namespace {

List<int32_t> StandingPins(const ReplayFrame& frame)
{
    List<int32_t> standing = EMPTY;
    for (const int32_t pin : Constants::AllPinsUpIndices) {
        // A pin without a sample in the frame counts as fallen.
        const auto* sample = frame.GetPositionDataForObjectType(static_cast<ReplayObjectType>(pin));
        if (sample && MatchModuleHelper::IsPinUp(sample->Position.Items(), sample->Rotation.Items()))
            standing.push_back(pin);
    }
    return standing;
}

bool IsPlace(const List<float>& coordinates)
{
    // Positions and rotations both go through this test, so a rotation also has three numbers.
    return coordinates.size() == 3
        && std::ranges::all_of(coordinates, [](float value) { return std::isfinite(value); });
}

bool CanBePlayed(const ReplayFrame& frame)
{
    // The test on the object type needs the pins and the ball to stay one unbroken range of the
    // enum.
    return std::isfinite(frame.Time) && std::ranges::all_of(frame.PositionDatas, [](const ReplayPositionData& sample) {
               return sample.ObjectType >= ReplayObjectType::Pin1 && sample.ObjectType <= ReplayObjectType::Ball
                   && IsPlace(sample.Position) && IsPlace(sample.Rotation);
           });
}

// A null frame passes, which lets a replay without any frames be unpacked. `Validate` therefore
// asks for both end frames itself.
bool CanBePlayed(const std::shared_ptr<ReplayFrame>& frame) { return !frame || CanBePlayed(*frame); }

/// Answers whether the match scene can do without the parameters that a command lacks: older recordings have less of
/// some.
bool HasItsParameters(const ReplayCommand& command)
{
    using enum ReplayCommandType;
    const size_t count = command.Parameters.size();
    switch (command.Type) {
    case AimBall: // An aim carries a whole point, or none.
        return count == 0 || count >= 3 || command.State == ReplayCommandState::Stop;
    case ExtraEffect:
        return count >= 2;
    case ChangeAimDirection:
    case ChangeAimTwist:
    case SetThrowVisual:
    case BallBlaster:
        return count >= 1;
    default:
        return true;
    }
}

bool CanBePlayed(const ReplayCommand& command)
{
    // The scene makes whole numbers of some parameters.
    constexpr float LIMIT = 2147483648.0f;
    // A parameter that is no number fails the comparison, so it needs no test of its own. The
    // largest float below the limit is 2147483520, which still fits a signed 32-bit integer.
    return std::isfinite(command.Time) && HasItsParameters(command)
        && std::ranges::all_of(command.Parameters, [](float value) { return std::abs(value) < LIMIT; });
}

/// A replay of a peer could otherwise hold the match up for ever. A turn has 25 seconds, and its throw takes a few
/// more.
bool EndsInTime(const ReplayTurnData& replay)
{
    constexpr float LONGEST_SECONDS = 120.0f;
    // The product is made in floats because integers could overflow. A start at 10 seconds leaves
    // 110 for the steps, and a start that is no number fails the comparison.
    const float steps = static_cast<float>(replay.GetFrames().size()) * static_cast<float>(StepsPerFrame(replay));
    const float start = replay.FirstFrame ? replay.FirstFrame->Time : 0.0f;
    return start + steps * Engine::Clock::FIXED_STEP_SECONDS <= LONGEST_SECONDS;
}

bool CanBePlayed(const ReplayTurnData& replay)
{
    if (!EndsInTime(replay) || !MatchModuleHelper::IsPinLayout(replay.PinLayout))
        return false;
    const auto playable = [](const auto& item) { return CanBePlayed(item); };
    return playable(replay.FirstFrame) && playable(replay.LastFrame)
        && std::ranges::all_of(replay.GetFrames(), playable) && std::ranges::all_of(replay.GetCommands(), playable);
}

/// Empties a replay of a peer that cannot be relied on.
void Discard(ReplayTurnData& replay)
{
    replay._commands = {};
    replay._frames = {};
    replay.FirstFrame = nullptr;
    replay.LastFrame = nullptr;
    // The mark is itself a command, so it has to come after the commands are emptied, or it would
    // be lost.
    replay.MarkAsInvalid();
}

/// Later sounds of the same kind and object take the place of those that wait.
void Supersede(List<ReplaySoundData>& waiting, const List<ReplaySoundData>& later)
{
    // Sounds of other kinds or objects keep waiting, ahead of the new ones.
    std::erase_if(waiting.Items(), [&](const ReplaySoundData& sound) {
        return std::ranges::any_of(later, [&](const ReplaySoundData& next) {
            return next.EventType == sound.EventType && next.ObjectType == sound.ObjectType;
        });
    });
    waiting.Items().insert(waiting.end(), later.begin(), later.end());
}

} // namespace

int32_t StepsPerFrame(const ReplayTurnData& replay)
{
    constexpr int32_t MAX_COMPRESSION = 100;
    // So 0 and -1 give 1, and 250 gives 100.
    return std::clamp(replay.FrameCompression, 1, MAX_COMPRESSION);
}

List<int32_t> GetStartPinsUnIndices(const ReplayTurnData& replay)
{
    return replay.FirstFrame && CanBePlayed(*replay.FirstFrame) ? StandingPins(*replay.FirstFrame)
                                                                : MatchModuleHelper::FullRack();
}

List<int32_t> GetEndPinsUpIndices(const ReplayTurnData& replay)
{
    return replay.LastFrame && CanBePlayed(*replay.LastFrame) ? StandingPins(*replay.LastFrame)
                                                              : GetStartPinsUnIndices(replay);
}

bool Validate(const ReplayTurnData& replay) { return replay.FirstFrame && replay.LastFrame && CanBePlayed(replay); }

void Compress(ReplayTurnData& replay)
{
    const auto& frames = replay.GetFrames();
    const int32_t step = replay.FrameCompression;
    if (frames.empty() || step == -1 || step == 1)
        return;
    // A step of 0, or one that no recorder writes, keeps only the two ends.
    const auto stays = [&](size_t i) {
        // Ten frames with a step of 4 keep 0, 4, 8 and 9. A second call would thin these four
        // again, down to two.
        return i == 0 || i + 1 == frames.size() || (step > 0 && i % static_cast<size_t>(step) == 0);
    };

    List<std::shared_ptr<ReplayFrame>> kept = EMPTY;
    List<ReplaySoundData> waiting = EMPTY;
    for (size_t i = 0; i < frames.size(); ++i) {
        // The frame's own sounds join before it is decided whether it stays, so they replace older
        // ones of the same kind. The last frame always stays, so no sound is left waiting after
        // the loop.
        Supersede(waiting, frames[i]->SoundEvents);
        if (!stays(i))
            continue;
        // This changes the frame object itself, for everyone who shares it.
        frames[i]->SoundEvents = std::exchange(waiting, EMPTY);
        kept.push_back(frames[i]);
    }
    replay._frames.List = std::move(kept);
}

std::shared_ptr<ReplayTurnData> GetStrippedData(const ReplayTurnData& replay)
{
    const auto stripped = std::make_shared<ReplayTurnData>(replay);
    stripped->Clear();
    // These two are written after `Clear`, so the copy carries them whatever that call resets.
    stripped->FrameCompression = replay.FrameCompression;
    stripped->Version = replay.Version;
    if (const auto& frames = replay.GetFrames(); !frames.empty()) {
        // A replay with a single frame gets two copies of it.
        stripped->AddReplayFrame(std::make_shared<ReplayFrame>(*frames.front()));
        stripped->AddReplayFrame(std::make_shared<ReplayFrame>(*frames.back()));
    }
    // The list above holds copies, but these two pointers share the original's frames, so a change
    // through them reaches the original. They are set last, so adding frames has no say in them.
    stripped->FirstFrame = replay.FirstFrame;
    stripped->LastFrame = replay.LastFrame;
    return stripped;
}

void SerializeInternals(ReplayTurnData& replay, const ISerializer& compressor)
{
    replay.CommandsData = compressor.Compress(replay._commands);
    replay.FramesData = compressor.Compress(replay._frames);
}

bool DeserializeInternals(ReplayTurnData& replay, const ISerializer& compressor)
{
    try {
        const auto commands = compressor.Decompress<ReplayCommandList>(replay.CommandsData.Items());
        const auto frames = compressor.Decompress<ReplayFrameList>(replay.FramesData.Items());
        // Data that unpacks to nothing gives an empty list, not a failure.
        replay._commands = commands ? *commands : ReplayCommandList();
        replay._frames = frames ? *frames : ReplayFrameList();
    } catch (const std::exception& error) { // Memory may be short as well.
        Engine::Log::Warning("A replay cannot be unpacked: {0}", error.what());
        Discard(replay);
        return false;
    }
    // Null entries have to go before the end frames are taken from the list. `Compress` and
    // `GetStrippedData` also read frames without a test for null.
    std::erase(replay._frames.List.Items(), nullptr);
    const auto& frames = replay.GetFrames();
    replay.FirstFrame = frames.empty() ? nullptr : frames.front();
    replay.LastFrame = frames.empty() ? nullptr : frames.back();
    if (CanBePlayed(replay))
        return true;
    Discard(replay);
    return false;
}

} // namespace Shared::Messages::Replays
