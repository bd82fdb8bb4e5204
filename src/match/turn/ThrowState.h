#pragma once

#include "foundation/ConsoleCommands.h"
#include "integrations/AnalyticParameters.h"
#include "match/turn/LaunchState.h"
#include "match/turn/TurnStateMachine.h"

namespace Gameplay {

/// The player's throw in a match with a score sheet. Its time can run out, and analytics and the chat are told of it.
class ThrowState final : public LaunchState {
public:
    explicit ThrowState(TurnStateMachine& context);

    void OnEnter() override;
    void Execute(float deltaTime) override;
    void OnExit() override;

private:
    void HandleBallSelectMenuSwitched(bool isOpened);
    void HandleBallSelectChanged(bool shouldOpen);
    void HandleSlingshotModeChanged(const SlingshotMode& newMode);
    void HandleBallSelected(const Engine::Text& ballId);

    void OnLetGo() override { _isLetGo = true; }
    void OnRelease(float power) override;
    void OnLaunched() override;
    /// Tells analytics of a step, while the first match against another player is played.
    void TrackTutorialStep(const char* step, Client::AnalyticParameters data);

    void SetBallMass(float mass);
    void SetPinMass(float mass);
    void SetPinLayout(std::string pinLayout);

    const TurnStateMachine& _turn;
    const TurnParts& _match;
    float _turnTime = 0.0f; ///< seconds
    bool _isLetGo = false;
    ConsoleCommands _commands;
};

} // namespace Gameplay
