#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Ref.h"
#include "ui/windows/BaseController.h"

namespace UISystem {
class MetaMenuHolder;
class MetaTutorialWindowController;
class UnitMainMenuAnimator;
} // namespace UISystem

namespace Client::CoreLoop {

/// Leads through the stages of the first-time tutorial that play in the main menu. Each visit to the menu makes a new
/// one.
class MenuTutorial final : public Engine::Object {
public:
    MenuTutorial(CoreServices& services, UISystem::MetaMenuHolder& menu, UISystem::UnitMainMenuAnimator* bowler);
    ~MenuTutorial();

    /// Answers whether a window was opened for the current stage. The stages then lead on by themselves.
    bool TryShow();

private:
    void ShowWindow();
    bool ShowAdOffer();
    void ShowFirstChest();
    void OnFirstChestClosed();
    void ShowAgain();
    void BlockTouches(bool areBlocked);

    // The lesson about spin begins with the first ball that can spin, once the chest that held it is closed.
    void ShowSpinLesson();
    void StartSpinMatch();
    void WaitForSpinBall();
    bool HasSpinBall() const;

    /// Runs the action once, when the window is closed.
    void After(UISystem::BaseController& window, Engine::Action<> action);
    void OnWindowHidden(UISystem::BaseController& window);

    CoreServices& _services;
    UISystem::MetaMenuHolder& _menu;
    Engine::Ref<UISystem::UnitMainMenuAnimator> _bowler;
    std::shared_ptr<UISystem::MetaTutorialWindowController> _metaTutorialController;
    bool _areTouchesBlocked = false;
    Engine::Action<> _afterWindow; ///< The tutorial waits for one window at a time.
};

} // namespace Client::CoreLoop
