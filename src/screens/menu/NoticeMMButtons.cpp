/*
 * Connects the home page's notice buttons to their click events and switches the objects that show
 * their state. The base class subscribes on enabling, and its subclasses decide in HandleClick
 * which event to raise.
 */
#include "screens/menu/NoticeMMButtons.h"

namespace UISystem {

void NoticeMMButton::OnEnabled()
{
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { HandleClick(); });
}

void FreeThingMMButton::Setup(bool isAvailable)
{
    _imgBackOnAdAvailable->Owner()->SetActive(isAvailable);
    _imgBadge->Owner()->SetActive(isAvailable);
}

void WheelOfFortuneMMButton::Setup(SpinnerType type)
{
    // Switching everything off first clears the previous state. Types other than Paid light the
    // free objects, so None looks like Free but is disabled below.
    SetObjectState(_allObjects, false);
    SetObjectState(type == SpinnerType::Paid ? _paidSpinObjects : _freeSpinObjects, true);
    _button->SetEnable(type == SpinnerType::Free || type == SpinnerType::Paid);
}

void WheelOfFortuneMMButton::SetObjectState(const Objects& objects, bool state)
{
    for (const auto& object : objects)
        if (object)
            object->SetActive(state);
}

} // namespace UISystem
