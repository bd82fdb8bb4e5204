/*
 * Runs the window around a SpecialOfferBody, from the stored offer to the confirmed exit.
 * SetupData only stores the offer while the window is hidden, and OnWindowDidShow then passes it
 * to the body. Both close buttons lead to Leave, which hides an ordinary offer at once but asks
 * first for a one-time offer. Hiding the window also takes away that question.
 */
#include "screens/shop/offers/SpecialOfferController.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "integrations/ClientAnalytic.h"
#include "resources/LoadedAsset.h"
#include "screens/shop/offers/SpecialOfferBody.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Shared::Messages::SpecialOffer::SpecialOfferGroupType;

namespace UISystem {

void SpecialOfferController::SetupData(std::shared_ptr<SpecialOfferGroupEntity> offer,
                                       std::shared_ptr<SpecialOfferGroupTemplate> specialOfferGroup, int32_t tier)
{
    _offerGroup = std::move(offer);
    _specialOfferGroup = std::move(specialOfferGroup);
    _currentTier = tier;
    // The view is touched only while the window is active; a hidden window draws the stored values
    // when it is shown.
    if (IsActive())
        LocalView()->_offerBody->UpdateVisual(_offerGroup, _specialOfferGroup, _currentTier, /*patternEnable=*/false);
}

void SpecialOfferController::OnWindowDidShow()
{
    SpecialOfferView& view = *LocalView();
    _subscriptions.Add(view._btnClose->Command().OnClick, [this](UIButton&) { Leave("close"); });
    _subscriptions.Add(view._btnCloseCross->Command().OnClick, [this](UIButton&) { Leave("cross"); });
    // The order matters here: Init gives the body its services and timer, UpdateVisual uses them,
    // and Activate comes last. When the tier is missing, the return below leaves the body
    // inactive, but the close buttons are already connected.
    SpecialOfferBody& body = *view._offerBody;
    body.Init(_services);
    body.SetShowSource(_showSource);
    _subscriptions.Add(body.OnTimerEnded, {*this, &SpecialOfferController::HandleTimerEnded});
    body.UpdateVisual(_offerGroup, _specialOfferGroup, _currentTier, /*patternEnable=*/false);
    if (!_specialOfferGroup->GetTierConfig(_currentTier)) {
        Logger::Global().LogError("Special Offer window: Couldn't find offer {0} tier {1} config",
                                  _specialOfferGroup->Id, _currentTier);
        return;
    }
    // The window has its own pattern image, which is why the body is told to show none. If the
    // sprite cannot be loaded, the image keeps its present one.
    if (const auto look = _services.TemplateHolder().GetVisualSpecialOfferData(_specialOfferGroup->VisualConfig))
        if (auto pattern = LoadFromContent<Engine::Sprite>(look->PatternSpritePath))
            view._bgPatternImg->SetSprite(std::move(pattern));
    body.Activate();
}

void SpecialOfferController::OnWindowWillHide()
{
    LocalView()->_offerBody->Deactivate();
    CloseConfirmation();
}

void SpecialOfferController::Leave(const char* exitType)
{
    // The event is sent on the press, before any question is asked, so it also covers a player who
    // then goes back to the offer.
    _services.ClientAnalytic().TrackEvent("special_offer_exit",
                                          {{"special_offer_id", _specialOfferGroup->Id.Str()},
                                           {"special_offer_tier_id", _currentTier},
                                           {"special_offer_source", _showSource},
                                           {"special_offer_exit_type", std::string(exitType)}});
    if (_specialOfferGroup->Type != SpecialOfferGroupType::OneTimeOffer) {
        HideWindow();
        return;
    }
    _oneTimeCloseController = std::make_shared<OneTimeSpecialOfferCloseController>();
    _oneTimeCloseController->OnBackToPurchase.Add({*this, &SpecialOfferController::HandleBackToPurchase});
    _oneTimeCloseController->OnClose.Add({*this, &SpecialOfferController::HandleCloseConfirmed});
    WindowsPool::Instance().ShowWindow(_oneTimeCloseController, Layer());
}

void SpecialOfferController::CloseConfirmation()
{
    // The member is emptied before the hide, so a nested call finds nothing to close, and the
    // local pointer keeps the window alive meanwhile. Without an open question this does nothing.
    if (const auto confirmation = std::exchange(_oneTimeCloseController, nullptr))
        confirmation->HideWindow();
}

} // namespace UISystem
