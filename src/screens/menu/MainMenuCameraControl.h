#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Fields.h"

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

} // namespace UISystem
