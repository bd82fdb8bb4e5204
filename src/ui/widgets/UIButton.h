#pragma once

#include <string_view>

#include "engine/base/Subscriptions.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerEvents.h"
#include "ui/widgets/TrackedColors.h"
#include "ui/windows/BaseView.h"

class SoundBehaviour;

namespace Engine {
class Label;
}

namespace UISystem {

class EffectView;
class UIButton;
class UIButtonLinkedObject;
class UIButtonStyledLinkedObject;

/// The events by which screens hear of a button. Each handler is there once, at its latest place.
class UIButtonCommand final {
public:
    Engine::UniqueEvent<UIButton&> OnClick;
    Engine::UniqueEvent<UIButton&> OnSelect; ///< A finger has come down on the button.
    Engine::UniqueEvent<UIButton&> OnDeselect; ///< The finger is gone again, wherever it was lifted.

    void RemoveAllClickedListeners() { OnClick.Clear(); }
    void HandleClick(UIButton& button) const { OnClick.Raise(button); }
};

/// The events of a choice that others can accept or take back.
class UIToggleCommand final {
public:
    Engine::Event<bool> Toggled;
    Engine::Event<> Undo;

    void OnToggled(bool isSelected) const { Toggled.Raise(isSelected); }
    void Cancel() const { Undo.Raise(); }
};

/// The button of every screen: the engine's own with states, colours, effects and sound. Screens listen to its command
/// from their show to their hide:
///
///     _subscriptions.Add(LocalView()->BtnClose->Command().OnClick, {*this, &ShopController::OnCloseClick});
class UIButton : public BaseView,
                 public Engine::IPointerDown,
                 public Engine::IPointerUp,
                 public Engine::IPointerEnter,
                 public Engine::IPointerExit {
public:
    Engine::Event<UIButton&> OnResetState; ///< The button's object was switched off.
    Engine::Event<ButtonState> OnStateChanged; ///< Comes also when the button was set to the state that it had.
    Engine::Event<UIButton&, bool> OnHowerChanged; ///< The finger that holds the button has left it or come back.

    ButtonState State() const { return _state; }
    void SetState(ButtonState state);
    /// Answers whether the button's own switch is on: see `Control::IsInteractable`.
    bool Enable() const;
    void SetEnable(bool enable);
    /// Switches the button on, or off and grey.
    void SetAvailable(bool isAvailable);

    /// Sets the label's text. Nothing happens without a label.
    void SetText(std::string_view value);
    Engine::Label* Label() const { return _label.Get(); }
    /// Takes the colours of the button's face away, or gives them back.
    void SwitchGrayscale(bool value);

    /// Gives the style. It is null until the button's colours are first needed, unless it was given one.
    const std::shared_ptr<UIButtonStyle>& Style() const { return _style; }
    UIButtonCommand& Command() { return _command; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerEnter(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;

    FIELDS(FIELDS_OF(BaseView), OPTIONAL(_button), OPTIONAL(_label), FIELD(_useDefaultTapSound),
           FIELD(_disableEffectsOnInactive), FIELD(_useLockedColorOnInactive), OPTIONAL(_style), FIELD(_useStyle),
           FIELD(_mixColors), FIELD(_collectPressChangeColorObjects), FIELD(_onPressChangeColorObjects),
           FIELD(_ignoreChangingColorObjects), OPTIONAL(_idleEffect), OPTIONAL(_tapEffect),
           OPTIONAL(_selectedIdleEffect), OPTIONAL(_selectedTapEffect), FIELD(_linkedObjects),
           OPTIONAL(_soundBehaviour))

private:
    Engine::Button& StandardButton() const;
    void HandleClick();

    void CollectGraphics();
    void Collect(Engine::SceneObject& object, bool isInStyledPart);
    void Track(Engine::SceneObject& object);
    void ShowColors(ButtonState state);
    void RestoreColors();
    void ShowNormalLook();
    void ShowPressedLook();
    void ApplyToLinked(ButtonState state);

    void RefreshEffects();
    void StopEffects(bool forced);

    mutable Engine::Ref<Engine::Button> _button; ///< Without a button, the one on the own object is taken.
    Engine::Ref<Engine::Label> _label;
    bool _useDefaultTapSound = true;
    bool _disableEffectsOnInactive = true;
    bool _useLockedColorOnInactive = false;
    std::shared_ptr<UIButtonStyle> _style;
    bool _useStyle = true;
    bool _mixColors = true; ///< The state's colours tint the button's own, and do not cover them.
    bool _collectPressChangeColorObjects = true;
    Engine::List<Engine::Ref<Engine::SceneObject>> _onPressChangeColorObjects;
    Engine::List<Engine::Ref<Engine::SceneObject>> _ignoreChangingColorObjects;
    Engine::Ref<EffectView> _idleEffect;
    Engine::Ref<EffectView> _tapEffect;
    Engine::Ref<EffectView> _selectedIdleEffect;
    Engine::Ref<EffectView> _selectedTapEffect;
    Engine::List<Engine::Ref<UIButtonLinkedObject>> _linkedObjects;
    Engine::Ref<SoundBehaviour> _soundBehaviour;

    UIButtonCommand _command;
    ButtonState _state = ButtonState::Normal;
    TrackedColors _colors;
    std::vector<Engine::Ref<UIButtonStyledLinkedObject>> _styledObjects;
    bool _isCollected = false;
    bool _isPressed = false;
    /// A finger holds the button. This lasts from the press to the release, also while the finger is beside the button.
    bool _isHowered = false;
    int _pressedBy = 0; ///< The id of the finger that counts.
    bool _ignoresClick = false;
};

/// A row of buttons, of which one is chosen. Each has objects that it shows.
class UITabHolder final : public Engine::Behaviour {
public:
    Engine::Event<int> OnTabClicked;

    /// Chooses a tab without telling anybody. For an index beyond the tabs nothing happens.
    void SwitchToTab(int tabIndex);
    int SelectedTabIndex() const { return _selectedTabIndex; }

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_tabs), FIELD(_contents))

private:
    void OnClick(UIButton& button);
    void Select(const UIButton* selected);

    Engine::List<Engine::Ref<UIButton>> _tabs;
    Engine::List<Engine::Ref<Engine::SceneObject>> _contents;
    Engine::Subscriptions _subscriptions;
    int _selectedTabIndex = -1;
};

} // namespace UISystem
