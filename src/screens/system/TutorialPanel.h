#pragma once

#include <string_view>

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

/// The panel with a hint of the coach. Where the player is to go on by a tap, the panel takes it only after a moment.
class TutorialPanel final : public Engine::Behaviour {
public:
    static constexpr float TAP_TO_CONTINUE_SHOW_DELAY = 1.5f; ///< seconds

    Engine::Action<> OnClick;

    /// Shows a hint. "{0}" in the text is the colour of its important words.
    void ShowPanel(std::string_view text, bool withContinue);
    void HidePanel();

    void OnDestroyed() override;

    FIELDS(FIELD(_lblTitle), FIELD(_objTapToContinue), FIELD(_btnClose))

private:
    void ShowTapToContinue();
    void HandleCloseClick(UIButton& button);
    /// Stops waiting for a tap that an earlier text asked for.
    void StopWaiting();
    void Unhook();

    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::SceneObject> _objTapToContinue;
    Engine::Ref<UIButton> _btnClose; ///< The button covers the whole panel.
};

} // namespace UISystem
