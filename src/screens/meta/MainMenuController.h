#pragma once

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "screens/system/MenuPage.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class RoomMenuController;

class MainMenuView final : public BaseView {
public:
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<UIButton> BtnPlay;
    Engine::Ref<UIButton> BtnPractice;

    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(BtnPlay), FIELD(BtnPractice))
};

/// The home page, where the menu opens: the way into a match, and all that waits for the player around it.
class MainMenuController final : public MenuPage<MainMenuView> {
public:
    Engine::Event<> OnMatchStart; ///< a match was found
    Engine::Event<int32_t> OnPracticeStart; ///< room
    Engine::Event<uint64_t> OnNotEnoughSilverToPlayRoom; ///< how much is missing

    explicit MainMenuController(Client::CoreLoop::CoreServices& services);
    ~MainMenuController() override;

    /// The choice of a lane.
    void ShowRoomMenu();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void OnPlay(UIButton&) { ShowRoomMenu(); }
    void OnPractice(UIButton&);

    Client::CoreLoop::CoreServices& _services;
    const std::shared_ptr<RoomMenuController> _roomMenuController;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
