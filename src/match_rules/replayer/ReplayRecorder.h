#pragma once

#include <memory>

#include "match_rules/replayer/ReplayCommandProvider.h"
#include "match_rules/replayer/ReplayObjectProvider.h"

namespace Replayer {

using Shared::Text;
using Shared::Messages::ReplayTurnData;

/// Makes the replay of a throw: it holds what the player does from `Record` on, and where ball and pins are at every
/// physics step from `Throw` on. Most steps hold only what moves on the lane, and some hold everything.
class ReplayRecorder final : public IReplayCommandReceiver {
public:
    static constexpr int32_t ADD_FULL_FRAME_CYCLE = 75;

    ReplayRecorder(Text playerId, std::shared_ptr<ReplayObjectProvider> objectProvider);

    /// Begins the replay of another throw.
    void Prepare() { _replayData = std::make_shared<ReplayTurnData>(_playerId); }
    void SetTurnInfo(int32_t frameNumber, int32_t throwNumber) { _replayData->SetTurnInfo(frameNumber, throwNumber); }
    void SetPinLayout(Text pinLayout) { _replayData->PinLayout = std::move(pinLayout); }
    void SetThrowInfo(Text ballId) { _replayData->SetThrowInfo(std::move(ballId)); }
    void SetPerfectThrow(bool value) { _replayData->IsPerfectThrow = value; }

    void Record();
    /// Tells that the ball was released.
    void Throw() { _isThrowRecorded = true; }
    /// Records one physics step.
    void Update(float deltaTime);
    /// Commands outside a recording are dropped.
    void ApplyCommand(const ReplayCommand& command) override;
    void Stop();
    void Reset();

    /// Ends the recording. The answer is the same object until the next `Prepare`.
    std::shared_ptr<ReplayTurnData> GetReplayData();

private:
    enum class Sampled { All, Moving };
    void AddFrame(Sampled sampled);

    bool _isThrowRecorded = false;
    bool _isRecorded = false;
    float _time = 0.0f; ///< The seconds since the recording began.
    std::shared_ptr<ReplayObjectProvider> _objectProvider;
    std::shared_ptr<ReplayTurnData> _replayData;
    bool _isReplayDataReady = false; ///< The frames of the replay are thinned out.
    Text _playerId;
};

} // namespace Replayer
