#pragma once

#include "core/services/Forward.h"
#include "foundation/GameTimer.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Shows how long the lava event still lasts, in hours, minutes and seconds. It stops with the application's state.
class LavaEventCountdown final : public Engine::Object {
public:
    LavaEventCountdown();

    /// The label stays as it is when the event is over.
    void Start(const Client::IPlayerData& playerData, Engine::Label& label);
    void Stop() { _timer.Reset(); }

private:
    void ShowTimeLeft();
    /// The next event can have begun by then.
    void Restart();

    GameTimer _timer;
    const Client::IPlayerData* _playerData = nullptr; ///< from the first start on
    Engine::Ref<Engine::Label> _label;
};

} // namespace UISystem
