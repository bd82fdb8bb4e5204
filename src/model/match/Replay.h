#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"

namespace Shared::Messages {

/// The things that a replay tells about. A pin's value is its place in the pin layout.
enum class ReplayObjectType : int32_t { Pin1, Pin2, Pin3, Pin4, Pin5, Pin6, Pin7, Pin8, Pin9, Pin10, Ball };

enum class ReplayCommandType : int32_t {
    None,
    OpenWindow, ///< The player opened the menu of balls.
    CloseWindow,
    AimBall, ///< A finger lies on the ball, and touches the aiming plane at this point.
    ThrowBall,
    SetRelease,
    SetMaxRelease,
    BallHitLane,
    ChangePreset, ///< Another ball was chosen.
    ChangeAimDirection,
    ChangeAimTwist,
    SetThrowVisual,
    LuckyPinToss,
    ExtraEffect,
    BallBlaster,
    InvalidReplay, ///< The last command of a replay that does not count.
};

enum class ReplayCommandState : int32_t { None, Start, Stop, Execute, Invoke };

enum class ReplayCommandSource : int32_t {
    None,
    AimBallWindow,
    ReleaseWindow,
    ReleaseSetupWindow,
    PhysicEvent,
    PresetMonitor,
    ExtraEffectHelper,
};

/// Something that the player did, or that happened to the ball, while a throw was recorded.
struct ReplayCommand {
    ReplayCommandType Type{};
    ReplayCommandState State{};
    ReplayCommandSource Source{};
    List<float> Parameters; ///< The type says how many parameters there are, and of which kind.
    float Time = 0.0f; ///< The seconds since the recording began.

    ReplayCommand() = default;
    explicit ReplayCommand(ReplayCommandSource source)
        : Source(source)
        , Parameters(EMPTY)
    {
    }
    ReplayCommand(ReplayCommandSource source, ReplayCommandType type, ReplayCommandState state,
                  List<float> parameters = EMPTY)
        : Type(type)
        , State(state)
        , Source(source)
        , Parameters(std::move(parameters))
    {
    }

    MEMBERS_BY_INDEX(MEMBER(Type), MEMBER(State), MEMBER(Source), MEMBER(Parameters), MEMBER(Time))
};

/// The place and turn of an object: metres, and Euler angles in degrees from 0 to 360. Both hold x, y and z, or
/// whatever a peer made of them.
struct ReplayPositionData {
    ReplayObjectType ObjectType{};
    List<float> Position;
    List<float> Rotation;

    MEMBERS_BY_INDEX(MEMBER(ObjectType), MEMBER(Position), MEMBER(Rotation))
};

/// A sound that an object began or ended. This client records none.
struct ReplaySoundData {
    enum class SoundEventType : int32_t { PLAY, STOP };

    ReplayObjectType ObjectType{};
    uint8_t SoundId = 0;
    SoundEventType EventType{};

    MEMBERS_BY_INDEX(MEMBER(ObjectType), MEMBER(SoundId), MEMBER(EventType))
};

/// The lane at one moment of a throw. Between the first and the last frame only what moves is listed.
struct ReplayFrame {
    List<ReplayPositionData> PositionDatas = EMPTY;
    List<ReplaySoundData> SoundEvents = EMPTY;
    float Time = 0.0f; ///< The seconds since the recording began.

    /// The answer is null when the object is not listed.
    const ReplayPositionData* GetPositionDataForObjectType(ReplayObjectType type) const;

    MEMBERS_BY_INDEX(MEMBER(PositionDatas), MEMBER(SoundEvents), MEMBER(Time))
};

struct ReplayCommandList {
    Shared::List<ReplayCommand> List = EMPTY;

    MEMBERS_BY_INDEX(MEMBER(List))
};

struct ReplayFrameList {
    Shared::List<std::shared_ptr<ReplayFrame>> List = EMPTY;

    MEMBERS_BY_INDEX(MEMBER(List))
};

struct ReplayBallList {
    Shared::List<int32_t> List = EMPTY;

    MEMBERS_BY_INDEX(MEMBER(List))
};

/// One recorded throw: what the player did, and where the ball and the pins were at every step. Its commands and frames
/// travel packed; the first and the last frame travel open as well, so that the pins can be judged without unpacking.
struct ReplayTurnData {
    static constexpr uint8_t REPLAY_VERSION = 10;

    uint8_t Version = 0;
    ReplayCommandList _commands; ///< The commands in the order of recording.
    ReplayFrameList _frames;
    Text PlayerId;
    uint8_t Frame = 0; ///< The frame, and `Throw` below it, count from 1.
    uint8_t Throw = 0;
    Text BallId;
    int32_t PinId = 0; ///< The value is passed on as it came.
    int32_t FrameCompression = 0; ///< The recording keeps every such frame: 1 keeps all of them.
    int32_t FamePoints = 0;
    Bytes CommandsData; ///< The packed form of `_commands`.
    Bytes FramesData; ///< The packed form of `_frames`.
    /// This is also the first entry of `_frames`, and `LastFrame` is their last.
    std::shared_ptr<ReplayFrame> FirstFrame;
    std::shared_ptr<ReplayFrame> LastFrame;
    bool IsPerfectThrow = false;
    Text PinLayout = "";

    ReplayTurnData() = default;
    /// Makes the replay of a throw that is about to be recorded.
    explicit ReplayTurnData(Text playerId)
        : Version(REPLAY_VERSION)
        , PlayerId(std::move(playerId))
    {
    }

    const List<ReplayCommand>& GetCommands() const { return _commands.List; }
    const List<std::shared_ptr<ReplayFrame>>& GetFrames() const { return _frames.List; }
    void AddReplayCommand(ReplayCommand command) { _commands.List.push_back(std::move(command)); }
    void AddReplayFrame(std::shared_ptr<ReplayFrame> replayFrame);
    void SetTurnInfo(int32_t frameNumber, int32_t throwNumber);
    void SetThrowInfo(Text ballId) { BallId = std::move(ballId); }
    /// Forgets the recording, but not whose throw it is.
    void Clear();

    /// Adds a last command that says that this replay does not count.
    void MarkAsInvalid();
    bool IsValid() const;

    MEMBERS_BY_INDEX(MEMBER(Version), MEMBER(PlayerId), MEMBER(Frame), MEMBER(Throw), MEMBER(BallId), MEMBER(PinId),
                     MEMBER(FrameCompression), MEMBER(FamePoints), MEMBER(CommandsData), MEMBER(FramesData),
                     MEMBER(FirstFrame), MEMBER(LastFrame), MEMBER(IsPerfectThrow), MEMBER(PinLayout))
};

} // namespace Shared::Messages
