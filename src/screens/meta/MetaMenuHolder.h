#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "screens/meta/MenuScene.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class MainMenuController;
class RoomMenuController;

/// The main menu: the way to the lanes. It has no other pages yet; offers and events that open by themselves are seen
/// as notices.
class MetaMenuHolder final : public Engine::Object {
public:
    Engine::Event<> OnMatchStart;
    Engine::Event<int32_t, const Engine::Text&> OnPracticeStart; ///< room, pin layout
    /// Fame level, step and level of the tower.
    Engine::Event<int32_t, const Engine::Text&, const Engine::Text&> OnPVELevelStart;

    Engine::Ref<MainMenuCameraControl> CameraControl;

    explicit MetaMenuHolder(Client::CoreLoop::CoreServices& services);

    void Show();
    void Hide();
    void Update(float /*deltaTime*/) { }

    /// Calls back when the rewards of the last match were seen; at once when there is nothing to see.
    void ShowLastMatchReward(const Engine::Action<>& callback) { callback(); }
    void ShowRoomMenu();
    void SwitchToActivities(bool /*hideOtherWindows*/) { }
    void ShowMainMenuHand() { }
    void ShowSponsorActivitiesHand() { }

    void ShowSpecialOffer(Engine::Action<> onClose);
    void ShowAdSpecialOffer(Engine::Action<> onClose);
    std::shared_ptr<BaseController> ShowWheelOfFortune();
    std::shared_ptr<BaseController> ShowFreeCalendar();

private:
    void StartMatch() { OnMatchStart.Raise(); }
    void StartPractice(int32_t room) { OnPracticeStart.Raise(room, ""); }

    void OnNotEnoughSilver(uint64_t missing);

    const std::shared_ptr<MainMenuController> _mainMenu;
    const std::shared_ptr<RoomMenuController> _roomMenu;
};

} // namespace UISystem
