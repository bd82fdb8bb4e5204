/*
 * Turns pointer events, clicks and state changes into a button's looks, sounds, effects and
 * commands, and joins buttons into tabs. The pointer methods follow one finger and switch between
 * the pressed and the normal look, while the engine's button decides on clicks and calls
 * HandleClick. Colours go through TrackedColors and the styled objects, which are collected once,
 * at the latest when colours are first shown or restored. The tab holder listens to its buttons'
 * clicks, and selects by enabling, setting states and showing contents.
 */
#include "ui/widgets/UIButton.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "ui/widgets/PressedLip.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/windows/EffectView.h"

using Engine::PointerEvent;
using Engine::SceneObject;

namespace UISystem {

namespace {

// The lip is added at the first press and then just switched on and off, so a button that was not
// pressed gets none.
void Sink(Engine::SceneObject& button, bool isPressed)
{
    auto* lip = button.FindBehaviour<PressedLip>();
    if (!lip && isPressed)
        lip = &button.AddBehaviour<PressedLip>();
    if (lip)
        lip->SetEnabled(isPressed);
}

} // namespace

void UIButton::OnCreated()
{
    if (!_soundBehaviour)
        _soundBehaviour = Owner()->FindBehaviour<SoundBehaviour>();
    if (!_label)
        _label = Owner()->FindOnDescendants<Engine::Label>();
    if (_useStyle)
        CollectGraphics();
}

void UIButton::OnEnabled()
{
    StandardButton().Clicked.Add({*this, &UIButton::HandleClick});
    // While the button is not interactable, its effects stay stopped if the flag asks for it;
    // otherwise the idle effect for the state is shown.
    if (_disableEffectsOnInactive && !Enable())
        StopEffects(/*forced=*/true);
    else
        RefreshEffects();
    for (const auto& linked : _linkedObjects)
        if (linked)
            linked->Owner()->SetActive(true);
    ApplyToLinked(_state);
}

void UIButton::OnDisabled()
{
    if (_button) // When a scene ends, the engine's button may be destroyed first.
        _button->Clicked.Remove({*this, &UIButton::HandleClick});
    // Ends a press that disabling cut off; with _isPressed left set, OnPointerDown would refuse
    // the next press.
    _isPressed = _isHowered = false;
    Sink(*Owner(), false);
    StopEffects(/*forced=*/true);
    if (_useStyle) {
        if (_useLockedColorOnInactive && !Enable())
            ShowColors(ButtonState::Locked);
        else
            ShowNormalLook();
        OnResetState.Raise(*this);
    }
    for (const auto& linked : _linkedObjects)
        if (linked)
            linked->Owner()->SetActive(false);
}

// Finds or adds the engine's button at first use, so callers may come before OnEnabled.
Engine::Button& UIButton::StandardButton() const
{
    if (!_button)
        _button = Owner()->GetOrAddBehaviour<Engine::Button>();
    return *_button;
}

// --- What screens set

bool UIButton::Enable() const { return StandardButton().IsInteractable(); }

void UIButton::SetEnable(bool enable)
{
    StandardButton().SetInteractable(enable);
    if (_useStyle && _useLockedColorOnInactive) {
        if (enable)
            RestoreColors();
        else
            ShowColors(ButtonState::Locked);
    }
    // Unlike OnDisabled, this stops the effects without force.
    if (!_disableEffectsOnInactive)
        return;
    if (enable)
        RefreshEffects();
    else
        StopEffects(/*forced=*/false);
}

void UIButton::SetAvailable(bool isAvailable)
{
    SetEnable(isAvailable);
    SwitchGrayscale(!isAvailable);
}

void UIButton::SetState(ButtonState state)
{
    _state = state;
    ApplyToLinked(state);
    if (_disableEffectsOnInactive && !Enable())
        StopEffects(/*forced=*/false);
    else
        RefreshEffects();
    // None changes the state for linked objects and listeners but leaves the colours as they are.
    if (state != ButtonState::None)
        ShowColors(state);
    OnStateChanged.Raise(state);
}

void UIButton::SetText(std::string_view value)
{
    if (_label)
        _label->SetText(value);
}

void UIButton::SwitchGrayscale(bool value)
{
    if (const Engine::Graphic* face = StandardButton().TargetGraphic())
        Engine::GrayEffect::Switch(*face->Owner(), value);
}

// --- The finger

void UIButton::OnPointerDown(PointerEvent& event)
{
    if (!Enable() || _isPressed)
        return;
    // The finger that presses first owns the press until it is lifted; OnPointerDown refuses
    // others meanwhile.
    _ignoresClick = false;
    _pressedBy = event.PointerId;
    _command.OnSelect.Raise(*this);
    _isPressed = _isHowered = true;
    ShowPressedLook();
}

void UIButton::OnPointerUp(PointerEvent& event)
{
    if (_isPressed && event.PointerId != _pressedBy) {
        _ignoresClick = true; // A second finger presses nothing.
        return;
    }
    _ignoresClick = false;
    // A button that was made inactive during the press raises no OnDeselect, but still gets its
    // normal look back below.
    if (Enable())
        _command.OnDeselect.Raise(*this);
    if (std::exchange(_isPressed, false)) {
        _isHowered = false;
        ShowNormalLook();
    }
}

void UIButton::OnPointerEnter(PointerEvent& event)
{
    // _isHowered stays set when the finger slides off, until it is lifted, so sliding back shows
    // the pressed look again.
    if (!_isHowered || event.PointerId != _pressedBy)
        return;
    ShowPressedLook();
    OnHowerChanged.Raise(*this, true);
}

void UIButton::OnPointerExit(PointerEvent& event)
{
    if (!_isHowered || event.PointerId != _pressedBy)
        return;
    ShowNormalLook();
    OnHowerChanged.Raise(*this, false);
}

void UIButton::HandleClick()
{
    // Swallows the click that follows a second finger's release, and clears the mark for the next
    // one.
    if (std::exchange(_ignoresClick, false))
        return;
    // States other than Normal and Selected have no tap effect, but the sound and the command
    // still follow.
    EffectView* effect = _state == ButtonState::Normal ? _tapEffect.Get()
        : _state == ButtonState::Selected              ? _selectedTapEffect.Get()
                                                       : nullptr;
    if (effect)
        effect->PlayOnceEffect();
    if (_useDefaultTapSound && _soundBehaviour)
        _soundBehaviour->PlayOwnOr(SoundTypes::ButtonPress);
    _command.HandleClick(*this);
}

// --- Colours

void UIButton::CollectGraphics()
{
    // Runs once, so objects added below the button later are not coloured with it.
    if (std::exchange(_isCollected, true))
        return;
    if (!_style)
        _style = UIButtonStyle::DefaultStyle();
    for (const auto& object : _onPressChangeColorObjects)
        if (object)
            Track(*object);
    if (_collectPressChangeColorObjects)
        Collect(*Owner(), /*isInStyledPart=*/false);
    _colors.Store();
}

// Walks down from the button itself. Below a styled object plain graphics are left out, since that
// object colours its own part, but further styled objects are still found. With a styled panel
// that holds an icon, the panel is tracked and the icon is not.
void UIButton::Collect(SceneObject& object, bool isInStyledPart)
{
    const bool isStyled = object.FindBehaviour<UIButtonStyledLinkedObject>() != nullptr;
    if (isStyled || !isInStyledPart)
        Track(object);
    for (SceneObject* child : object.Children())
        Collect(*child, isInStyledPart || isStyled);
}

// An ignored object is skipped alone: Collect still visits its children. A styled object is told
// the state instead of having its graphic tinted.
void UIButton::Track(SceneObject& object)
{
    if (std::ranges::find(_ignoreChangingColorObjects, &object) != _ignoreChangingColorObjects.end())
        return;
    if (auto* styled = object.FindBehaviour<UIButtonStyledLinkedObject>()) {
        _styledObjects.emplace_back(styled);
        return;
    }
    if (auto* graphic = object.FindBehaviour<Engine::Graphic>())
        _colors.Add(*graphic);
}

void UIButton::ShowColors(ButtonState state)
{
    // Has to come first, as it also fills in the default style that LookOf needs; SetState gets
    // here even without _useStyle.
    CollectGraphics();
    // Styled objects show Disabled as Selected, while the tracked graphics use the style's own
    // look for Disabled.
    for (const auto& styled : _styledObjects)
        if (styled)
            styled->ApplyColor(state == ButtonState::Disabled ? ButtonState::Selected : state);
    _colors.Show(_style->LookOf(state), _mixColors);
}

void UIButton::RestoreColors()
{
    CollectGraphics();
    for (const auto& styled : _styledObjects)
        if (styled)
            styled->ApplyInitialColor();
    _colors.Restore();
}

void UIButton::ShowNormalLook()
{
    Sink(*Owner(), false);
    if (_useStyle)
        RestoreColors();
    // Linked objects return to the button's state, not to Normal, so those of a selected button
    // look selected again after a press.
    ApplyToLinked(_state);
}

void UIButton::ShowPressedLook()
{
    Sink(*Owner(), true);
    if (_useStyle)
        ShowColors(ButtonState::Pressed);
    ApplyToLinked(ButtonState::Pressed);
}

void UIButton::ApplyToLinked(ButtonState state)
{
    for (const auto& linked : _linkedObjects)
        if (linked)
            linked->ApplyButtonState(state);
}

// --- Effects

void UIButton::RefreshEffects()
{
    // The two idle effects exclude each other; each state but Selected counts as not selected
    // here.
    if (_idleEffect)
        _idleEffect->Owner()->SetActive(_state != ButtonState::Selected);
    if (_selectedIdleEffect)
        _selectedIdleEffect->Owner()->SetActive(_state == ButtonState::Selected);
}

void UIButton::StopEffects(bool forced)
{
    for (const auto* effect : {&_idleEffect, &_selectedIdleEffect, &_selectedTapEffect, &_tapEffect})
        if (*effect)
            (*effect)->StopEffect(forced);
}

// --- Tabs

void UITabHolder::OnEnabled()
{
    for (const auto& tab : _tabs)
        if (tab)
            _subscriptions.Add(tab->Command().OnClick, {*this, &UITabHolder::OnClick});
    // Each time the holder is enabled it starts at the first tab. This raises no OnTabClicked,
    // which is kept for real clicks.
    SwitchToTab(0);
}

void UITabHolder::SwitchToTab(int tabIndex)
{
    if (tabIndex >= 0 && tabIndex < _tabs.Count())
        Select(_tabs[static_cast<size_t>(tabIndex)].Get());
}

// A button that is not among the tabs, or null from an empty entry, leaves all tabs unselected and
// the index at -1. There may be fewer contents than tabs.
void UITabHolder::Select(const UIButton* selected)
{
    _selectedTabIndex = -1;
    for (int i = 0; i < _tabs.Count(); ++i) {
        UIButton* tab = _tabs[static_cast<size_t>(i)].Get();
        if (!tab)
            continue;
        const bool isSelected = tab == selected;
        // The chosen tab cannot be chosen again.
        tab->SetEnable(!isSelected);
        // Comes after SetEnable, so the colours of Selected replace the locked ones that disabling
        // may have shown.
        tab->SetState(isSelected ? ButtonState::Selected : ButtonState::Normal);
        if (i < _contents.Count() && _contents[static_cast<size_t>(i)])
            _contents[static_cast<size_t>(i)]->SetActive(isSelected);
        if (isSelected)
            _selectedTabIndex = i;
    }
}

void UITabHolder::OnClick(UIButton& button)
{
    Select(&button);
    if (_selectedTabIndex >= 0)
        OnTabClicked.Raise(_selectedTabIndex);
}

} // namespace UISystem
