#include "screens/meta/PlainMenuPage.h"

#include "core/data/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace UISystem {

void PlainMenuPageController::ShowWindow(BaseView* view, int priority)
{
    // A scene has one view for all windows of a class, and several of these lie side by side.
    if (view) {
        BaseView& own = Engine::Instantiate(*view, view->Owner()->Parent());
        view->Owner()->SetActive(false);
        view = &own;
    }
    MenuPage::ShowWindow(view, priority);
}

void PlainMenuPageController::OnWindowDidShow()
{
    LocalView()->LblTitle->SetText(Client::Localization::GetTranslation(_title));
}

} // namespace UISystem
