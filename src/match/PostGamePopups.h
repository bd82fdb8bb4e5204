#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "match/AdInterstitialHelper.h"
#include "network/NetworkRouter.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/PopupChain.h"

namespace Gameplay {

/// The windows that open by themselves between the result of a match and the menu, one after the other.
class PostGamePopups final : public Engine::Object {
public:
    /// Takes the last room that the player had opened before the match.
    PostGamePopups(Client::CoreLoop::CoreServices& services, Network::CustomNetworkMode mode, int32_t lastUnlockedRoom,
                   Engine::Action<> exitToMainMenu);

    void Start(bool shouldSkipInterstitial);

private:
    bool HasWon() const;
    bool TryShowInterstitial();
    bool TryShowRoomUnlockPopup();
    bool TryShowLavaEvent();
    bool TryShowLavaWinners();
    bool TryShowLeaguePopup();
    bool ExitToMainMenu();
    void GoOn() { _chain.Run(); }

    // A window is closed by the player, or together with the lane when the line is lost.
    void OnNewRoomClosed(UISystem::BaseController& popup);
    void OnLavaClosed(UISystem::BaseController& popup);
    void OnPopupClosed(UISystem::BaseController& /*popup*/) { GoOn(); }

    Client::CoreLoop::CoreServices& _services;
    const Network::CustomNetworkMode _mode;
    const int32_t _lastUnlockedRoom;
    const Engine::Action<> _exit;
    AdInterstitialHelper _interstitial;
    bool _shouldSkipInterstitial = false;
    UISystem::PopupChain _chain;
    std::shared_ptr<UISystem::BaseController> _popup; ///< The window that is open.
};

} // namespace Gameplay
