#include "screens/menu/MainMenuCameraControl.h"

namespace UISystem {

void MainMenuCameraControl::ToProgress(float progress)
{
    Engine::ClipPlayer::State* state = _animation->FindState(CLIP_NAME);
    if (!state)
        return;
    state->Time = progress;
    state->IsEnabled = true;
    state->Weight = 1.0f;
    _animation->Sample();
    state->IsEnabled = false; // it never plays by itself
}

} // namespace UISystem
