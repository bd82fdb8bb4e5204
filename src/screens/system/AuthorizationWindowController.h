#pragma once

#include "engine/base/Action.h"
#include "ui/windows/PlainWindow.h"

namespace UISystem {

/// Seen while the client starts, signs in and goes back to the menu: a bar that fills.
class AuthorizationWindowController final : public PlainWindow {
public:
    AuthorizationWindowController() { SetContent({"", "", 0.0f, {}}); }

    void SetProgress(float progress);
    /// Moves the bar in so many seconds of game time and then calls back; a later call replaces this one. It ends
    /// without a word when the application's state changes.
    void UpdateProgress(float toProgress, float time, Engine::Action<> callback = {});
    void ResetProgress();

private:
    void MoveBar();
    void Stop();

    float _from = 0.0f;
    float _to = 0.0f;
    float _startTime = 0.0f;
    float _duration = 0.0f;
    Engine::Action<> _callback;
};

} // namespace UISystem
