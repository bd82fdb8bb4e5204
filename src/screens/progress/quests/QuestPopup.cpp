/*
 * Queues news of quest progress and shows it as banners, one at a time, through a single
 * controller that is used again. Each banner is a chain of steps in which a finished animation or
 * a scheduled call starts the next: slide in, fill the bar, stay, slide out, hide. The end of
 * hiding reaches the queue through OnHide, and the queue then shows the next one. A plain banner
 * takes about 2.6 seconds, and one that completes its quest about 2.9.
 */
#include "screens/progress/quests/QuestPopup.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/WindowsPool.h"

using Engine::Vector3;

namespace UISystem {

// --- The slide

void QuestPopupAnimation::OnCreated()
{
    if (!_windowTransform)
        _windowTransform = Engine::Rectangle::Find(Owner());
}

void QuestPopupAnimation::StartOpenAnimation(float time, Engine::Action<> onCompleted)
{
    Slide(_popupClosePosition, _popopOpenPosition, time, std::move(onCompleted));
}

void QuestPopupAnimation::StartCloseAnimation(float time, Engine::Action<> onCompleted)
{
    Slide(_popopOpenPosition, _popupClosePosition, time, std::move(onCompleted));
}

void QuestPopupAnimation::Stop()
{
    // The movement may not have been made yet, if no slide has started.
    if (_openCloseTweener)
        _openCloseTweener->Pause();
}

void QuestPopupAnimation::Slide(Vector3 from, Vector3 to, float time, Engine::Action<> onCompleted)
{
    Engine::SceneObject& banner = *_windowTransform->Owner();
    // The banner is put at its start at once, so it is not seen elsewhere before the movement
    // runs.
    banner.SetLocalPosition(from);
    // The time and the curve are given only when the movement is made. Both ways use the same
    // SHOW_HIDE_TIME, so later slides change just the ends and the action that follows.
    if (!_openCloseTweener) {
        _openCloseTweener = Engine::LocalMoveTo(banner, to, time);
        _openCloseTweener->SetEase(_openAnimationCurve);
    }
    _openCloseTweener->From(from).To(to).OnCompleted(std::move(onCompleted));
    _openCloseTweener->Restart();
}

// --- One banner

void QuestPopupController::Setup(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue,
                                 std::string_view sponsorId)
{
    _titleText = title;
    _prevValue = prevValue;
    _currentValue = currentValue;
    _targetValue = targetValue;
    _sponsorId = sponsorId;
}

void QuestPopupController::OnWindowDidShow()
{
    QuestPopupView& view = *LocalView();
    view.BackShine->SetActive(false);
    view.Title->SetText(_titleText);
    view.Bar->Reset();
    UIProgressBarExtention& bar = view.Bar->Extension();
    bar.SetTitleType(ProgressBarTitleType::Value);
    bar.SetMaxValue(static_cast<float>(_targetValue));
    // The bar starts from the earlier value, so the animation shows just what was gained.
    bar.SetCurrentValue(static_cast<float>(_prevValue));
    HSVHelper::ApplyHSV(*view.ProgressBarImgHSV, _blueImgBarSettings);
    view.QuestPopupAnimation->StartOpenAnimation(SHOW_HIDE_TIME, {*this, &QuestPopupController::WaitForProgress});
}

void QuestPopupController::OnWindowWillHide()
{
    // A step still scheduled would otherwise go on with the chain after the window is hidden, and
    // could hide a later showing too early.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    if (QuestPopupView* view = LocalView())
        view->QuestPopupAnimation->Stop();
}

void QuestPopupController::Later(void (QuestPopupController::*step)(), float seconds)
{
    Director::Instance().StateScheduler().Schedule({*this, step}, seconds);
}

void QuestPopupController::ShowProgress()
{
    QuestPopupView* view = LocalView();
    if (!view)
        return HideWindow();
    UIProgressBarExtention& bar = view->Bar->Extension();
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.AnimationTime = PROGRESS_TIME;
    // Progress beyond the target is cut off: 7 of 5 fills the bar to 5.
    bar.RunAnimatedProgress(static_cast<float>(std::min(_currentValue, _targetValue)),
                            {*this, &QuestPopupController::OnProgressShown});
}

void QuestPopupController::OnProgressShown()
{
    // A quest at 5 of 5 is complete and one at 3 of 5 is not. The second condition keeps 0 of 0
    // from being celebrated.
    const bool isComplete = _currentValue >= _targetValue && _currentValue > 0;
    QuestPopupView* view = LocalView();
    if (!isComplete || !view)
        return Stay();
    view->BackShine->SetActive(true);
    HSVHelper::ApplyHSV(*view->ProgressBarImgHSV, _greenImgBarSettings);
    // The green bar gets an extra 0.3 seconds before the usual stay begins.
    Later(&QuestPopupController::Stay, COMPLETEON_TIME);
}

void QuestPopupController::SlideOut()
{
    QuestPopupView* view = LocalView();
    if (!view)
        return HideWindow();
    view->QuestPopupAnimation->StartCloseAnimation(SHOW_HIDE_TIME, {*this, &QuestPopupController::WaitForHide});
}

// --- All of them

QuestPopupQueue::QuestPopupQueue()
    : _questPopupController(std::make_shared<QuestPopupController>())
{
    // One subscription is enough, since every banner is shown by this same controller.
    _questPopupController->OnHide.Add({*this, &QuestPopupQueue::OnHidden});
}

void QuestPopupQueue::Push(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue,
                           std::string_view sponsorId)
{
    // The texts are copied, because the views passed in may not outlive the wait in the queue.
    _questInfos.push_back({std::string(title), prevValue, currentValue, targetValue, std::string(sponsorId)});
    ShowNext();
}

void QuestPopupQueue::Start()
{
    _isActive = true;
    ShowNext();
}

void QuestPopupQueue::Stop(bool clearQueue)
{
    // OnHidden still runs for a banner on the screen, but ShowNext then stops at this flag. What
    // was not cleared waits for the next Start.
    _isActive = false;
    if (clearQueue)
        _questInfos.clear();
}

void QuestPopupQueue::ShowNext()
{
    // Push, Start and OnHidden all come through here, so none of them needs to know whether a
    // banner may be shown now.
    if (!_isActive || _isOnScreen || _questInfos.empty())
        return;
    const QuestInfo info = std::move(_questInfos.front());
    _questInfos.pop_front();
    _questPopupController->Setup(info.Title, info.PrevValue, info.CurrentValue, info.TargetValue, info.SponsorId);
    WindowsPool::Instance().ShowWindow(_questPopupController, WindowLayer::Blocker);
    // Without a view there is nothing to wait for.
    _isOnScreen = _questPopupController->IsActive();
}

void QuestPopupQueue::OnHidden()
{
    _isOnScreen = false;
    // The window is still on its way out.
    Director::Instance().StateScheduler().Schedule({*this, &QuestPopupQueue::ShowNext}, 0.01f);
}

} // namespace UISystem
