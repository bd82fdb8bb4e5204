/*
 * Serves a list view as both its data source and its delegate, reporting a plain number of cells
 * and leaving their content alone, and passes a few scroll commands on to it.
 */
#pragma once

#include "engine/base/Ref.h"
#include "ui/scroll/UIDynamicScrollView.h"

namespace UISystem {

/// Lets a list show any number of empty cells.
class FakeScrollDelegate final : public Engine::Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit FakeScrollDelegate(UIDynamicScrollView* scroll)
        : _scroll(scroll)
    {
        // Without a list the object can still be made, and its scroll commands do nothing.
        if (scroll)
            scroll->Setup(*this, *this);
    }

    // This is still 0 while the constructor runs Setup.
    int cellCount = 0;

    void ResetScroll()
    {
        if (_scroll)
            _scroll->ResetScroll();
    }
    void ScrollToIndex(int index)
    {
        if (_scroll)
            _scroll->ScrollToIndex(index, /*animated=*/false);
    }
    void ClearScroll()
    {
        if (_scroll)
            _scroll->Clear();
    }

    int GetCellsCount() override { return cellCount; }
    void UpdateCellAtIndex(UIScrollViewCell& /*cell*/, int /*index*/) override { }

private:
    Engine::Ref<UIDynamicScrollView> _scroll;
};

} // namespace UISystem
