/*
 * Raises an event only when a cell's visibility changes, and reports a disabled cell as invisible
 * before hiding its view.
 */
#include "ui/scroll/UIScrollViewCell.h"

namespace UISystem {

void UIScrollViewCell::SetVisible(bool visible)
{
    if (_isVisible == visible)
        return;
    _isVisible = visible;
    OnVisibilityChanged.Raise(*this);
}

void UIScrollViewCell::OnEnabled() { ShowView(Owner()->SiblingIndex()); }

void UIScrollViewCell::OnDisabled()
{
    SetVisible(false);
    HideView();
}

} // namespace UISystem
