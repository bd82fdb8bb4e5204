#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscriptions.h"

namespace UISystem {

class UISwipedPage;

/// Moves pages that lie side by side, the current one on the screen. They follow the finger, and go on from there to
/// the nearest page or the next. The owner has to call `Update` in each frame. Progress is in page widths to the right,
/// towards lower indices.
class UISwipedPageControl final : public Engine::Object {
public:
    Engine::UniqueEvent<> OnPageMoveStarted;
    /// Tells the index on the screen, with its fraction.
    Engine::UniqueEvent<float> OnPageMoved;
    Engine::UniqueEvent<> OnPageAnimationStarted;
    Engine::UniqueEvent<int> OnPageAnimationEnded;

    int CurrentPageIndex() const { return _currentPageIndex; }

    void Setup(std::vector<Engine::Ref<UISwipedPage>> swipedPages, int focusedPageIndex);
    void Clear();
    void Update(float deltaTime);
    /// Moves to a page, unless a finger moves the pages.
    void ScrollToPageIndex(int pageIndex);
    /// Keeps fingers from moving the pages until they are unlocked. The next `ScrollToPageIndex` unlocks them too.
    void LockPageControl() { _isLocked = true; }
    void UnlockPageControl() { _isLocked = false; }

private:
    /// The place that a drag has come to: the last whole page on its way, and the rest.
    struct DragPlace {
        int Page;
        float Whole; ///< The progress to that page.
        /// The progress beyond that page. It is less than one page, except beyond the first and the last.
        float Beyond;
        bool IsAtEnd; ///< There is no page further on.
    };

    void OnMoveStarted();
    void OnMoved(float progress);
    void OnMoveEnded(float progress, float progressImpulse);
    DragPlace PlaceOf(float progress) const;

    void ShowProgress(float progress);
    void AnimateTo(int pageIndex);
    void EndAnimation();

    std::vector<Engine::Ref<UISwipedPage>> _swipedPages;
    Engine::Subscriptions _subscriptions;
    int _currentPageIndex = 0;
    float _initialProgress = 0.0f; ///< The progress that the drag began with, when it stopped an animation.
    float _movedProgress = 0.0f; ///< The progress that is seen.
    float _animatedProgress = 0.0f; ///< The progress that is still to go.
    float _animatedProgressDirection = 0.0f;
    float _maxProgressSpeed = 0.0f; ///< The highest progress in a second.
    bool _isScrolled = false; ///< A finger moves the pages.
    bool _isLocked = false;
};

} // namespace UISystem
