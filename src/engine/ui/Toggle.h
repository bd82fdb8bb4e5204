#pragma once

#include "engine/ui/Control.h"

namespace Engine {

class ToggleGroup;

/// A switch that stays as it was left.
class Toggle final : public Control, public IPointerClick {
public:
    bool IsOn() const { return _on; }
    void SetOn(bool on) { Set(on, /*isTold=*/true); }
    /// Without a word to anybody, the group aside.
    void SetOnSilently(bool on) { Set(on, /*isTold=*/false); }

    void SetGroup(ToggleGroup* group);

    /// Both ways, by the player and by code.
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
    Ref<Graphic> _mark; ///< seen while it is on, with all that is in it
    Ref<ToggleGroup> _group;
};

/// Toggles of which the player can turn on only one.
class ToggleGroup final : public Behaviour {
public:
    /// Whether the player can turn off the one that is on. Code always can.
    bool AllowsNone() const { return _allowsNone; }
    void SetAllowsNone(bool allowsNone) { _allowsNone = allowsNone; }
    /// Null when none is.
    Toggle* TurnedOn() const;

    FIELDS(FIELD(_allowsNone))

private:
    friend class Toggle;

    void TurnOffOthers(Toggle& turnedOn, bool isTold);

    bool _allowsNone = false;
    std::vector<Toggle*> _toggles; ///< those that run
};

} // namespace Engine
