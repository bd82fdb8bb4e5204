/*
 * Turns drags and calls to ScrollToPageIndex into one offset, `_movedProgress`, which the pages
 * show and which counts from `_currentPageIndex`. A drag passes through OnMoveStarted, OnMoved and
 * OnMoveEnded, which hands over to AnimateTo. Update then brings the offset to a whole number of
 * pages, and EndAnimation folds it into the index and the pages' resting places. Until then the
 * index stays as it was.
 */
#include "ui/scroll/UISwipedPageControl.h"

#include <algorithm>
#include <cmath>

#include "foundation/utilities/MathExtensions.h"
#include "ui/scroll/FramesASecond.h"
#include "ui/scroll/UISwipedPage.h"

namespace UISystem {

namespace {

constexpr float MIN_PROGRESS_STEP = 0.01f;
constexpr float DECELERATION_RATIO = 0.7f; ///< The share of the last stretch that is covered in a sixtieth of a second.
constexpr float MIN_IMPULSE_MODULE = 1.3f; ///< The page widths a second that take a short drag to the next page.
constexpr float SIDE_PAGES_DECELERATION_RATIO = 0.3f;
constexpr float MIN_ANIMATION_SPEED = 5.0f;
constexpr float MAX_ANIMATION_SPEED = 13.333333f;

} // namespace

void UISwipedPageControl::Setup(std::vector<Engine::Ref<UISwipedPage>> swipedPages, int focusedPageIndex)
{
    Clear();
    _swipedPages = std::move(swipedPages);
    std::erase(_swipedPages, nullptr);
    // The index counts in the list without its null entries, and an empty list gives 0.
    _currentPageIndex = std::clamp(focusedPageIndex, 0, std::max(static_cast<int>(_swipedPages.size()) - 1, 0));
    for (const auto& page : _swipedPages) {
        _subscriptions.Add(page->OnMoveStarted, {*this, &UISwipedPageControl::OnMoveStarted});
        _subscriptions.Add(page->OnMoved, {*this, &UISwipedPageControl::OnMoved});
        _subscriptions.Add(page->OnMoveEnded, {*this, &UISwipedPageControl::OnMoveEnded});
    }
    // SetProgress adds to the resting place, so each page goes back to 0 first. Three pages with
    // the middle one focused come to rest at -1, 0 and 1.
    for (int place = -_currentPageIndex; const auto& page : _swipedPages) {
        page->ResetPage();
        page->SetProgress(static_cast<float>(place++));
    }
    OnPageAnimationEnded.Raise(_currentPageIndex);
}

void UISwipedPageControl::Clear()
{
    _subscriptions.Clear();
    _swipedPages.clear();
    _initialProgress = _movedProgress = _animatedProgress = _animatedProgressDirection = 0.0f;
    _isScrolled = _isLocked = false;
}

void UISwipedPageControl::ShowProgress(float progress)
{
    _movedProgress = progress;
    for (const auto& page : _swipedPages)
        if (page)
            page->ScrollToProgress(progress);
}

// --- The finger

void UISwipedPageControl::OnMoveStarted()
{
    // The lock counts only here, so a drag that is already under way goes on.
    if (_isLocked)
        return;
    _isScrolled = true;
    OnPageMoveStarted.Raise();
}

// Needs at least one page, or the clamp has no valid range. The cast cuts towards zero: from page
// 2 of 0 to 4, a progress of -1.3 gives page 3, Whole -1 and Beyond -0.3.
UISwipedPageControl::DragPlace UISwipedPageControl::PlaceOf(float progress) const
{
    const int last = static_cast<int>(_swipedPages.size()) - 1;
    const int page = std::clamp(_currentPageIndex - static_cast<int>(progress), 0, last);
    const auto whole = static_cast<float>(_currentPageIndex - page);
    const float beyond = progress - whole;
    return {page, whole, beyond, beyond < 0.0f ? page == last : page == 0};
}

void UISwipedPageControl::OnMoved(float progress)
{
    if (!_isScrolled || _swipedPages.empty())
        return;
    // A finger that catches a running animation goes on from the offset seen now, so the pages do
    // not jump.
    if (_animatedProgress > 0.0f) {
        _initialProgress = _movedProgress;
        _animatedProgress = 0.0f;
    }
    const DragPlace place = PlaceOf(_initialProgress + progress);
    // On page 0, a pull of 0.5 to the right shows only 0.15.
    ShowProgress(place.Whole + place.Beyond * (place.IsAtEnd ? SIDE_PAGES_DECELERATION_RATIO : 1.0f));
    OnPageMoved.Raise(static_cast<float>(_currentPageIndex) - _movedProgress);
}

void UISwipedPageControl::OnMoveEnded(float progress, float progressImpulse)
{
    if (!std::exchange(_isScrolled, false) || _swipedPages.empty())
        return;
    if (_animatedProgress > 0.0f)
        return; // The finger went another way, and the pages go on to where they were going.
    const DragPlace place = PlaceOf(std::exchange(_initialProgress, 0.0f) + progress);
    const bool isFast = std::abs(progressImpulse) > MIN_IMPULSE_MODULE;
    // A fast finger decides by its direction, a slow one by passing half a page. From page 2, a
    // drag of -0.2 at a speed of -2 leads to page 3, but at +2 back to page 2.
    const bool goesOn = isFast ? place.Beyond * progressImpulse > 0.0f : std::abs(place.Beyond) > 0.5f;
    const int next = place.Beyond < 0.0f ? 1 : place.Beyond > 0.0f ? -1 : 0;
    AnimateTo(goesOn && !place.IsAtEnd ? place.Page + next : place.Page);
}

// --- By itself

void UISwipedPageControl::ScrollToPageIndex(int pageIndex)
{
    if (_isScrolled || _swipedPages.empty())
        return;
    _isLocked = false;
    AnimateTo(std::clamp(pageIndex, 0, static_cast<int>(_swipedPages.size()) - 1));
}

void UISwipedPageControl::AnimateTo(int pageIndex)
{
    // Measured from what is seen, so the target may change in mid-animation. From page 2 with -0.2
    // shown, page 3 is -0.8 away.
    const float way = static_cast<float>(_currentPageIndex - pageIndex) - _movedProgress;
    _animatedProgress = std::abs(way);
    _animatedProgressDirection = way < 0.0f ? -1.0f : 1.0f;
    _maxProgressSpeed = MathExtensions::MathExtensionMethods::MapValue(_animatedProgress, 0.5f, 4.0f,
                                                                       MIN_ANIMATION_SPEED, MAX_ANIMATION_SPEED);
    OnPageAnimationStarted.Raise();
    if (_animatedProgress == 0.0f)
        EndAnimation();
}

void UISwipedPageControl::Update(float deltaTime)
{
    if (_animatedProgress <= 0.0f || deltaTime <= 0.0f)
        return;
    float step = _maxProgressSpeed * deltaTime;
    // A share of the rest alone would never reach zero, so the smallest rests are taken whole. At
    // speed 5 and 60 frames a second, a rest of 0.08 becomes 0.024, then 0.0072, then 0.
    if (_animatedProgress <= MIN_PROGRESS_STEP)
        step = _animatedProgress;
    else if (_animatedProgress <= step)
        step = _animatedProgress * (1.0f - std::pow(1.0f - DECELERATION_RATIO, deltaTime * FRAMES_A_SECOND));
    _animatedProgress -= step;
    ShowProgress(_movedProgress + step * _animatedProgressDirection);
    OnPageMoved.Raise(static_cast<float>(_currentPageIndex) - _movedProgress);
    if (_animatedProgress <= 0.0f)
        EndAnimation();
}

void UISwipedPageControl::EndAnimation()
{
    // Rounding removes the error of many small steps. An offset of -1 raises the index by one and
    // moves each resting place one width to the left, so nothing jumps on the screen.
    const float moved = std::nearbyint(_movedProgress);
    _animatedProgress = 0.0f;
    _animatedProgressDirection = 0.0f;
    _movedProgress = 0.0f;
    _currentPageIndex -= static_cast<int>(moved);
    for (const auto& page : _swipedPages)
        if (page)
            page->SetProgress(moved);
    OnPageAnimationEnded.Raise(_currentPageIndex);
}

} // namespace UISystem
