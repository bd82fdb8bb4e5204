/*
 * Shows the loading progress and changing tips while the window is open; both updates are dropped
 * when there is no view.
 */
#include "screens/match/MatchLoadingController.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "ui/widgets/UIProgressBarView.h"

namespace UISystem {

void MatchLoadingController::OnWindowDidShow()
{
    // The subscription comes before the start, so that a tip chosen right away reaches the label.
    _subscriptions.Add(_tipsUtil.NewTipChoosen, {*this, &MatchLoadingController::NewTipChoosen});
    _tipsUtil.StartTips();
    LocalView()->_loadingBar->Extension().SetTitleFormat("{0:P00}");
    UpdateLoadingProgress(0.0f);
}

void MatchLoadingController::OnWindowWillHide() { _tipsUtil.StopTips(); }

void MatchLoadingController::UpdateLoadingProgress(float fraction)
{
    // Values outside the range are clamped: 1.2 fills the bar just as 1 does.
    if (MatchLoadingView* view = LocalView())
        view->_loadingBar->Extension().SetCurrentValue(std::clamp(fraction, 0.0f, 1.0f));
}

void MatchLoadingController::NewTipChoosen(const char* tip)
{
    if (MatchLoadingView* view = LocalView())
        view->_tipsText->SetText(tip);
}

} // namespace UISystem
