#pragma once

#include "engine/base/Subscriptions.h"
#include "match/turn/ThrowMachine.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

/// The state in which the player chooses a ball and works the slingshot, until the ball is launched.
class LaunchState : public BaseTurnState {
public:
    using BaseTurnState::BaseTurnState;

    void OnEnter() override;
    void OnExit() override;

protected:
    /// The player has let go of the ball, which still flies through the slingshot: from here on the throw counts.
    virtual void OnLetGo() { }
    /// The ball is about to leave the slingshot.
    virtual void OnRelease(float /*power*/) { }
    /// The ball has left the slingshot.
    virtual void OnLaunched() { }

    Engine::Subscriptions _subscriptions;

private:
    void HandleBallSelectMenuSwitched(bool isOpened);
    void HandleBallThrow(Engine::Vector3 force);
    void Launch(Engine::Vector3 force, float speed);
    void TellThrow(float speed, float power);

    bool _isCalculatedChancesForBalls = false;
    /// This config is held while the state is current.
    std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> _statConvertionConfig;
};

} // namespace Gameplay
