#pragma once

#include "core/data/FeatureData.h"
#include "engine/base/Subscriptions.h"
#include "model/events/WheelOfFortune.h"
#include "ui/widgets/UIButton.h"

// These buttons of the home page also tell when something waits behind them.

namespace UISystem {

class NoticeMMButton : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_button))

protected:
    virtual void HandleClick() = 0;

    Engine::Ref<UIButton> _button;

private:
    Engine::Subscriptions _subscriptions;
};

/// A button that is lit, with a badge, while there is something for free.
class FreeThingMMButton : public NoticeMMButton {
public:
    void Setup(bool isAvailable);

    FIELDS(FIELDS_OF(NoticeMMButton), FIELD(_imgBackOnAdAvailable), FIELD(_imgBadge))

private:
    Engine::Ref<Engine::Graphic> _imgBackOnAdAvailable;
    Engine::Ref<Engine::Graphic> _imgBadge;
};

class AdCinemaMMButton final : public FreeThingMMButton {
public:
    Engine::Event<> OnAdCinemaButtonClick;

    FIELDS(FIELDS_OF(FreeThingMMButton))

private:
    void HandleClick() override { OnAdCinemaButtonClick.Raise(); }
};

class FreeCalendarMMButton final : public FreeThingMMButton {
public:
    Engine::Event<> OnFreeCalendarButtonClick;

    FIELDS(FIELDS_OF(FreeThingMMButton))

private:
    void HandleClick() override { OnFreeCalendarButtonClick.Raise(); }
};

class WheelOfFortuneMMButton final : public NoticeMMButton {
public:
    using SpinnerType = Shared::Messages::WheelOfFortune::SpinnerType;

    Engine::Event<> OnWheelOfFortuneClicked;

    /// Sets the button's state. With `None` it can be seen and not be pressed.
    void Setup(SpinnerType type);

    FIELDS(FIELDS_OF(NoticeMMButton), FIELD(_allObjects), FIELD(_freeSpinObjects), FIELD(_paidSpinObjects))

private:
    using Objects = Engine::List<Engine::Ref<Engine::SceneObject>>;

    static void SetObjectState(const Objects& objects, bool state);
    void HandleClick() override { OnWheelOfFortuneClicked.Raise(); }

    Objects _allObjects;
    Objects _freeSpinObjects;
    Objects _paidSpinObjects;
};

} // namespace UISystem
