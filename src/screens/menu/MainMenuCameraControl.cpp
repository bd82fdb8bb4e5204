#include "screens/menu/MainMenuCameraControl.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Quaternion.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/view/Camera.h"
#include "ui/windows/CanvasHelper.h"

using Engine::Screen;

namespace UISystem {

namespace {

constexpr Engine::Vector2 DESIGN = Engine::Canvas::COMMON_SCREEN;
constexpr float BARS = 296.0f; ///< The height that the bars take from the upper edge, in units of the design.
constexpr float BUTTONS = 920.0f; ///< The height that the buttons take from the lower edge, in units of the design.

/// Gives the middle of the part that is left free: 0 is the middle of the screen, and 1 its upper edge.
float FreeMiddle(Engine::Vector2 screen, const Engine::Rect& safeShares)
{
    const float unit = std::min(screen.x / DESIGN.x, screen.y / DESIGN.y);
    return safeShares.y + safeShares.Max().y + (BUTTONS - BARS) * unit / screen.y - 1.0f;
}

} // namespace

void MainMenuCameraControl::ToProgress(float progress)
{
    Engine::ClipPlayer::State* state = _animation->FindState(CLIP_NAME);
    if (!state)
        return;
    state->Time = progress;
    state->IsEnabled = true;
    state->Weight = 1.0f;
    _animation->Sample();
    state->IsEnabled = false; // The animation never plays by itself.

    _progress = progress;
    _safeArea = Screen::SafeArea();
    const auto* camera = Owner()->FindBehaviour<Engine::Camera>();
    if (!camera)
        return;
    const float edge = std::tan(camera->FieldOfView * 0.5f * Engine::DEGREES_TO_RADIANS);
    const auto angleTo = [&](float height) { return std::atan(height * edge) / Engine::DEGREES_TO_RADIANS; };
    const float up = angleTo(FreeMiddle(DESIGN, {0.0f, 0.0f, 1.0f, 1.0f}))
        - angleTo(FreeMiddle(Screen::Size(), CanvasHelper::SafeShares(Screen::Size())));
    Owner()->SetLocalRotation(Owner()->LocalRotation() * Engine::Quaternion::FromEuler({-up, 0.0f, 0.0f}));
}

void MainMenuCameraControl::OnUpdate()
{
    if (_safeArea != Screen::SafeArea())
        ToProgress(_progress);
}

} // namespace UISystem
