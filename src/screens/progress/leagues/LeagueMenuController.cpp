/*
 * Runs the league page of the menu. The table is set up when the window shows, if the player has a
 * current league, or else later by ShowTable, and it is cleared when the window hides. Activating
 * the page and focusing it both end in ShowTable, which does nothing while the leagues are closed.
 */
#include "screens/progress/leagues/LeagueMenuController.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueBody.h"
#include "ui/scroll/UISwipedPage.h"

namespace UISystem {

LeagueMenuController::LeagueMenuController(Client::CoreLoop::CoreServices& services)
    : _services(services)
{
}

bool LeagueMenuController::AreLeaguesOpen() const
{
    return _services.LeagueModule().IsUnlocked() && _services.PlayerData().Leagues().Get();
}

void LeagueMenuController::OnWindowDidShow()
{
    const auto& leagues = _services.PlayerData().Leagues().Get();
    if (leagues && leagues->CurrentLeagueInfo)
        LocalView()->LeagueBody->Setup(_services, "mm_leagues");
}

void LeagueMenuController::OnWindowWillHide()
{
    // The page is also made inactive below, so that its next activation counts as new and
    // refreshes the lock and the table.
    if (const LeagueMenuView* view = LocalView())
        view->LeagueBody->Clear();
    MenuPage::SetPageActive(false);
}

void LeagueMenuController::SetPageActive(bool active)
{
    // This is read before the base call, which is given the new state; a repeated activation then
    // stops below and leaves the lock and the table alone.
    const bool isNew = active && !IsPageActive();
    MenuPage::SetPageActive(active);
    if (!isNew)
        return;
    if (const LeagueMenuView* view = LocalView())
        view->InitialLock->SetActive(!AreLeaguesOpen());
    ShowTable();
}

void LeagueMenuController::OnPageFocus()
{
    MenuPage::OnPageFocus();
    // The appearance is marked as opened on focus, not on mere activation, and only if the leagues
    // are open.
    if (AreLeaguesOpen())
        _services.LeagueModule().SetLeagueAppearance(Client::LeagueModule::LeagueAppearanceState::Opened);
    ShowTable();
}

void LeagueMenuController::ShowTable()
{
    const LeagueMenuView* view = LocalView();
    if (!view || !AreLeaguesOpen())
        return;
    if (!view->LeagueBody->IsSetUp()) // The player joined a league while the menu was open.
        view->LeagueBody->Setup(_services, "mm_leagues");
    view->LeagueBody->ToCurrentLeague(); // A season may have ended since the page was last seen.
    view->LeagueBody->SwitchToPlayerLayout();
}

} // namespace UISystem
