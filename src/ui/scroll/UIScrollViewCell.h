#pragma once

#include "engine/base/Subscriptions.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

/// A row or card of a list; the base of all of them. It is used again for other data as soon as it has left the screen.
class UIScrollViewCell : public BaseView {
public:
    Engine::UniqueEvent<UIScrollViewCell&> OnVisibilityChanged;
    /// Of whoever hears what becomes of the list's cells: the list takes them off when the cell leaves it.
    Engine::Subscriptions Handlers;

    /// Whether any of it lies inside the list's mask.
    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);

    /// For cards of a list that snaps them to its middle: 0 there, 1 one place after it, -1 one before.
    virtual void UpdatePageProgress(float /*progress*/) { }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELDS_OF(BaseView))

private:
    bool _isVisible = false;
};

} // namespace UISystem
