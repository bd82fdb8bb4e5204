/*
 * Builds a replay from two streams on one clock: commands that arrive through `ApplyCommand`, and
 * positions sampled by `Update` once the ball is thrown. `Stop` closes the recording with a full
 * frame, and `GetReplayData` stops, compresses and hands out the result. Outside a recording,
 * updates and commands have no effect.
 */
#include "match_rules/replayer/ReplayRecorder.h"

#include "match_rules/Replays.h"

namespace Replayer {
namespace {

using Shared::Messages::ReplayFrame;

/// Whatever is lower fell off the lane.
constexpr float LOWEST_SAMPLED = -5.0f;

Shared::List<float> Coordinates(Engine::Vector3 value) { return {value.x, value.y, value.z}; }

bool IsMoving(const Engine::SceneObject& object)
{
    const auto* body = object.FindBehaviour<Engine::RigidBody>();
    // Objects that rest, are moved by code or have no body count as still, so partial frames leave
    // them out.
    return body && !body->IsKinematic() && !body->IsSleeping() && object.Position().y > LOWEST_SAMPLED;
}

} // namespace

ReplayRecorder::ReplayRecorder(Text playerId, std::shared_ptr<ReplayObjectProvider> objectProvider)
    : _objectProvider(std::move(objectProvider))
    , _playerId(std::move(playerId))
{
    Prepare();
}

void ReplayRecorder::Record()
{
    if (_isRecorded)
        return;
    Reset();
    _isRecorded = true;
}

void ReplayRecorder::Reset()
{
    _isRecorded = false;
    _isThrowRecorded = false;
    _isReplayDataReady = false;
    _time = 0.0f;
    // The replay is cleared in place, so one that was handed out stays untouched only if `Prepare`
    // comes before the next `Record`.
    _replayData->Clear();
}

void ReplayRecorder::Update(float deltaTime)
{
    if (!_isRecorded)
        return;
    // The count is taken before adding, so frames 0, 75, 150 and so on are full.
    if (_isThrowRecorded)
        AddFrame(_replayData->GetFrames().size() % ADD_FULL_FRAME_CYCLE == 0 ? Sampled::All : Sampled::Moving);
    // The clock also runs before the throw, so the first frame's time tells how long the player
    // took.
    _time += deltaTime;
}

void ReplayRecorder::ApplyCommand(const ReplayCommand& command)
{
    if (!_isRecorded)
        return;
    ReplayCommand recorded = command;
    // The recorder's own clock replaces whatever time the command carried.
    recorded.Time = _time;
    _replayData->AddReplayCommand(std::move(recorded));
}

void ReplayRecorder::Stop()
{
    if (!_isRecorded)
        return;
    _isRecorded = false;
    _isThrowRecorded = false;
    AddFrame(Sampled::All);
}

std::shared_ptr<ReplayTurnData> ReplayRecorder::GetReplayData()
{
    Stop();
    // Compressing happens once for each recording, so asking again does not thin the frames
    // further.
    if (!_isReplayDataReady)
        Shared::Messages::Replays::Compress(*_replayData);
    _isReplayDataReady = true;
    return _replayData;
}

void ReplayRecorder::AddFrame(Sampled sampled)
{
    const auto frame = std::make_shared<ReplayFrame>();
    frame->Time = _time;
    for (const ReplayObject& replayObject : _objectProvider->GetAllObjects()) {
        const Engine::SceneObject* object = replayObject.Object.Get();
        // Inactive objects are left out even of full frames.
        if (object && object->IsActive() && (sampled == Sampled::All || IsMoving(*object)))
            frame->PositionDatas.push_back(
                {replayObject.Type, Coordinates(object->Position()), Coordinates(object->Rotation().Euler())});
    }
    _replayData->AddReplayFrame(frame);
}

} // namespace Replayer
