#pragma once

#include "screens/system/IMetaController.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

/// The common part of the main menu's pages. The view has a field `SwipedPage`, and in its template an object of that
/// name made of "UI/Blocks/SwipedPage", whose "Content" holds everything that is seen.
template <class ViewClass>
class MenuPage : public WindowController<ViewClass>, public IMetaController, public IMetaCoreController {
public:
    BaseController& Controller() override { return *this; }
    UISwipedPage* SwipedPage() override
    {
        const ViewClass* view = this->LocalView();
        return view ? view->SwipedPage.Get() : nullptr;
    }
    bool IsPageActive() const override { return _isPageActive; }
    void SetPageActive(bool active) override { _isPageActive = active; }
    void OnPageFocus() override { this->OnFocused.Raise(*this); }
    void OnPageFocusLost() override { }

private:
    bool _isPageActive = false;
};

} // namespace UISystem
