/*
 * Plays back a replay in physics steps. `Play` rewinds the counters, then each `Update` advances
 * the clock, moves the bodies through `PlayFrame` and sends the commands that have come due.
 * Listeners may set another replay during a step, so the step holds on to its own and compares the
 * two before it goes on.
 */
#include "match_rules/replayer/ReplayPlayer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "foundation/utilities/MathExtensions.h"
#include "match_rules/Replays.h"

namespace Replayer {

using MathExtensions::MathExtensionMethods;

bool ReplayPlayer::IsValidReplayVersion() const
{
    return _replayData && _replayData->Version == ReplayTurnData::REPLAY_VERSION;
}

int32_t ReplayPlayer::TotalSlowdown() const
{
    // Both factors multiply: a replay with 3 steps per frame at a slowdown of 2 takes 6 steps for
    // each frame. A factor below 1 counts as 1.
    const int32_t recorded = _replayData ? Shared::Messages::Replays::StepsPerFrame(*_replayData) : 1;
    return recorded * std::max(SlowdownFactor, 1);
}

void ReplayPlayer::Rewind()
{
    _time = 0.0f;
    _currentFrame = 0;
    _currentUICommandIndex = 0;
    _currentSlowdown = TotalSlowdown();
    // The speed returns to 1 here, so a caller that wants fast playing sets it after `Play`. The
    // slowdown stays as it was.
    SpeedFactor = 1;
}

void ReplayPlayer::Play()
{
    if (_isPlayed)
        return;
    if (!IsValidReplayVersion()) {
        // Whoever waits for the end hears of it at once, since no update would raise it.
        OnPlayerStop.Raise();
        return;
    }
    // This only logs. Playing still begins, and the first update ends it for want of frames.
    if (_replayData->GetFrames().empty() && !_replayData->FramesData.empty())
        Engine::Log::Error("The throw {0}.{1} of {2} cannot be shown: it was never unpacked", _replayData->Frame,
                           _replayData->Throw, _replayData->PlayerId);
    Rewind();
    _isPlayed = true;
}

void ReplayPlayer::Reset()
{
    Stop();
    Rewind();
}

void ReplayPlayer::End()
{
    // The flag falls before the event, so a listener can call `Play` again at once.
    _isPlayed = false;
    OnPlayerStop.Raise();
}

void ReplayPlayer::Update(float deltaTime)
{
    if (!_isPlayed)
        return;
    const auto replay = _replayData; // Somebody who hears of the end may set another replay.
    _time += deltaTime;
    if (replay->GetFrames().empty()) {
        End();
    } else if (replay->GetFrames().front()->Time < _time) {
        for (int32_t i = 0; i < SpeedFactor && replay == _replayData; ++i)
            PlayFrame();
    }
    if (replay == _replayData)
        SendDueCommands();
}

void ReplayPlayer::PlayFrame()
{
    if (_currentFrame >= _replayData->GetFrames().size()) {
        End();
        return;
    }
    const int32_t slowdown = TotalSlowdown();
    _currentSlowdown = std::max(_currentSlowdown - 1, 0);
    // The steps left count down to 0, so with a slowdown of 4 the progress is 0.25, 0.5, 0.75 and
    // 1, and then the next frame begins.
    ProceedThrowFrame(_currentFrame, 1.0f - static_cast<float>(_currentSlowdown) / static_cast<float>(slowdown));
    if (_currentSlowdown == 0) {
        ++_currentFrame;
        _currentSlowdown = slowdown;
    }
}

void ReplayPlayer::ProceedThrowFrame(size_t index, float progress)
{
    const auto& frames = _replayData->GetFrames();
    // The last frame is its own target, so the bodies stay at its values.
    const auto& next = frames[std::min(index + 1, frames.size() - 1)];
    for (const auto& sample : frames[index]->PositionDatas) {
        Engine::RigidBody* body = _objectProvider->GetBodyForType(sample.ObjectType);
        if (!body)
            continue;
        auto position = MathExtensionMethods::FloatArrayToVector(sample.Position.Items());
        auto rotation = MathExtensionMethods::FloatArrayToQuaternion(sample.Rotation.Items());
        // An object that the next frame lacks is put at this frame's values without blending.
        if (const auto* target = next->GetPositionDataForObjectType(sample.ObjectType)) {
            position = Lerp(position, MathExtensionMethods::FloatArrayToVector(target->Position.Items()), progress);
            rotation = Lerp(rotation, MathExtensionMethods::FloatArrayToQuaternion(target->Rotation.Items()), progress);
        }
        body->MoveTo(position, rotation);
    }
}

void ReplayPlayer::SendDueCommands()
{
    const auto replay = _replayData;
    const auto& commands = replay->GetCommands();
    // The index moves on before the listeners run, so each command counts as sent by then.
    while (_currentUICommandIndex < commands.size() && commands[_currentUICommandIndex].Time < _time)
        OnCommandSended.Raise(commands[_currentUICommandIndex++]);
}

std::shared_ptr<ReplayTurnData> ReplayPlayer::GetStrippedReplayData() const
{
    return _replayData ? Shared::Messages::Replays::GetStrippedData(*_replayData) : nullptr;
}

} // namespace Replayer
