/*
 * Keeps a switch, its mark and its group in step. Clicks and setters alike end in Set, which
 * stores the state, shows the mark, has the group turn the others off and raises Changed last. A
 * group's list holds the enabled toggles, which join and leave it themselves.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace Engine {

void Toggle::Set(bool on, bool isTold)
{
    if (_on == on)
        return;
    _on = on;
    ShowMark();
    if (ToggleGroup* group = IsRunning() && on ? _group.Get() : nullptr)
        group->TurnOffOthers(*this, isTold);
    if (isTold)
        Changed.Raise(on);
}

void Toggle::SetGroup(ToggleGroup* group)
{
    // A running toggle leaves the old group's list and joins the new one's by being disabled and
    // enabled around the change.
    const bool isRunning = IsRunning();
    if (isRunning)
        OnDisabled();
    _group = group;
    if (isRunning)
        OnEnabled();
}

void Toggle::ShowMark()
{
    if (_mark)
        _mark->Owner()->SetActive(_on);
}

void Toggle::OnPointerClick(PointerEvent& /*event*/)
{
    const bool mustStay = _on && _group && !_group->AllowsNone();
    if (IsUsable() && !mustStay)
        SetOn(!_on);
}

void Toggle::OnEnabled()
{
    Control::OnEnabled();
    ShowMark();
    if (_group)
        _group->_toggles.push_back(this);
}

void Toggle::OnDisabled()
{
    Control::OnDisabled();
    if (_group)
        std::erase(_group->_toggles, this);
}

void Toggle::OnAnimated()
{
    Control::OnAnimated();
    ShowMark();
}

void Toggle::OnDefault()
{
    // The face is dark, so that the mark is seen on it.
    if (!Owner()->FindBehaviour<Graphic>())
        Owner()->AddBehaviour<Image>().SetColor(Color::FromBytes(48, 54, 74));
}

Toggle* ToggleGroup::TurnedOn() const
{
    const auto found = std::ranges::find_if(_toggles, &Toggle::IsOn);
    return found == _toggles.end() ? nullptr : *found;
}

void ToggleGroup::TurnOffOthers(Toggle& turnedOn, bool isTold)
{
    // A listener of Changed may enable or disable toggles and so alter _toggles, hence the copy.
    for (Toggle* toggle : std::vector(_toggles))
        if (toggle != &turnedOn)
            toggle->Set(false, isTold);
}

} // namespace Engine
