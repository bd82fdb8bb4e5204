#pragma once

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "foundation/GameTimer.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Shows how long the lava event still lasts, in hours, minutes and seconds. It stops with the application's state.
class LavaEventCountdown final : public Engine::Object {
public:
    LavaEventCountdown();

    void Start(const Client::IPlayerData& playerData, Engine::Label& label);
    void Stop();

private:
    void ShowTimeLeft();
    /// Starts to count anew. It also has to be called when the next event has come.
    void Restart();

    GameTimer _timer;
    const Client::IPlayerData* _playerData = nullptr; ///< The player's data, which are null before the first start.
    Engine::Ref<Engine::Label> _label;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
