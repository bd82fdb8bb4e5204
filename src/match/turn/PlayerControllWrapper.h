#pragma once

#include "core/data/TutorialStage.h"
#include "match/turn/ITurnControllWrapper.h"
#include "match/turn/TurnStateMachine.h"
#include "match_rules/replayer/ReplayRecorder.h"

namespace Gameplay {

/// Leads the player through their throws, and records them.
class PlayerControllWrapper final : public ITurnControllWrapper {
public:
    explicit PlayerControllWrapper(const TurnParts& parts);

    /// Sets the stage of the tutorial. In lessons the time does not run out.
    void SetTutorialStage(Tutorial::TutorialStage stage);

    /// Tells the state of the throw, which is `Exit` between the throws.
    Engine::Event<TurnState>& OnTurnStateChanged() { return _turnStateMachine.StateChanged; }

    void Start(const PlayerFrameData& playerFrameData) override;
    void Throw(Engine::Action<> onThrowEnded, bool showTurnLabel) override;
    void SetSelectedBall(const Engine::Text& selectedBallID) override { _selectedBallID = selectedBallID; }
    /// Gives the recording, packed for the way, or null when throws are not recorded.
    std::shared_ptr<ReplayTurnData> GetReplay() override;
    void Skip(Engine::Action<> onSkipped) override { onSkipped(); }
    void Stop() override;

    void Update(float deltaTime) override { _turnStateMachine.Execute(deltaTime); }
    void FixedUpdate(float fixedDeltaTime) override;

private:
    void OnTurnLabelShowed();
    void OnTurnLabelHided() { _parts.EmojiChat.OnTurnNotifierLabelChanged(false); }
    void OnThrowEnded();
    void OnTurnEnded();

    const TurnParts _parts;
    TurnStateMachine _turnStateMachine;
    std::unique_ptr<Replayer::ReplayRecorder> _replayRecorder; ///< The recorder is null when throws are not recorded.
    Replayer::ReplayCommandProvider _replayCommandProvider;
    PlayerFrameData _playerFrameData;
    Engine::Text _selectedBallID = "0";
    Engine::Action<> _onTurnEnded;
};

} // namespace Gameplay
