#include "tools/content_builder/CoachMatch.h"

#include <cmath>

#include "core/data/constants/Lane.h"
#include "engine/base/Clock.h"
#include "foundation/Logger.h"
#include "lane/ThrowLane.h"
#include "match_rules/MatchModule.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/Replays.h"
#include "match_rules/replayer/ReplayRecorder.h"
#include "model/match/Constants.h"
#include "model/match/RecordedReplay.h"
#include "tools/content_builder/SourceContent.h"
#include "wire/Serializer.h"

using namespace Engine;
using namespace Replayer;
using namespace Shared::Messages;
using Game::Constants::BallPosition;
using Game::Constants::TRACK_LENGTH;
using Orvel::Match::MatchModule;

namespace {

constexpr const char* FILE_NAME = "Replays/TutorialSecondStage/Slingshot";
constexpr const char* COACH = Shared::Messages::Constants::BOT_ID;
constexpr const char* BALLS[] = {"newbie_1", "newbie_2", "newbie_3"};
constexpr int32_t ROOM = 1;

constexpr float STEP = Clock::FIXED_STEP_SECONDS;
constexpr float CHOICE_SECONDS = 1.2f;
constexpr float AIM_SECONDS = 1.8f;
constexpr float ROLL_SECONDS = 6.0f;
constexpr float SPEED = 8.5f;
constexpr float LONGEST_PULL = 0.8f;
constexpr float START = Shared::Messages::Constants::THROW_START_ASIDE;

/// The game's lane, with the objects that are recorded.
class CoachLane final {
public:
    explicit CoachLane(World& world)
        : Lane(world)
    {
        List<ReplayObject> pins;
        for (const auto& pin : Lane.Pins().GetPins())
            pins.push_back(pin->ToReplayObject(static_cast<ReplayObjectType>(pins.Count())));
        Objects->SetupReplayRecorder(Lane.TheBall().ToReplayObject(ReplayObjectType::Ball), pins);
    }

    /// Stands these pins up, and gives how far to the side their middle is.
    float SetUp(std::string_view pinLayout, const List<int32_t>& standing)
    {
        const std::vector<Vector3> places = PinLayoutHelper::GetPinLayoutPositions(pinLayout);
        Lane.Pins().SetPinLayoutPositions(places);
        Lane.SetUp(standing);
        Lane.TheBall().SwitchFreeze(true);
        float middle = 0.0f;
        for (const int32_t pin : standing)
            middle += places.at(static_cast<size_t>(pin)).x / static_cast<float>(standing.Count());
        return middle;
    }
    void Throw(float toSide)
    {
        Lane.TheBall().SwitchFreeze(false);
        const float way = (toSide - START) / TRACK_LENGTH;
        Lane.Throw({.Velocity = {SPEED * way, 0.0f, SPEED}, .AngularVelocity = {}}, /*power=*/0.5f, START);
    }

    Gameplay::ThrowLane Lane;
    const std::shared_ptr<ReplayObjectProvider> Objects = std::make_shared<ReplayObjectProvider>();
};

std::shared_ptr<ReplayTurnData> RecordThrow(CoachLane& lane, const PlayerFrameData& turn, const List<int32_t>& standing,
                                            const Text& ball)
{
    using Type = ReplayCommandType;
    using State = ReplayCommandState;
    constexpr auto FINGER = ReplayCommandSource::AimBallWindow;
    constexpr auto PHYSICS = ReplayCommandSource::PhysicEvent;
    constexpr auto BALL_LIST = ReplayCommandSource::PresetMonitor;

    ReplayRecorder recorder(COACH, lane.Objects);
    recorder.SetTurnInfo(turn.Frame, turn.Throw);
    recorder.SetPinLayout(turn.PinLayout);
    recorder.SetThrowInfo(ball);
    // The coach could strike, but this is the player's first match: he throws past the middle of the standing pins, now
    // left, now right.
    const float missed = turn.Frame % 2 == 0 ? -0.28f : 0.28f;
    const float toSide = lane.SetUp(turn.PinLayout, standing) + missed;
    const float swing = std::copysign(0.6f, missed); // The aim stands here when the coach lets go.
    const auto run = [&](float seconds) {
        for (float time = 0.0f; time < seconds; time += STEP) {
            lane.Lane.Step();
            recorder.Update(STEP);
        }
    };

    recorder.Record();
    recorder.ApplyCommand({BALL_LIST, Type::OpenWindow, State::Execute});
    run(CHOICE_SECONDS);
    recorder.ApplyCommand({BALL_LIST, Type::ChangePreset, State::Execute, {0.0f}});
    run(CHOICE_SECONDS);

    // These are the commands that the slingshot gives for a pull, and the ball for its way.
    recorder.ApplyCommand({FINGER, Type::ChangeAimDirection, State::Execute, {0.0f}});
    recorder.ApplyCommand({FINGER, Type::AimBall, State::Start, {START, BallPosition.y, 0.0f, 3.0f}});
    recorder.ApplyCommand({FINGER, Type::SetThrowVisual, State::Execute, {1.0f}});
    constexpr int SAMPLES = 24;
    for (int i = 1; i <= SAMPLES; ++i) {
        run(AIM_SECONDS / SAMPLES);
        const float pull = LONGEST_PULL * std::min(1.0f, 1.5f * static_cast<float>(i) / SAMPLES);
        recorder.ApplyCommand({FINGER, Type::AimBall, State::Execute, {START, BallPosition.y, -pull}});
    }
    recorder.ApplyCommand({FINGER, Type::AimBall, State::Stop, {0.0f, 0.5f + 0.5f * swing}});
    run(0.3f);
    recorder.ApplyCommand({FINGER, Type::ThrowBall, State::Execute});
    recorder.ApplyCommand({PHYSICS, Type::ThrowBall, State::Invoke, {0.5f, 0.0f, 1.0f}});
    recorder.Throw();
    lane.Throw(toSide);
    run(0.1f);
    recorder.ApplyCommand({PHYSICS, Type::BallHitLane, State::Invoke, {0.2f}});
    run(ROLL_SECONDS);
    return recorder.GetReplayData();
}

std::shared_ptr<PlayerMatchData> NewMatch()
{
    const auto coach = std::make_shared<ShortPlayerData>();
    coach->PlayerId = COACH;
    for (const char* ball : BALLS) {
        const auto owned = std::make_shared<ShortPlayerData::PlayerRackspotState::MatchBallState>();
        owned->BallTemplateId = ball;
        owned->Level = 1;
        coach->Rackspot->BallsState.push_back(owned);
    }
    return PlayerMatch::Create(ROOM, ControlType::Slingshot, coach, std::make_shared<PlayerRpgCharacteristics>(),
                               Shared::EMPTY, "");
}

} // namespace

void RecordCoachMatch(ContentSource& source, World& world)
{
    const SourceContent content(source, world);
    const Orvel::Vesk::Serializer::Serializer serializer;
    CoachLane lane(world);
    const Logger logger =
        Logger::CreateLocalLogger("Coach", Logger::LoggingLevel::Error, Logger::StackTraceLevel::Error);
    const auto match = MatchModule::Create({NewMatch()}, {logger});
    while (!match->IsMatchCompleted(COACH)) {
        const PlayerFrameData turn = match->GetNextTurnForPlayer(COACH);
        const auto player = match->GetPlayerMatchData(COACH);
        AddPlayerTurnRequest request;
        request.Data = RecordThrow(lane, turn, PlayerMatch(*player).Sheet().GetLastThrow().StartPinsUp,
                                   match->GetBallsForThrow(COACH, COACH).front());
        Replays::SerializeInternals(*request.Data, serializer);
        match->AddPlayerTurn(&request, COACH);
    }
    ReplayRecording::RecordedReplay recording;
    recording.MatchData = match->GetPlayerMatchData(COACH);
    const Shared::Bytes bytes = serializer.Compress(recording);
    source.BuiltIn[FILE_NAME] = std::string(bytes.Items().begin(), bytes.Items().end());
}
