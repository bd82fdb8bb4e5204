#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscriptions.h"

namespace UISystem {

class UISwipedPage;

/// Moves pages that lie side by side, the current one on the screen: with the finger, and from there on to the nearest
/// page or the next. Its owner updates it each frame. Progress is in page widths to the right, towards lower indices.
class UISwipedPageControl final : public Engine::Object {
public:
    Engine::UniqueEvent<> OnPageMoveStarted;
    /// The index on the screen, with its fraction.
    Engine::UniqueEvent<float> OnPageMoved;
    Engine::UniqueEvent<> OnPageAnimationStarted;
    Engine::UniqueEvent<int> OnPageAnimationEnded;

    int CurrentPageIndex() const { return _currentPageIndex; }

    void Setup(std::vector<Engine::Ref<UISwipedPage>> swipedPages, int focusedPageIndex);
    void Clear();
    void Update(float deltaTime);
    /// Not while a finger moves the pages.
    void ScrollToPageIndex(int pageIndex);
    /// No finger moves them until they are unlocked, as the next `ScrollToPageIndex` does too.
    void LockPageControl() { _isLocked = true; }
    void UnlockPageControl() { _isLocked = false; }

private:
    /// Where a drag has come to: to the last whole page on its way, and further.
    struct DragPlace {
        int Page;
        float Whole; ///< progress to that page
        float Beyond; ///< it, within one page; more than that only beyond the first and the last
        bool IsAtEnd; ///< there is no page further on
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
    float _initialProgress = 0.0f; ///< that the drag began with, out of an animation
    float _movedProgress = 0.0f; ///< as it is seen
    float _animatedProgress = 0.0f; ///< still to go
    float _animatedProgressDirection = 0.0f;
    float _maxProgressSpeed = 0.0f; ///< a second
    bool _isScrolled = false; ///< by a finger
    bool _isLocked = false;
};

} // namespace UISystem
