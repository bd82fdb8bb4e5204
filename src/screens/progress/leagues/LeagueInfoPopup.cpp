/*
 * Drives the popup around the shared league table. Opening resets the view and sets the table up,
 * after which the caller picks a scene: the move after a match, the previous season or the
 * promotion. Scenes that animate the table wait in OnceOpen until the opening animation is over.
 * Closing drops whatever still waits and clears the table.
 */
#include "screens/progress/leagues/LeagueInfoPopup.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Graphic.h"
#include "model/match/MatchMessages.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueBody.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIWindowAnimator.h"

using Shared::Messages::LeagueChanges;

namespace UISystem {

LeagueInfoPopupController::LeagueInfoPopupController(Client::CoreLoop::CoreServices& services)
    : _services(services)
{
}

void LeagueInfoPopupController::OnWindowDidShow()
{
    ToPlainState();
    LeagueInfoPopupView& view = *LocalView();
    CloseWith({view.BtnClose, view.BtnPromotionClose});
    view.LeagueBody->Setup(_services, "face");
    view.LeagueBody->SwitchToPlayerLayout();
}

void LeagueInfoPopupController::OnWindowWillHide()
{
    // This comes before the check of the view, so that the changes are dropped even when there is
    // no view.
    _leaguesPostmatchChanges.reset();
    LeagueInfoPopupView* view = LocalView();
    if (!view)
        return;
    // The next popup has the same view.
    view->WindowAnimator->OnOpenTweenerCompleted = {};
    view->LeagueBody->Clear();
    ToPlainState();
}

// Undoes what the scenes switch on or off, both at opening and at closing. The backdrop takes hits
// again here, because RunOpenedPromotion turns that off.
void LeagueInfoPopupController::ToPlainState()
{
    LeagueInfoPopupView& view = *LocalView();
    view.ImgPromotionBack->Owner()->SetActive(false);
    view.ImgPromotionBack->SetTakesHits(true);
    view.Blocker->SetActive(false);
    view.BtnPromotionClose->Owner()->SetActive(false);
    view.LblClose->SetActive(true);
    view.BtnClose->SetEnable(true);
}

void LeagueInfoPopupController::OnceOpen(Engine::Action<> step)
{
    UIWindowAnimator& animator = *LocalView()->WindowAnimator;
    if (animator.IsTweenerCompleted())
        return step();
    // There is room for one waiting step, so a later call replaces an earlier one. The step is
    // copied to a local first, because emptying the handler may destroy this lambda and its
    // captures while it runs.
    animator.OnOpenTweenerCompleted = [&animator, step] {
        const Engine::Action<> once = step;
        animator.OnOpenTweenerCompleted = {};
        once();
    };
}

bool LeagueInfoPopupController::IsCurrentTableComplete() const
{
    return _services.LeagueModule().CurrentLeagueRatingUpdated.Get();
}

// --- After a match

void LeagueInfoPopupController::RunPlayerProgress(std::shared_ptr<LeagueChanges> changes)
{
    const LeagueInfoPopupView* view = LocalView();
    if (!view || !IsActive() || !changes)
        return;
    // The changes are kept in a member because the move may start only after the opening. They
    // count places from 1 and the table counts from 0: a rise from place 7 to 4 gives
    // MovePlayerCell(3, 6), which puts the player back at the old place.
    _leaguesPostmatchChanges = std::move(changes);
    // The table opens as it was before the match.
    if (!view->WindowAnimator->IsTweenerCompleted() && IsCurrentTableComplete())
        view->LeagueBody->MovePlayerCell(_leaguesPostmatchChanges->CurrentChartPosition - 1,
                                         _leaguesPostmatchChanges->LastChartPosition - 1);
    OnceOpen({*this, &LeagueInfoPopupController::RunOpenedProgress});
}

void LeagueInfoPopupController::RunOpenedProgress()
{
    LeagueInfoPopupView& view = *LocalView();
    // The table returns to its real order before the move is played. The changes are handed over
    // and emptied, so they are played once.
    if (IsCurrentTableComplete())
        view.LeagueBody->ResetMovedCell();
    view.LeagueBody->RunPlayerProgress(std::exchange(_leaguesPostmatchChanges, nullptr), view.Blocker.Get());
}

// --- At the end of a season

void LeagueInfoPopupController::ShowPreviousLeagueLayout()
{
    const auto& leagues = _services.PlayerData().Leagues().Get();
    const LeagueInfoPopupView* view = LocalView();
    if (!view || !leagues || !leagues->PreviousLeagueInfo)
        return;
    // This label stays hidden until RunOpenedPromotion or ToPlainState shows it again; meanwhile
    // the promotion's own close button is active.
    view->LblClose->SetActive(false);
    view->ImgPromotionBack->Owner()->SetActive(true);
    view->BtnPromotionClose->Owner()->SetActive(true);
    view->LeagueBody->ToPreviousLeague();
    view->LeagueBody->SwitchToPlayerLayout();
}

void LeagueInfoPopupController::ShowLeaguePromotion()
{
    const LeagueInfoPopupView* view = LocalView();
    if (!view || !IsActive())
        return;
    view->ImgPromotionBack->Owner()->SetActive(true);
    view->LeagueBody->ToCurrentLeague();
    view->LeagueBody->SwitchToLeagueLayout();
    // The preparation is done at once, while the popup may still be opening; only the run itself
    // waits.
    view->LeagueBody->PrepareForLeaguePromotion(view->Blocker.Get());
    OnceOpen({*this, &LeagueInfoPopupController::RunOpenedPromotion});
}

void LeagueInfoPopupController::RunOpenedPromotion()
{
    const LeagueInfoPopupView& view = *LocalView();
    view.LeagueBody->RunLeaguePromotion();
    view.LblClose->SetActive(true);
    // The backdrop stays visible but no longer takes hits, until ToPlainState resets it.
    view.ImgPromotionBack->SetTakesHits(false);
}

} // namespace UISystem
