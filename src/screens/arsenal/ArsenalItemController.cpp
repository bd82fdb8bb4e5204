#include "screens/arsenal/ArsenalItemController.h"

#include <algorithm>
#include <string>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "model/entities/Presets.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalItemStats.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/RewardQueue.h"
#include "ui/scroll/UIDragAreaView.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
namespace Vocabulary = Client::Vocabulary;
using Engine::Color;
using Engine::Text;
using Shared::Messages::Entities::ArsenalPreset;
using Shared::Messages::Entities::Templates::IUpgradeableEntityTemplate;
using Shared::Messages::Entities::Templates::UnlockCondition;
using namespace Shared::Messages;

namespace UISystem {

namespace {

const Color EQUIP_RATE_COLOR{1.0f, 0.83f, 0.3f, 1.0f};
const Color MAX_STAT_COLOR{1.0f, 0.0f, 1.0f, 1.0f};
constexpr float PRESSED_ALPHA = 0.5f;

/// Makes the whole of what is worn anew, with this piece of gear in the place of its kind.
std::shared_ptr<BaseMessage> RequestToWear(const Client::PlayerInventory& inventory, const ItemCardData& gear)
{
    const auto active = inventory.ActivePreset();
    if (!active || !gear.Entity)
        return nullptr;
    const auto changed = std::make_shared<ArsenalPreset>();
    changed->Id = active->Id;
    for (const Text& id : active->Entities) {
        const auto worn = inventory.GetEntity(id);
        changed->Entities.push_back(worn && worn->Type == gear.Entity->Type ? gear.Template->Id : id);
    }
    const auto request = std::make_shared<ArsenalPresetRequest>();
    request->Command = Operation::Set;
    request->ActivePreset = inventory.InventoryModel()->ActivePreset;
    request->Presets = inventory.InventoryModel()->Presets;
    std::ranges::replace(request->Presets, active, changed);
    return request;
}

std::string ShortNumber(uint64_t number) { return UIUtils::KiloFormatWithoutSpace(static_cast<float>(number)); }

} // namespace

ArsenalItemController::ArsenalItemController(Client::CoreLoop::CoreServices& services, Source source)
    : _services(services)
    , _source(source)
    , _upgrade(services.NetworkLayer(), {*this, &ArsenalItemController::OnUpgradeEntityResponse})
    , _purchase(services.NetworkLayer(), {*this, &ArsenalItemController::OnPurchaseItemResponse})
    , _wearing(std::make_shared<Client::ChangesInTurn<ArsenalPresetResponse>>(services.NetworkLayer()))
{
}

UIButton* ArsenalItemController::GetUpgradeButton() const
{
    return LocalView() ? LocalView()->BtnUpgrade.Get() : nullptr;
}
UIButton* ArsenalItemController::GetEquipButton() const { return LocalView() ? LocalView()->BtnEquip.Get() : nullptr; }

void ArsenalItemController::OnWindowDidShow()
{
    ArsenalItemView& view = *LocalView();
    const auto onClick = [this](UIButton& button, auto handler) {
        _subscriptions.Add(button.Command().OnClick, [this, handler](UIButton&) { (this->*handler)(); });
    };
    for (const auto& button : {view.BtnClose, view.BtnCloseCross})
        onClick(*button, &ArsenalItemController::HideWindow);
    onClick(*view.BtnUpgrade, &ArsenalItemController::HandleBtnUpgradeClicked);
    onClick(*view.BtnEquip, &ArsenalItemController::HandleBtnEquipClicked);
    onClick(*view.BtnBuy, &ArsenalItemController::HandleBuyItemClicked);
    _subscriptions.Add(view.OjbMaxAtributesTouchPanel->PointerDownEvent,
                       [this](Engine::PointerEvent&) { OnMaxStatPressed(); });
    _subscriptions.Add(view.OjbMaxAtributesTouchPanel->PointerUpEvent,
                       [this](Engine::PointerEvent&) { OnMaxStatReleased(); });
    view.ItemCard->Owner()->SetActive(true);

    Bind(_subscriptions, _services.PlayerData().CardRecommendations(),
         [this](const auto&) { OnCardRecommendationUpdated(); });

    view.DebugPanel->SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
    for (const auto& button : {view.BtnDebugBuyItem, view.BtnDebugBuyItemCard, view.Btn_DebugBuyItemAllCard})
        button->Owner()->SetActive(false);
    _subscriptions.Add(view.BtnDebugBuyItem->Command().OnClick,
                       [this](UIButton&) { Purchase(_itemData->Template->Id, 1); });
    _subscriptions.Add(view.BtnDebugBuyItemCard->Command().OnClick, [this](UIButton&) {
        Purchase(_itemData->CardIdForUpgrade, static_cast<uint32_t>(_itemData->CardToUpgrade / 2 + 1));
    });
    _subscriptions.Add(view.Btn_DebugBuyItemAllCard->Command().OnClick,
                       [this](UIButton&) { Purchase(_itemData->CardIdForUpgrade, CardsToLastLevel()); });
}

void ArsenalItemController::SetupItem(ItemCard itemData, bool showUpgradeFX)
{
    ArsenalItemView* view = LocalView();
    if (!view || !itemData || !itemData->Template)
        return;
    _services.PlayerData().PlayerInventory().AddWatchedItem(itemData->Template->Id);
    if (showUpgradeFX) { // The rows still know what the upgrade raised.
        view->ItemCard->ShowUpdateFX();
        view->ObjStatHolder->TryShowFXOnUpgrade();
    }
    _itemData = std::move(itemData);
    FillInfo();
    view->ObjStatHolder->SetupStats(*_itemData);
    view->ItemCard->ResetCard();
    view->ItemCard->Setup(_itemData, /*is3D=*/true);
    SetupButtons();

    const bool isOwned = _itemData->IsItemOwned;
    const bool canGetCards = isOwned && !_itemData->IsBeginnerItem();
    view->BtnDebugBuyItem->Owner()->SetActive(!isOwned);
    view->BtnDebugBuyItemCard->Owner()->SetActive(canGetCards);
    view->Btn_DebugBuyItemAllCard->Owner()->SetActive(canGetCards);
    view->UnlockConditionLbl->Owner()->SetActive(!isOwned);
    if (!isOwned)
        FillUnlockCondition();
}

// --- What is shown

void ArsenalItemController::FillInfo()
{
    ArsenalItemView& view = *LocalView();
    const Client::ItemRaritySetup* rarity = RaritySetupOf(*_itemData);
    view.ImgRarityBack->SetSprite(LoadItemSprite(rarity ? rarity->ItemCardTitlePath : Text()));
    const Text rarityName = Localization::GetTranslation(_itemData->IsBeginnerItem()
                                                             ? Vocabulary::BALL_CATEGORY_NEWBIE
                                                             : Vocabulary::GetRarityName(_itemData->Template->Rarity));
    view.LblRarity->SetText(Engine::ToUpper(rarityName.Str()));
    view.LblMaxLevel->SetText(_itemData->IsMaxLevel() ? "-" : std::to_string(_itemData->MaxLevel));
    ShowEquipRate();
    view.ERUpgradeValue->SetText(std::to_string(_itemData->UpdateEquipRate));
    view.Charisma->SetText(Engine::Format("+{0:0.00}%", _itemData->Charisma));
}

void ArsenalItemController::FillUnlockCondition()
{
    std::string condition;
    switch (_itemData->UnlockCondition) {
    case UnlockCondition::Fame:
        condition =
            Localization::Format(Vocabulary::ARSENAL_UNLOCK_FAME_CONDITION_FROM_FORMAT, _itemData->UnlockedFameLvl);
        break;
    case UnlockCondition::Room:
    case UnlockCondition::Any:
        condition = Localization::Format(Vocabulary::ARSENAL_UNLOCK_ROOM_CONDITION_FROM_FORMAT, _itemData->UnlockLevel);
        break;
    case UnlockCondition::Exclusive: {
        const Text& id = _itemData->Template->Id;
        Text key;
        if (const auto ball = _itemData->IsBall() ? FindBallVisual(id) : nullptr)
            key = ball->UnlockCondition;
        else if (const auto gear = _itemData->IsBall() ? nullptr : FindGearVisual(id))
            key = gear->UnlockCondition;
        if (!key.empty())
            condition = Localization::GetTranslation(key);
        break;
    }
    case UnlockCondition::FortuneWheel:
        break;
    }
    LocalView()->UnlockConditionLbl->SetText(condition);
}

void ArsenalItemController::SetupButtons()
{
    if (_source == Source::Store)
        SetupStoreButtons();
    else
        SetupArsenalButtons();
}

void ArsenalItemController::SetupStoreButtons()
{
    ArsenalItemView& view = *LocalView();
    view.BtnEquip->Owner()->SetActive(false);
    view.BtnUpgrade->Owner()->SetActive(false);
    view.ERPanel->SetActive(false);
    view.CharismaPanel->SetActive(false);
    view.OjbMaxAtributesTouchPanel->Owner()->SetActive(false);
    view.ObjPurchaceBlock->SetActive(true);
    const auto& offer = _itemData->ItemBuyData;
    if (offer)
        view.BtnBuy->SetText(UIUtils::KiloFormatWithoutSpace(offer->Price));
    const bool isLeft = offer && offer->Count > 0;
    view.BtnBuy->SetAvailable(isLeft && !_purchase.IsWaiting());
    view.LblRemaingCount->SetText(std::to_string(offer ? offer->Count : 0));
}

void ArsenalItemController::SetupArsenalButtons()
{
    ArsenalItemView& view = *LocalView();
    const ItemCardData& item = *_itemData;
    const bool changesSlot = item.IsBall() && item.IsEquipped;
    const bool canEquip = item.IsItemOwned && (item.IsBall() || !item.IsEquipped);
    view.BtnEquip->Owner()->SetActive(!item.IsPreview);
    view.BtnEquip->SetAvailable(canEquip && !_equipping);
    view.BtnEquip->SetText(
        Localization::GetTranslation(changesSlot ? Vocabulary::ITEM_CHANGE_SLOT_LABEL : Vocabulary::ITEM_EQUIP_LABEL));

    const bool canUpgrade = item.IsItemOwned && item.CardCount >= item.CardToUpgrade;
    view.BtnUpgrade->Owner()->SetActive(!item.IsPreview && !item.IsMaxLevel());
    view.BtnUpgrade->SetAvailable(canUpgrade && !_purchase.IsWaiting() && !_upgrade.IsWaiting());
    view.ImgSilver->SetActive(item.UpgradeType == UpgradeType::Soft);
    view.ImgGold->SetActive(item.UpgradeType == UpgradeType::Hard);
    view.LblUpgradeCost->SetText(ShortNumber(item.UpgradeCost));

    view.ObjPurchaceBlock->SetActive(false);
    view.OjbMaxAtributesTouchPanel->Owner()->SetActive(!item.IsMaxLevel());
    view.ERPanel->SetActive(true);
    const bool isRaised = canUpgrade && !item.IsMaxLevel();
    view.ERUpgragePanel->SetActive(isRaised);
    view.CharismaPanel->SetActive(isRaised);
}

void ArsenalItemController::ShowEquipRate()
{
    LocalView()->ER->SetText(std::to_string(_itemData->EquipRate));
    LocalView()->ER->SetColor(EQUIP_RATE_COLOR);
}

void ArsenalItemController::OnMaxStatPressed()
{
    if (!_itemData)
        return;
    if (!_itemData->IsPreview)
        _services.ClientAnalytic().TrackEvent("item_maxstats", AboutItem(*_itemData));
    ArsenalItemView& view = *LocalView();
    view.ObjStatHolder->ToMaxState();
    view.ImgMaxAtributesTouchPanel->SetColor(Color::WHITE.WithAlpha(PRESSED_ALPHA));
    view.LblMaxAtributes->SetColor(Color::WHITE.WithAlpha(PRESSED_ALPHA));
    view.BtnEquip->SetEnable(false);
    view.BtnUpgrade->SetEnable(false);
    view.ERUpgragePanel->SetActive(false);
    view.ER->SetText(std::to_string(_itemData->MaxLvlEquipRate));
    view.ER->SetColor(MAX_STAT_COLOR);
}

void ArsenalItemController::OnMaxStatReleased()
{
    if (!_itemData)
        return;
    ArsenalItemView& view = *LocalView();
    view.ObjStatHolder->ToCurrentState();
    view.ImgMaxAtributesTouchPanel->SetColor(Color::WHITE);
    view.LblMaxAtributes->SetColor(Color::WHITE);
    ShowEquipRate();
    SetupButtons();
}

void ArsenalItemController::OnCardRecommendationUpdated()
{
    if (!_itemData || _source != Source::Store)
        return;
    const auto& recommended = _services.PlayerData().CardRecommendations().Get();
    if (recommended && _itemData->ItemBuyData) {
        using Shared::Messages::Models::RotationEntity;
        const auto offer = FindBy(recommended->CurrentRotation, &RotationEntity::EntityId, _itemData->Template->Id);
        if (offer)
            _itemData->ItemBuyData->Price = offer->GoldCost;
        // The item was sold out, or its time has run out while the player looked at it.
        _itemData->ItemBuyData->Count = offer ? offer->Count : 0;
    }
    SetupItem(_itemData, /*showUpgradeFX=*/false);
}

Client::AnalyticParameters ArsenalItemController::AboutItem(const ItemCardData& item)
{
    return {{"item_id", item.Template->Id.Str()},
            {"item_lvl", item.IsItemOwned ? std::to_string(item.CurrentLevel) : "-"},
            {"inv_state", item.IsBall() ? "balls" : "gear"}};
}

bool ArsenalItemController::IsShown(const std::shared_ptr<ItemCardData::BaseEntity>& entity) const
{
    return entity && _itemData && IsActive() && entity->TemplateId == _itemData->Template->Id;
}

// --- Upgrade

void ArsenalItemController::HandleBtnUpgradeClicked()
{
    if (_upgrade.IsWaiting())
        return;
    const auto& player = _services.PlayerData();
    const uint64_t silver = player.CurrenrySilver().Get();
    const uint64_t gold = player.CurrenryGold().Get();
    if (!_itemData->IsEnoughToUpgrade(silver, gold)) {
        const uint64_t owned = _itemData->UpgradeType == UpgradeType::Soft ? silver : gold;
        OnNotEnoughToUpgrade.Raise(UpgradeType(_itemData->UpgradeType), _itemData->UpgradeCost - owned);
        return;
    }
    const auto request = std::make_shared<UpgradeEntityRequest>();
    request->EntityId = _itemData->Template->Id;
    _upgrading = _itemData;
    _upgrade.Send(request);
    SetupButtons();
}

void ArsenalItemController::OnUpgradeEntityResponse(const std::shared_ptr<UpgradeEntityResponse>& response)
{
    if (response && !response->Error && response->Entity) {
        const ItemCard upgraded = _upgrading->CloneWith(response->Entity);
        Client::AnalyticParameters about = Client::ClientAnalyticHelper::PlayerStats(_services.PlayerData());
        about.Set("item_id", _upgrading->Template->Id.Str());
        about.Set("item_lvl", _upgrading->CurrentLevel);
        about.Set("item_lvl_new", upgraded->CurrentLevel);
        about.Set("inv_state", _upgrading->IsBall() ? "balls" : "gear");
        _services.ClientAnalytic().TrackEvent("item_upgrade", about);
        // Meanwhile the player may look at another item, or at none.
        if (IsShown(response->Entity)) {
            SetupItem(upgraded, /*showUpgradeFX=*/true);
            return;
        }
    }
    if (_itemData && IsActive())
        SetupButtons();
}

// --- Equip

void ArsenalItemController::HandleBtnEquipClicked()
{
    Client::AnalyticParameters about = AboutItem(*_itemData);
    if (!_itemData->IsBall()) {
        _services.ClientAnalytic().TrackEvent("item_equip", about);
        EquipGear();
        return;
    }
    if (_itemData->IsEquipped)
        about.Remove("inv_state");
    _services.ClientAnalytic().TrackEvent(_itemData->IsEquipped ? "ball_change" : "item_equip", about);
    HideWindow();
    OnBallEquipClicked.Raise(ItemCard(_itemData));
}

void ArsenalItemController::EquipGear()
{
    _equipping = _itemData;
    SetupButtons();
    _wearing->Add([&inventory = _services.PlayerData().PlayerInventory(),
                   gear = _itemData] { return RequestToWear(inventory, *gear); },
                  [window = Engine::Ref(*this), gear = _itemData](bool isWorn) {
                      if (window)
                          window->OnGearAnswered(gear, isWorn);
                  });
}

void ArsenalItemController::OnGearAnswered(const ItemCard& gear, bool isWorn)
{
    // Meanwhile the player may look at another item, or at none.
    const bool isAwaited = _equipping == gear;
    if (isWorn && isAwaited)
        OnGearEquipped.Raise();
    if (isAwaited)
        HideWindow();
    if (!isWorn)
        OnEquipRefused.Raise();
}

// --- Purchase

void ArsenalItemController::HandleBuyItemClicked()
{
    const auto& offer = _itemData->ItemBuyData;
    if (!offer)
        return;
    const uint64_t gold = _services.PlayerData().CurrenryGold().Get();
    if (offer->Price > gold) {
        OnNotEnoughGoldToPurchase.Raise(offer->Price - gold);
        return;
    }
    _services.ClientAnalytic().TrackEvent("shop_buy", {{"item_id", _itemData->Template->Id.Str()}});
    _buying = _itemData;
    _services.RewardQueue().ExpectPurchase(*Purchase(_itemData->Template->Id, 1));
}

std::shared_ptr<BaseMessage> ArsenalItemController::Purchase(const Text& id, uint32_t count)
{
    const auto request = std::make_shared<PurchaseItemRequest>();
    request->ShopItemId = id;
    request->Count = count;
    _purchase.Send(request);
    SetupButtons();
    return request;
}

void ArsenalItemController::OnPurchaseItemResponse(const std::shared_ptr<PurchaseItemResponse>& response)
{
    const bool isAnswered = response && !response->Error;
    const ItemCard bought = std::exchange(_buying, nullptr);
    if (bought && isAnswered && response->Entity)
        _services.ClientAnalytic().TrackEvent("shop_buy_success",
                                              {{"item_id", response->Entity->TemplateId.Str()},
                                               {"hard_spent", Engine::Format("{0}", bought->ItemBuyData->Price)}});
    if (isAnswered && IsShown(response->Entity))
        SetupItem(_itemData->CloneWith(response->Entity), /*showUpgradeFX=*/false);
    else if (_itemData && IsActive())
        SetupButtons();
}

uint32_t ArsenalItemController::CardsToLastLevel() const
{
    uint32_t cards = 0;
    if (const auto* levels = dynamic_cast<const IUpgradeableEntityTemplate*>(_itemData->Template.get()))
        for (int32_t level = _itemData->CurrentLevel; level <= _itemData->MaxLevel; ++level)
            if (const auto* param = levels->GetLevelParam(level))
                cards += param->UpgradeCards;
    return cards;
}

} // namespace UISystem
