/*
 * Leads the player through a chain of windows: the new level, the choice of a sponsor and, after
 * signing, a celebration. CanShowNewFameLevelPopups has to be asked before ShowNewFameLevelPopups,
 * which opens the first window. From there the handlers hide the window that called them and
 * either open the next one or end the chain. Putting off the choice and closing the celebration
 * both raise OnNewFameLevelPopupShowed, so a caller can wait for that one event.
 */
#include "screens/menu/NewFameLevelHelper.h"

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameProgress.h"
#include "screens/events/PlayerFame.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/sponsors/SponsorSelectedWindow.h"
#include "screens/menu/MenuPopups.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;

namespace Client {

NewFameLevelHelper::NewFameLevelHelper(CoreLoop::CoreServices& services)
    : _services(services)
    , _fameLevelConfig(ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>())
{
}

bool NewFameLevelHelper::HasSponsor() const
{
    const auto& fame = _services.PlayerData().FameInfo().Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    return progress && !progress->SelectedSponsor.empty();
}

bool NewFameLevelHelper::CanShowNewFameLevelPopups(int64_t followers) const
{
    const auto level = _fameLevelConfig ? _fameLevelConfig->GetFameLevel(followers) : nullptr;
    const auto& fame = _services.PlayerData().FameInfo().Get();
    // The level needs sponsors to offer, and the player needs fame progress without a chosen
    // sponsor. A missing config or an unknown level gives a null level and so the answer false.
    return level && !level->SponsorsForLevel.empty() && fame && fame->GetCurrent() && !HasSponsor();
}

// Needs a true answer from CanShowNewFameLevelPopups for the same number of followers, because the
// config and the level are used here without a null check.
void NewFameLevelHelper::ShowNewFameLevelPopups(int64_t followers)
{
    const auto level = _fameLevelConfig->GetFameLevel(followers);
    _newFameLevelWindow = std::make_shared<NewFameLevelWindowController>();
    WindowsPool::Instance().ShowWindow(_newFameLevelWindow, WindowLayer::High);
    _newFameLevelWindow->Setup(PlayerFame::GetRarityForFameLevel(level->Id),
                               Localization::GetTranslation(level->Title).Str());
    _newFameLevelWindow->OnCloseClicked = {*this, &NewFameLevelHelper::HandleNewFameLevelClosed};
}

void NewFameLevelHelper::HandleNewFameLevelClosed()
{
    // The exchange empties the member before HideWindow runs, so the helper no longer holds a
    // window that is being closed.
    WindowsPool::Instance().HideWindow(std::exchange(_newFameLevelWindow, nullptr));
    _sponsorSelectWindow = std::make_shared<SponsorSelectWindowController>(_services);
    _sponsorSelectWindow->OnSigneed.Add({*this, &NewFameLevelHelper::HandleNewSponsorSignClicked});
    _sponsorSelectWindow->OnPutOff.Add({*this, &NewFameLevelHelper::HandleSponsorPutOff});
    WindowsPool::Instance().ShowWindow(_sponsorSelectWindow, WindowLayer::High);
}

/// Closes the choice of a sponsor. The next visit to the menu offers it again.
void NewFameLevelHelper::HandleSponsorPutOff()
{
    WindowsPool::Instance().HideWindow(std::exchange(_sponsorSelectWindow, nullptr));
    OnNewFameLevelPopupShowed.Raise();
}

void NewFameLevelHelper::HandleNewSponsorSignClicked()
{
    WindowsPool::Instance().HideWindow(std::exchange(_sponsorSelectWindow, nullptr));
    const auto celebration = std::make_shared<SponsorSelectedWindowController>(_services.PlayerData());
    // The celebration is not kept in a member, so its handler holds a reference to the helper and
    // tests it before raising the event.
    celebration->OnClose.Add([helper = Engine::Ref(this)] {
        if (helper)
            helper->OnNewFameLevelPopupShowed.Raise();
    });
    WindowsPool::Instance().ShowWindow(celebration, WindowLayer::High);
}

} // namespace Client
