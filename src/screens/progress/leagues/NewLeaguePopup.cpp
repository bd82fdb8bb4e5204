/*
 * Fills a popup with the league given beforehand and keeps its close button hidden for the first
 * seconds. SetLeagueIcon has to come before the window is shown, because OnWindowDidShow reads the
 * stored name and pictures once. A scheduled call then brings the button back, and hiding the
 * window cancels that call.
 */
#include "screens/progress/leagues/NewLeaguePopup.h"

#include "core/data/Localization.h"
#include "engine/base/Format.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Renderer.h"
#include "foundation/Director.h"
#include "ui/widgets/SpriteMaterial.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/CanvasHelper.h"

using Engine::Vector2;

namespace UISystem {

void NewLeaguePopupController::SetLeagueIcon(std::string leagueName, std::shared_ptr<Engine::Sprite> icon,
                                             std::shared_ptr<Engine::Texture> glow,
                                             std::shared_ptr<Engine::Texture> glossMask)
{
    _leagueName = std::move(leagueName);
    _leagueIcon = std::move(icon);
    _leagueGlow = std::move(glow);
    _leagueGlossMask = std::move(glossMask);
}

void NewLeaguePopupController::OnWindowDidShow()
{
    NewLeaguePopupView& view = *LocalView();
    _subscriptions.Clear();
    CloseWith({view.BtnClose});
    view.BtnClose->Owner()->SetActive(false);
    SetupParticles();
    view.ImgLeagueIcon->SetSprite(_leagueIcon);
    view.LblTitle->SetText(
        Engine::Format("{0}\n{1}", Client::Localization::GetTranslation("LeaguesLeague"), _leagueName));
    Director::Instance().StateScheduler().Schedule({*this, &NewLeaguePopupController::ShowCloseButton},
                                                   SECONDS_BEFORE_CLOSE);
}

void NewLeaguePopupController::SetupParticles()
{
    NewLeaguePopupView& view = *LocalView();
    view.GlowRenderer->OwnMaterial()->SetTexture("_MainTex", _leagueGlow);
    const float scale = CanvasHelper::GetScaleForCurrentAspect();
    view.NewLeagueParticles->Owner()->SetLocalScale({scale, scale, scale});
    // The glow and the scale are already set here, so a missing icon or texture leaves out only
    // the small signs.
    if (!_leagueIcon || !_leagueIcon->Texture)
        return;
    Engine::Material& material = *view.NewLeagueRenderer->OwnMaterial();
    ShowSprite(material, *_leagueIcon);
    material.SetTexture("_GlossTex", _leagueGlossMask);
    constexpr float SIZE = 3.0f;
    const Vector2 whole = _leagueIcon->Size();
    const Engine::Rect& part = _leagueIcon->TextureRect;
    // The size follows the part of the sprite that is in the texture. With a whole of 100 by 200
    // and a part of 80 by 200, a particle is 2.4 by 3.
    view.NewLeagueParticles->StartSize = {SIZE * part.width / whole.x, SIZE * part.height / whole.y};
    view.NewLeagueParticles->Clear();
    view.NewLeagueParticles->Play();
}

void NewLeaguePopupController::ShowCloseButton() { LocalView()->BtnClose->Owner()->SetActive(true); }

// A window hidden before the 4.5 seconds are over still has ShowCloseButton scheduled, which would
// use the view without a check.
void NewLeaguePopupController::OnWindowWillHide() { Director::Instance().StateScheduler().UnscheduleAllByTarget(this); }

} // namespace UISystem
