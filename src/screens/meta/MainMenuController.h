#pragma once

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class UIButton;

class MainMenuView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnPlay;
    Engine::Ref<UIButton> BtnPractice;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnPlay), FIELD(BtnPractice))
};

/// The way from the menu to the lanes: against another player, or alone in the last room that the player has unlocked.
class MainMenuController final : public WindowController<MainMenuView> {
public:
    Engine::Event<> OnRoomsClick; ///< to choose a lane
    Engine::Event<int32_t> OnPracticeStart; ///< room

    explicit MainMenuController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowDidHide() override;

private:
    void OnPlay(UIButton&) { OnRoomsClick.Raise(); }
    void OnPractice(UIButton&);

    Client::CoreLoop::CoreServices& _services;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
