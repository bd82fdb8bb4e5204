#pragma once

#include "engine/base/Subscriptions.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

/// A row or card of a list, and the base class of all of them. It is used again for other data as soon as it has left
/// the screen.
class UIScrollViewCell : public BaseView {
public:
    Engine::UniqueEvent<UIScrollViewCell&> OnVisibilityChanged;
    /// The subscriptions of whoever follows the list's cells. The list removes them when the cell leaves it.
    Engine::Subscriptions Handlers;

    /// Answers whether any part of the cell lies inside the list's mask.
    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);

    /// Is called for the cards of a list that snaps them to its middle. The progress is 0 there, 1 one place after it,
    /// and -1 one place before.
    virtual void UpdatePageProgress(float /*progress*/) { }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELDS_OF(BaseView))

private:
    bool _isVisible = false;
};

} // namespace UISystem
