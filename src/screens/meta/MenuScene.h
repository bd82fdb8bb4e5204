#pragma once

#include "engine/scene/Fields.h"

namespace Client {
class PlayerInventory;
}

namespace UISystem {

/// Moves the camera of the main menu from page to page. It stands still.
class MainMenuCameraControl final : public Engine::Behaviour {
public:
    FIELDS()
};

/// The bowler in the main menu, who stands still.
class UnitMainMenuAnimator final : public Engine::Behaviour {
public:
    void Setup(const Client::PlayerInventory& /*inventory*/) { }
    void StopTimer() { }
    void PlayCallAnimation() { }

    FIELDS()
};

} // namespace UISystem
