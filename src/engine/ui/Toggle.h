#pragma once

#include "engine/ui/Control.h"

namespace Engine {

class ToggleGroup;

/// A switch that stays as it was left.
class Toggle final : public Control, public IPointerClick {
public:
    bool IsOn() const { return _on; }
    void SetOn(bool on) { Set(on, /*isTold=*/true); }
    /// Switches without raising an event, though the group takes notice.
    void SetOnSilently(bool on) { Set(on, /*isTold=*/false); }

    void SetGroup(ToggleGroup* group);

    /// Raised when the toggle is switched on or off, by the player or by code.
    Event<bool> Changed;

    void OnPointerClick(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(Control), FIELD(_on), FIELD(_mark), OPTIONAL(_group))

private:
    friend class ToggleGroup;

    void Set(bool on, bool isTold);
    void ShowMark();

    bool _on = false;
    Ref<Graphic> _mark; ///< The mark is seen while the toggle is on, with everything below it.
    Ref<ToggleGroup> _group;
};

/// Several toggles, of which the player can turn on only one.
class ToggleGroup final : public Behaviour {
public:
    /// Answers whether the player can turn off the toggle that is on. Code always can.
    bool AllowsNone() const { return _allowsNone; }
    void SetAllowsNone(bool allowsNone) { _allowsNone = allowsNone; }
    /// Gives the toggle that is on, or null when none is.
    Toggle* TurnedOn() const;

    FIELDS(FIELD(_allowsNone))

private:
    friend class Toggle;

    void TurnOffOthers(Toggle& turnedOn, bool isTold);

    bool _allowsNone = false;
    std::vector<Toggle*> _toggles; ///< The toggles that run.
};

} // namespace Engine
