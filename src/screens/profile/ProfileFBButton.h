#pragma once

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

class UIButton;

/// The button that signs in with a social network, and shows when the player has done so.
class ProfileFBButton final : public Engine::Behaviour {
public:
    Engine::Event<> OnButtonClicked;

    void ToNormalState() { SwitchState(/*isLoggedIn=*/false); }
    void ToSelectedState() { SwitchState(/*isLoggedIn=*/true); }

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_button), FIELD(_imgButtonBack), FIELD(_lblButtonTitle), FIELD(_imgFBIcon), FIELD(_imgSign),
           FIELD(_imgShine))

private:
    void SwitchState(bool isLoggedIn);

    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Graphic> _imgButtonBack;
    Engine::Ref<Engine::Label> _lblButtonTitle;
    Engine::Ref<Engine::Graphic> _imgFBIcon;
    Engine::Ref<Engine::SceneObject> _imgSign; ///< The sign that the player has signed in.
    Engine::Ref<Engine::SceneObject> _imgShine;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
