#pragma once

#include "engine/base/Geometry.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Fields.h"

namespace UISystem {

/// Moves the camera behind the main menu from page to page. It looks up as far as the bowler needs to stand between the
/// bars above and the buttons below, which leave another part of each screen free.
class MainMenuCameraControl final : public Engine::Behaviour {
public:
    static constexpr const char* CLIP_NAME = "MainMenuCameraAnimation";

    /// Moves the camera to a place between the first page at 0 and the last one at 1.
    void ToProgress(float progress);

    void OnUpdate() override;

    FIELDS(FIELD(_animation))

private:
    Engine::Ref<Engine::ClipPlayer> _animation;
    float _progress = 0.5f;
    Engine::Rect _safeArea; ///< The safe area for which the camera looks up.
};

} // namespace UISystem
