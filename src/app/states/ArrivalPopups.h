#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/PopupChain.h"

namespace Client {
class DiscordJoinHelper;
class LeaguePromotionModule;
class NewFameLevelHelper;
} // namespace Client
namespace Tutorial {
class ContextTutorialHelper;
}
namespace UISystem {
class MetaMenuHolder;
class UnitMainMenuAnimator;
} // namespace UISystem

namespace Client::CoreLoop {

class MenuTutorial;

/// Opens the windows that come by themselves in the main menu, one after the other. Each visit to the menu makes a new
/// one.
class ArrivalPopups final : public Engine::Object {
public:
    ArrivalPopups(CoreServices& services, UISystem::MetaMenuHolder& menu, UISystem::UnitMainMenuAnimator* bowler);
    ~ArrivalPopups();

    void Start();

    LeaguePromotionModule& LeaguePromotion() const { return *_leaguePromotionModule; }

private:
    // Each of these functions answers whether it has opened something.
    bool TryShowNewActivityUnlock();
    void TryShowApologyPopup();
    bool TryShowTutorial();
    bool TryShowNewFameLevel();
    bool TryShowLeagues();
    bool TryShowWheelOfFortuneOrCalendar();
    bool TryShowOneTimeOffer();
    bool TryShowSpecialOffer();
    bool TryShowContextTutorial();
    bool TryShowSponsorActivitiesHand();
    bool TryShowAdSpetionOffer();
    bool TryShowRateUsPopup();
    bool TryShowDiscordJoinPopup();
    void PrepareWindowsToShowList();
    void CheckForWindowsToShow();
    /// Runs the chain on when the window is closed.
    void ContinueAfter(UISystem::BaseController& window);
    void OnWindowHidden(UISystem::BaseController& window);
    void OnNewFameLevelPopupShowed();
    void OnLeaguePromotionEnded();
    void OnOneTimeOfferClosed();
    void OnAdSpecialOfferClosed();
    void HandleContextTutorialStageEnded();

    void OnOneTimeOfferUpdated();
    void OnCanShowOneTimeOffer(const bool& canShow);
    void ShowOneTimeOfferFirst();

    int64_t Followers() const;

    CoreServices& _services;
    UISystem::MetaMenuHolder& _menu;
    UISystem::PopupChain _windowsToShow;
    const std::unique_ptr<MenuTutorial> _menuTutorial;
    const std::unique_ptr<NewFameLevelHelper> _newFameLevelHelper;
    const std::unique_ptr<Tutorial::ContextTutorialHelper> _contextTutorialHelper;
    const std::unique_ptr<LeaguePromotionModule> _leaguePromotionModule;
    std::unique_ptr<DiscordJoinHelper> _discordJoinHelper;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client::CoreLoop
