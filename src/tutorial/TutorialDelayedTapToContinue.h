#pragma once

#include "engine/scene/Fields.h"

namespace UISystem {
class UIButton;
}

namespace Tutorial {

/// Holds the way on back for a moment, so that a player who has been tapping fast reads first.
class TutorialDelayedTapToContinue final : public Engine::Behaviour {
public:
    static constexpr float TAP_TO_CONTINUE_SHOW_DELAY = 1.5f; ///< seconds

    /// Takes the button that has to wait, or null when only the hint has to.
    void Init(UISystem::UIButton* buttonToControl);

    void OnEnabled() override;
    void OnDestroyed() override;

    FIELDS(FIELD(_initOnEnable), FIELD(_objTapToContinue), OPTIONAL(_buttonToControl))

private:
    void ShowTapToContinue();

    bool _initOnEnable = true;
    Engine::Ref<Engine::SceneObject> _objTapToContinue; ///< The hint, which may be the button itself.
    Engine::Ref<UISystem::UIButton> _buttonToControl;
    Engine::Ref<UISystem::UIButton> _button; ///< The button that has to wait now.
};

} // namespace Tutorial
