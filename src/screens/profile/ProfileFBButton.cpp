#include "screens/profile/ProfileFBButton.h"

#include "core/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void ProfileFBButton::OnEnabled()
{
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnButtonClicked.Raise(); });
}

void ProfileFBButton::SwitchState(bool isLoggedIn)
{
    _button->SetEnable(!isLoggedIn);
    _lblButtonTitle->SetText(Client::Localization::GetTranslation(isLoggedIn ? "ButtonStatisticsLoggedinWith"
                                                                             : "ButtonStatisticsLoginWith"));
    const float alpha = isLoggedIn ? 0.5f : 1.0f;
    _lblButtonTitle->SetAlpha(alpha);
    _imgButtonBack->SetAlpha(alpha);
    _imgFBIcon->SetAlpha(alpha);
    _imgSign->SetActive(isLoggedIn);
    _imgShine->SetActive(!isLoggedIn);
}

} // namespace UISystem
