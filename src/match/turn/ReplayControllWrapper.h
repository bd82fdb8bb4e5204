#pragma once

#include <optional>

#include "engine/base/Subscriptions.h"
#include "match/GameStateMachine.h"
#include "match/turn/BallWatch.h"
#include "match/turn/ITurnControllWrapper.h"
#include "match/turn/Spectators.h"
#include "match_rules/replayer/ReplayPlayer.h"

namespace Gameplay {

/// Plays the opponent's throws as they were recorded. The screens that showed a throw on the opponent's phone show it
/// here too.
class ReplayControllWrapper final : public ITurnControllWrapper {
public:
    ReplayControllWrapper(GameStateMachine& context, PhysicSubject& physicSubject)
        : _context(context)
        , _physicSubject(physicSubject)
        , _watch(physicSubject)
    {
    }

    void Start(const PlayerFrameData& playerFrameData) override;
    void Throw(Engine::Action<> onThrowEnded, bool showTurnLabel) override;
    void SetSelectedBall(const Engine::Text& /*selectedBallID*/) override { }
    /// Gives the recording that decides the result. When there is none, one is made up that fits the opponent's score.
    std::shared_ptr<ReplayTurnData> GetReplay() override;
    void Skip(Engine::Action<> /*onSkipped*/) override { }
    void Stop() override;

    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;

private:
    void PreparePins(const ReplayTurnData* replay);
    std::shared_ptr<ReplayTurnData> MakeUpReplay() const;

    void OnTurnLabelShowed();
    void Play();
    void HandleReplayPlayerStop();
    void HandleBallThrow(Engine::Vector3 force);
    void HandleBallSelected(const Engine::Text& ballId);
    void HandleSlingshotModeChanged(const SlingshotMode& newMode);
    void HandleBallCollisionWithPin(const Engine::Contact& contact);
    void HandleBallCollisionWithTrack();
    void HandleBallCollisionWithGutter();
    void HandleCameraMovementEnded();
    /// Tells analytics of a step, while the first match against another player is played.
    void TrackTutorialStep(const char* step);

    GameStateMachine& _context;
    PhysicSubject& _physicSubject;
    BallWatch _watch;
    std::optional<Spectators> _spectators; ///< They watch from the moment in which the ball is let go.
    PlayerFrameData _playerFrameData;
    Engine::Action<> _onThrowEnded;
    Engine::Subscriptions _subscriptions; ///< The subscriptions of one throw.
    Replayer::ReplayCommandProvider _replayCommandProvider;
    std::optional<Replayer::ReplayPlayer> _replayPlayer; ///< Each throw has another player.
    std::optional<float> _waitingTime; ///< The seconds that this phone has waited for a throw that is still on its way.
};

} // namespace Gameplay
