#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/states/CoreState.h"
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

/// The main menu. It decides what opens by itself on arrival, and prepares the way into a match.
class MetaMenuState final : public CoreState {
public:
    explicit MetaMenuState(CoreLoopStateMachine& context);
    ~MetaMenuState() override;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

    /// Of this visit.
    UISystem::MetaMenuHolder& Menu() const { return *_metaMenuHolder; }

private:
    void SceneLoaded(const std::string& name);
    void Init();
    void RefreshData();
    void TrackLoadingTime();
    void ChooseReturnFlow();
    void OnLastMatchRewardShowed();

    // What may open by itself, each true when it has opened something.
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

    void OnOneTimeOfferUpdated();
    void OnCanShowOneTimeOffer(const bool& canShow);
    void ShowOneTimeOfferFirst();

    void HandleContextTutorialStageEnded();

    // The ways out.
    void OnPlayClick();
    void OnPracticePlayClick(int32_t roomId, const Engine::Text& pinLayoutId);
    void OnPVELevelPlayClick(int32_t fameLevel, const Engine::Text& fameStep, const Engine::Text& pveLevel);

    int64_t Followers() const;

    std::vector<std::string> _sceneToLoad;
    UISystem::PopupChain _windowsToShow;
    // New ones at each visit.
    std::unique_ptr<UISystem::MetaMenuHolder> _metaMenuHolder;
    std::unique_ptr<MenuTutorial> _menuTutorial;
    std::unique_ptr<NewFameLevelHelper> _newFameLevelHelper;
    std::unique_ptr<Tutorial::ContextTutorialHelper> _contextTutorialHelper;
    std::unique_ptr<LeaguePromotionModule> _leaguePromotionModule;
    std::unique_ptr<DiscordJoinHelper> _discordJoinHelper;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client::CoreLoop
