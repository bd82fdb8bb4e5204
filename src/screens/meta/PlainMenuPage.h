#pragma once

#include <string>

#include "screens/system/MenuPage.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class PlainMenuPageView final : public BaseView {
public:
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<Engine::Label> LblTitle;

    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(LblTitle))
};

/// A page whose feature is not there yet: it says its name.
class PlainMenuPageController final : public MenuPage<PlainMenuPageView> {
public:
    /// The key of a text.
    explicit PlainMenuPageController(std::string title)
        : _title(std::move(title))
    {
    }

    void ShowWindow(BaseView* view, int priority) override;

protected:
    void OnWindowDidShow() override;

private:
    const std::string _title;
};

} // namespace UISystem
