#pragma once

#include "screens/system/IMetaController.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

/// What the pages of the main menu have in common. The view has a field `SwipedPage`, and in its template an object of
/// that name made of "UI/Blocks/SwipedPage", in whose "Content" all that is seen lies.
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
