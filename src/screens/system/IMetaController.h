#pragma once

namespace UISystem {

class BaseController;
class UISwipedPage;

/// A page of the main menu, beside which others lie.
class IMetaController {
public:
    virtual BaseController& Controller() = 0;
    /// There once the page was shown.
    virtual UISwipedPage* SwipedPage() = 0;

    /// The page on the screen and its neighbours are active.
    virtual bool IsPageActive() const = 0;
    virtual void SetPageActive(bool active) = 0;

    /// It has come to rest on the screen.
    virtual void OnPageFocus() = 0;
    virtual void OnPageFocusLost() = 0;

protected:
    ~IMetaController() = default;
};

} // namespace UISystem
