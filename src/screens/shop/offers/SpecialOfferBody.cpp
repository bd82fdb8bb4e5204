/*
 * Draws one tier of a special offer and keeps its countdown running. Init must come first, because
 * UpdateVisual and Activate use the services and the timer that it stores. UpdateVisual keeps the
 * offer, the group and the tier, and both the drawing methods and the info button read them from
 * there. The group supplies the look and the tier settings, while the running offer supplies the
 * rewards and the expiry time. Activate connects the timer and the info button, and Deactivate
 * disconnects them and stops the timer.
 */
#include "screens/shop/offers/SpecialOfferBody.h"

#include <utility>

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "resources/LoadedAsset.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "screens/shop/offers/SpecialOfferERCard.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Client::SpecialOfferData;
using Engine::Sprite;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::Templates::ItemsGeneration;
using Shared::Messages::Entities::Templates::SpecialOfferItemTemplate;
using Shared::Messages::SpecialOffer::SpecialOfferGroupType;

namespace UISystem {

// Boosters wait in a side list until the other items have their cards, as the order of insertion
// is what puts them last. Counts of a repeated ordinary id are added up: A with 2, booster B with
// 1 and A with 3 give A 5, then B 1. An id without a template is treated as an ordinary item.
ChestContents CardsOfBundle(const SpecialOfferItemTemplate& bundle, const Client::EntityTemplatesHolder& templates)
{
    ChestContents contents;
    auto& cards = contents.Items;
    std::vector<std::pair<Engine::Text, uint32_t>> boosters;
    for (const auto& item : bundle.Items) {
        const auto found = templates.GetTemplateById(item->EntityId);
        if (found && (found->Type == EntityType::ConsumableBooster || found->Type == EntityType::ConsumableBoosterPack))
            boosters.emplace_back(item->EntityId, item->Count);
        else
            cards.Set(item->EntityId, cards.Get(item->EntityId) + item->Count);
    }
    for (const auto& [id, count] : boosters)
        if (!cards.Contains(id))
            cards.Set(id, count);
    return contents;
}

void SpecialOfferBody::Init(Client::CoreLoop::CoreServices& services)
{
    _services = &services;
    // A second Init replaces the timer, so Activate has to run after it to hear the new one.
    _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
}

void SpecialOfferBody::Activate()
{
    // Clearing first keeps a repeated Activate from connecting the same handlers twice.
    _subscriptions.Clear();
    _subscriptions.Add(_timer->Extention.OnTick, {*this, &SpecialOfferBody::HandleTimerTick});
    _subscriptions.Add(_timer->OnTimerEnded, {*this, &SpecialOfferBody::HandleTimerEnded});
    _subscriptions.Add(_btnInfo->Command().OnClick, {*this, &SpecialOfferBody::HandleButtonInfoClick});
}

void SpecialOfferBody::Deactivate()
{
    _subscriptions.Clear();
    // There is no timer yet when Init has not run.
    if (_timer)
        _timer->Stop();
}

void SpecialOfferBody::UpdateVisual(std::shared_ptr<SpecialOfferGroupEntity> offer,
                                    std::shared_ptr<SpecialOfferGroupTemplate> specialOfferGroup, int32_t tier,
                                    bool patternEnable)
{
    _offerGroup = std::move(offer);
    _specialOfferGroup = std::move(specialOfferGroup);
    _currentTier = tier;
    // With either of the two missing nothing is redrawn, and the body keeps what it showed before.
    if (_offerGroup && _specialOfferGroup)
        SetupVisual(patternEnable);
    else
        Logger::Global().LogError("_specialOfferGroup == null!!!");
}

bool SpecialOfferBody::IsLegendary() const
{
    return _specialOfferGroup->Type == SpecialOfferGroupType::LegendaryBallsEvent
        || _specialOfferGroup->Type == SpecialOfferGroupType::LegendaryBallsProgress;
}

std::shared_ptr<SpecialOfferItemTemplate> SpecialOfferBody::Bundle() const
{
    // The tier may have no rewards in the running offer, so callers have to check for null.
    return _offerGroup->Rewards.Get(_currentTier);
}

void SpecialOfferBody::SetupVisual(bool patternEnable)
{
    const auto look = _services->TemplateHolder().GetVisualSpecialOfferData(_specialOfferGroup->VisualConfig);
    // A missing look does not stop the drawing. The bundle and the countdown still appear, but the
    // titles are left as they were.
    if (!look) {
        if (ProjectConfiguration::Instance().UserDebugUIEnable)
            _offerBackgroundImg->SetColor(Engine::Color::RED);
        Logger::Global().LogError("Special Offer window: Couldn't find VISUAL offer: {0} tier: {1} config path:{2}",
                                  _specialOfferGroup->Id, _currentTier, _specialOfferGroup->VisualConfig);
    }
    _objDefaultHolder->SetActive(!IsLegendary());
    _objLegendaryHolder->SetActive(IsLegendary());
    // Legendary offers skip ShowBundle, so their amounts, cards and discount are not filled at
    // all.
    if (!IsLegendary())
        ShowBundle(look.get(), patternEnable);
    else if (look)
        _imgLegendaryBack->SetSprite(LoadFromContent<Sprite>(look->TitleSpritePath));
    if (look)
        ShowTitles(*look);
    StartTimer();
}

void SpecialOfferBody::ShowBundle(const SpecialOfferData* look, bool patternEnable)
{
    const auto tier = _specialOfferGroup->GetTierConfig(_currentTier);
    const auto bundle = Bundle();
    if (!tier || !bundle) {
        Logger::Global().LogError("Special Offer window: Couldn't find offer {0} tier {1} config",
                                  _specialOfferGroup->Id, _currentTier);
        return;
    }
    // A zero amount hides its whole block, not just the number.
    _silverGo->SetActive(bundle->Silver != 0);
    _silverLabel->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(bundle->Silver)));
    _goldGo->SetActive(bundle->Gold != 0);
    _goldLabel->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(bundle->Gold)));
    // Only the other things become cards, as silver and gold have their own places.
    _chestOpenCardsController->Setup(CardsOfBundle(*bundle, _services->TemplateHolder()), /*showCountLabel=*/true,
                                     *_services);
    _chestOpenCardsController->ShowAllActiveItemCards();
    if (_offerERCard)
        ShowGeneratedItem(*bundle);
    // Without a look the steps below are skipped, so a background that was turned red for the
    // debug UI stays red.
    if (!look)
        return;
    _headerImg->SetSprite(LoadFromContent<Sprite>(look->TitleSpritePath));
    _patternImg->SetSprite(patternEnable ? LoadFromContent<Sprite>(look->PatternSpritePath) : nullptr);
    // The object is hidden both when the caller wants no pattern and when the sprite could not be
    // loaded, so no empty image is drawn.
    _patternImg->Owner()->SetActive(_patternImg->Sprite() != nullptr);
    _offerBackgroundImg->SetColor(look->BackgroundColor);
    _discountLabel->SetText(
        Engine::Format("{0}% {1}", tier->DiscountPercent, Localization::GetTranslation("LabelOfferOff")));
}

void SpecialOfferBody::ShowGeneratedItem(const SpecialOfferItemTemplate& bundle)
{
    const Client::EntityTemplatesHolder& templates = _services->TemplateHolder();
    // Only the first item of a generated bundle gets this card. The check for an empty list must
    // stay ahead of front(), which needs at least one element. An unknown template also hides the
    // card.
    const bool isGenerated = bundle.Generate == ItemsGeneration::BallAndGear && !bundle.Items.empty();
    const auto item = isGenerated ? templates.GetTemplateById(bundle.Items.front()->EntityId) : nullptr;
    _offerERCard->Owner()->SetActive(item != nullptr);
    if (item)
        _offerERCard->Setup(*item, templates.GetLook(*item).IconPath);
}

void SpecialOfferBody::ShowTitles(const SpecialOfferData& look)
{
    _titleLabel->SetText(Localization::GetTranslation(look.TitleLocKey));
    _lblTitleGold->Owner()->SetActive(!look.TitleGoldSecondLineLocKey.empty());
    _lblTitleGold->SetText(Localization::GetTranslation(look.TitleGoldSecondLineLocKey));
    // The new texts and the shown or hidden second line change the sizes, so the parent is laid
    // out again at once.
    Engine::Layout::RebuildNow(*_titleLabel->Owner()->Parent());
}

void SpecialOfferBody::StartTimer()
{
    const bool isOnce = _specialOfferGroup->Type == SpecialOfferGroupType::OneTimeOffer;
    _objTimerPanel->SetActive(!isOnce);
    // A one-time offer has no countdown, and stopping the timer ends one left from an offer shown
    // earlier. Otherwise the text is written directly after a successful start, because
    // UpdateVisual may run before Activate has connected the tick handler.
    if (isOnce)
        _timer->Stop();
    else if (_timer->StartUntil(_offerGroup->ExpireTimestamp))
        HandleTimerTick();
}

void SpecialOfferBody::HandleTimerTick() { _timerLabel->SetText(CountdownText::Long(_timer->Extention)); }

void SpecialOfferBody::HandleButtonInfoClick(UIButton& /*button*/)
{
    // The click is tracked before the bundle is looked up, so it counts even when there is nothing
    // to show in the popup.
    auto parameters = Client::ClientAnalyticHelper::PlayerStats(_services->PlayerData());
    parameters.Set("special_offer_id", _specialOfferGroup->Id.Str());
    _services->ClientAnalytic().TrackEvent("special_offer_info", parameters);
    const auto bundle = Bundle();
    if (!bundle)
        return;
    const auto popup = std::make_shared<SpecialOfferInfoPopupController>(*_services);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    popup->Setup(*bundle);
}

} // namespace UISystem
