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
    Engine::Ref<Engine::Label> LblNotice; ///< stands where the bar was
    Engine::Ref<TextMeshLinkHandler> ChinaInfoLinkHandler; ///< the line about the game's number in the registry

    FIELDS(FIELDS_OF(BaseView), FIELD(LoadingBar), FIELD(LblNotice), FIELD(ChinaInfoLinkHandler))
};

/// Seen while the client starts, signs in and goes back to the menu: a bar that fills. Its progress is for whoever has
/// shown it, and never runs back: `reached` tells the next window, too, where it was.
class AuthorizationWindowController final : public WindowController<AuthorizationWindowView> {
public:
    explicit AuthorizationWindowController(float& reached)
        : _reached(reached)
    {
    }

    void SetProgress(float progress);
    /// Moves the bar in so many seconds of game time and then calls back; a later call replaces this one. It ends
    /// without a word when the application's state changes.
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
