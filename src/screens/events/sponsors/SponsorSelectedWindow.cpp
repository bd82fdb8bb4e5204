#include "screens/events/sponsors/SponsorSelectedWindow.h"

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "foundation/Director.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "ui/widgets/SpriteMaterial.h"
#include "ui/windows/CanvasHelper.h"
#include "ui/windows/EffectView.h"

namespace UISystem {

void SponsorSelectedWindowController::OnWindowDidShow()
{
    SponsorSelectedWindowView& view = *LocalView();
    _subscriptions.Add(view._btnClose->Command().OnClick, {*this, &SponsorSelectedWindowController::HandleCloseClick});
    view._btnClose->Owner()->SetActive(false);

    const auto& fame = _playerData.FameInfo().Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    const Engine::Text id = !OverridedSponsor.empty() ? OverridedSponsor
        : progress                                    ? progress->SelectedSponsor
                                                      : Engine::Text("");
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>();
    const auto sponsor = config ? config->GetSponsor(id) : nullptr;
    view._hsvFrame->SetEnabled(!sponsor || !sponsor->IsPremium);
    if (const auto* visual = Client::LocalConfigHolder::Default().VisualSponsorConfig->GetSponsorData(id)) {
        view._lblSponsorName->SetText(Client::Localization::GetTranslation(visual->Name));
        ShowLogo(visual->Texture);
    }
    Director::Instance().StateScheduler().Schedule({*this, &SponsorSelectedWindowController::ShowCloseButton},
                                                   SECONDS_UNTIL_CLOSE);
}

void SponsorSelectedWindowController::OnWindowWillHide()
{
    OverridedSponsor = "";
    Director::Instance().StateScheduler().Unschedule({*this, &SponsorSelectedWindowController::ShowCloseButton});
}

void SponsorSelectedWindowController::ShowLogo(const std::shared_ptr<Engine::Sprite>& logo)
{
    SponsorSelectedWindowView& view = *LocalView();
    view._imgSponsorIcon->SetSprite(logo);
    if (!logo || !logo->Texture)
        return;
    ShowSprite(*view._fxRenderer->OwnMaterial(), *logo);
    const float scale = CanvasHelper::GetScaleForCurrentAspect();
    view._fxNewSponsor->Owner()->SetLocalScale({scale, scale, scale});
    view._fxNewSponsor->Play();
}

void SponsorSelectedWindowController::ShowCloseButton()
{
    if (SponsorSelectedWindowView* view = LocalView())
        view->_btnClose->Owner()->SetActive(true);
}

void SponsorSelectedWindowController::HandleCloseClick(UIButton& /*button*/)
{
    HideWindow();
    OnClose.Raise();
}

} // namespace UISystem
