#pragma once

#include <string_view>

#include "engine/base/Action.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class TextMeshLinkHandler;
class UIProgressBarExtention;
class UIProgressBarView;

class AuthorizationWindowView final : public BaseView {
public:
    Engine::Ref<UIProgressBarView> LoadingBar;
    Engine::Ref<Engine::Label> LblNotice; ///< This text takes the place of the bar.
    Engine::Ref<TextMeshLinkHandler> ChinaInfoLinkHandler; ///< The line about the game's number in the public registry.

    FIELDS(FIELDS_OF(BaseView), FIELD(LoadingBar), FIELD(LblNotice), FIELD(ChinaInfoLinkHandler))
};

/// The window with a bar that fills while the client starts, signs in and goes back to the menu. Whoever has shown the
/// window moves the bar, which never runs back: `reached` tells the next window, too, where it was.
class AuthorizationWindowController final : public WindowController<AuthorizationWindowView> {
public:
    explicit AuthorizationWindowController(float& reached)
        : _reached(reached)
    {
    }

    void SetProgress(float progress);
    /// Moves the bar to its new place within `time` seconds of game time and then calls back. A later call replaces
    /// this one. The movement ends without a call when the application's state changes.
    void UpdateProgress(float toProgress, float time, Engine::Action<> callback = {});
    /// Says why it will not go on, in place of the bar.
    void ShowNotice(std::string_view text);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    UIProgressBarExtention& Bar() const;
    static void HandleLinkClick(const std::string& linkID);

    float& _reached;
};

} // namespace UISystem
