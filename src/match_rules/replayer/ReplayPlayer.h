#pragma once

#include <memory>

#include "match_rules/replayer/ReplayCommandProvider.h"
#include "match_rules/replayer/ReplayObjectProvider.h"

namespace Replayer {

using Shared::Messages::ReplayTurnData;

/// Plays a recorded throw on the lane: sends its commands at their times, and moves ball and pins from sample to
/// sample, one a physics step.
class ReplayPlayer final : public IReplayCommandSender {
public:
    int32_t SpeedFactor = 1; ///< samples a physics step
    int32_t SlowdownFactor = 1; ///< physics steps a recorded step

    /// Playing came to its end, or could not begin.
    Engine::Event<> OnPlayerStop;

    explicit ReplayPlayer(std::shared_ptr<ReplayObjectProvider> objectProvider)
        : _objectProvider(std::move(objectProvider))
    {
    }

    void SetReplay(std::shared_ptr<ReplayTurnData> replayData) { _replayData = std::move(replayData); }
    /// Whether there is a replay, as this client records them.
    bool IsValidReplayVersion() const;

    void Play();
    /// One physics step.
    void Update(float deltaTime);
    /// Without telling anybody.
    void Stop() { _isPlayed = false; }
    void Reset();

    /// What decides the throw's result; null without a replay.
    std::shared_ptr<ReplayTurnData> GetStrippedReplayData() const;

private:
    int32_t TotalSlowdown() const;
    void Rewind();
    void PlayFrame();
    void ProceedThrowFrame(size_t index, float progress);
    void SendDueCommands();
    void End();

    bool _isPlayed = false;
    float _time = 0.0f; ///< seconds since playing began
    std::shared_ptr<ReplayObjectProvider> _objectProvider;
    size_t _currentFrame = 0;
    size_t _currentUICommandIndex = 0; ///< of the next to send
    int32_t _currentSlowdown = 0; ///< steps left on the current frame
    std::shared_ptr<ReplayTurnData> _replayData;
};

} // namespace Replayer
