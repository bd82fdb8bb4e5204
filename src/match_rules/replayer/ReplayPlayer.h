#pragma once

#include <memory>

#include "match_rules/replayer/ReplayCommandProvider.h"
#include "match_rules/replayer/ReplayObjectProvider.h"

namespace Replayer {

using Shared::Messages::ReplayTurnData;

/// Plays a recorded throw on the lane: sends its commands at their times, and moves ball and pins from one recorded
/// sample to the next, one at each physics step.
class ReplayPlayer final : public IReplayCommandSender {
public:
    int32_t SpeedFactor = 1; ///< The number of samples that are played in each physics step.
    int32_t SlowdownFactor = 1; ///< The number of physics steps that are taken for each recorded one.

    /// Tells that playing came to its end, or could not begin.
    Engine::Event<> OnPlayerStop;

    explicit ReplayPlayer(std::shared_ptr<ReplayObjectProvider> objectProvider)
        : _objectProvider(std::move(objectProvider))
    {
    }

    void SetReplay(std::shared_ptr<ReplayTurnData> replayData) { _replayData = std::move(replayData); }
    /// Answers whether there is a replay, and one as this client records them.
    bool IsValidReplayVersion() const;

    void Play();
    /// Plays one physics step.
    void Update(float deltaTime);
    /// Stops without telling anybody.
    void Stop() { _isPlayed = false; }
    void Reset();

    /// Gives the part of the replay that decides the throw's result, or null without a replay.
    std::shared_ptr<ReplayTurnData> GetStrippedReplayData() const;

private:
    int32_t TotalSlowdown() const;
    void Rewind();
    void PlayFrame();
    void ProceedThrowFrame(size_t index, float progress);
    void SendDueCommands();
    void End();

    bool _isPlayed = false;
    float _time = 0.0f; ///< The seconds since playing began.
    std::shared_ptr<ReplayObjectProvider> _objectProvider;
    size_t _currentFrame = 0;
    size_t _currentUICommandIndex = 0; ///< The place of the next command to send.
    int32_t _currentSlowdown = 0; ///< The steps that are left on the current frame.
    std::shared_ptr<ReplayTurnData> _replayData;
};

} // namespace Replayer
