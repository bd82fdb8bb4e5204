#pragma once

namespace UISystem {

class BaseController;
class UISwipedPage;

/// A page of the main menu, which lies beside others.
class IMetaController {
public:
    virtual BaseController& Controller() = 0;
    /// Gives the page's swiped part, which exists once the page was shown.
    virtual UISwipedPage* SwipedPage() = 0;

    /// Answers whether the page is active, as the one on the screen and its neighbours are.
    virtual bool IsPageActive() const = 0;
    virtual void SetPageActive(bool active) = 0;

    /// Is called when the page has come to rest on the screen.
    virtual void OnPageFocus() = 0;
    virtual void OnPageFocusLost() = 0;

protected:
    ~IMetaController() = default;
};

} // namespace UISystem
