#pragma once

#include "engine/base/Subscriptions.h"
#include "foundation/ConsoleCommands.h"
#include "match/turn/TurnStateMachine.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

/// The player chooses a ball and works the slingshot, until the ball is launched or the time has run out.
class ThrowState final : public BaseTurnState {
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
    void HandleBallThrow(Engine::Vector3 force);

    void RecordThrow(float power, const std::shared_ptr<IBallChoice::MatchBallState>& ball);
    void Launch(Engine::Vector3 force, float speed);
    void TellThrow(float speed, float power);
    /// While the first match against another player is played.
    void TrackTutorialStep(const char* step, Client::AnalyticParameters data);

    void SetBallMass(float mass);
    void SetPinMass(float mass);
    void SetPinLayout(std::string pinLayout);

    float _turnTime = 0.0f; ///< seconds
    bool _isCalculatedChancesForBalls = false;
    std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> _statConvertionConfig; ///< while it is current
    ConsoleCommands _commands;
    Engine::Subscriptions _subscriptions;
};

} // namespace Gameplay
