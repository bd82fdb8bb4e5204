#include "ui/windows/InfoPopup.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "engine/base/Utf.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;

namespace UISystem {

void InfoPopupController::Setup(std::string_view title, std::string_view message)
{
    InfoPopupView* view = LocalView();
    if (!view)
        return;
    view->LblTitle->SetText(Engine::ToUpper(Localization::GetTranslation(title).Str()));
    view->LblMessage->SetText(Localization::GetTranslation(message));
}

void InfoPopupController::OnWindowDidShow() { CloseWith({LocalView()->BtnClose}); }

// --- The buttons of an alert

void BaseAlertButtons::AddButton(HSVButtonType type, std::string_view text, Engine::Action<> callback)
{
    if (!_UIButtonPrefab)
        return;
    UIButton& button = Engine::Instantiate(*_UIButtonPrefab, Owner());
    button.Owner()->SetActive(true);
    button.Command().OnClick.Add([callback = std::move(callback)](UIButton&) { callback(); });
    button.SetText(text);
    if (auto* tint = button.Owner()->FindOnDescendants<Engine::HsvEffect>())
        HSVHelper::ApplyHSV(*tint, Client::LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForButton(type));
    _activeButtons.emplace_back(button);
}

void BaseAlertButtons::Clear()
{
    // The buttons are destroyed at once, as the row is laid out for the next ones in the same frame.
    for (const auto& button : std::exchange(_activeButtons, {}))
        if (button)
            button->Owner()->DestroyNow();
}

} // namespace UISystem
