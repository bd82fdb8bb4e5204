#include "screens/match/rooms/NewRoomPopupController.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/MatchVisuals.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/ParticleRenderer.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundBehaviour.h"
#include "resources/ResourceSystem.h"
#include "ui/widgets/SpriteMaterial.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/CanvasHelper.h"

namespace UISystem {

void NewRoomPopupController::OnWindowDidShow()
{
    NewRoomPopupView& view = *LocalView();
    CloseWith({view._closeButton});
    view._closeButton->Owner()->SetActive(false);
    view._lblMessage->SetText(Client::Localization::Format("NewRoomUnlockedYouveJustUnlock", _roomId));
    SetupFXIcons();

    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule({*this, &NewRoomPopupController::PlaySound}, 1.0f);
    scheduler.Schedule({*this, &NewRoomPopupController::ShowFX}, 1.1f);
    scheduler.Schedule({*this, &NewRoomPopupController::ColorizeRoomIcon}, 1.2f);
    scheduler.Schedule({*this, &NewRoomPopupController::OnFXEnded}, 5.3f);
}

void NewRoomPopupController::SetupFXIcons()
{
    NewRoomPopupView& view = *LocalView();
    view._imgRoomEffect->Factor = 1.0f;
    view._newRoomFX->SetActive(false);
    const float scale = CanvasHelper::GetScaleForCurrentAspect();
    view._newRoomFX->SetLocalScale({scale, scale, scale});
    const auto* room = Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(_roomId);
    const auto picture = room ? ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(room->HeaderVisualPath) : nullptr;
    view._imgRoom->SetSprite(picture);
    view._newRoomRenderer->Owner()->SetActive(picture != nullptr);
    if (picture)
        ShowSprite(*view._newRoomRenderer->OwnMaterial(), *picture);
}

// A window that was closed meanwhile may have lost its view.

void NewRoomPopupController::PlaySound()
{
    if (LocalView())
        LocalView()->_soundHolder->Play(SoundTypes::PremiumPassPurchase);
}

void NewRoomPopupController::ShowFX()
{
    if (LocalView())
        LocalView()->_newRoomFX->SetActive(true);
}

void NewRoomPopupController::ColorizeRoomIcon()
{
    if (LocalView())
        LocalView()->_imgRoomEffect->Factor = 0.0f;
}

void NewRoomPopupController::OnFXEnded()
{
    if (LocalView())
        LocalView()->_closeButton->Owner()->SetActive(true);
}

} // namespace UISystem
