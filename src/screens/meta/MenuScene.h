#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Fields.h"

namespace Client {
class PlayerInventory;
}

namespace UISystem {

/// Moves the camera behind the main menu from page to page.
class MainMenuCameraControl final : public Engine::Behaviour {
public:
    static constexpr const char* CLIP_NAME = "MainMenuCameraAnimation";

    /// 0 shows the first page, 1 the last.
    void ToProgress(float progress);

    FIELDS(FIELD(_animation))

private:
    Engine::Ref<Engine::ClipPlayer> _animation;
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
