#pragma once

#include <cstdint>
#include <memory>

#include "core/services/ChangesInTurn.h"
#include "core/services/Forward.h"
#include "integrations/AnalyticParameters.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Image;
class Label;
} // namespace Engine
namespace Shared::Messages {
struct ArsenalPresetResponse;
struct PurchaseItemResponse;
struct UpgradeEntityResponse;
} // namespace Shared::Messages

namespace UISystem {

class ArsenalItemStatHolder;
class ItemCardView;
class UIButton;
class UIDragAreaView;

class ArsenalItemView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnCloseCross;
    Engine::Ref<ItemCardView> ItemCard;
    Engine::Ref<UIButton> BtnUpgrade;
    Engine::Ref<Engine::Label> LblUpgradeCost;
    Engine::Ref<Engine::SceneObject> ImgSilver; ///< The picture of the silver with which the upgrade is paid.
    Engine::Ref<Engine::SceneObject> ImgGold;
    Engine::Ref<UIButton> BtnEquip;
    Engine::Ref<UIButton> BtnBuy;
    Engine::Ref<Engine::SceneObject> ObjPurchaceBlock;
    Engine::Ref<Engine::Label> LblRemaingCount;
    Engine::Ref<Engine::Image> ImgRarityBack;
    Engine::Ref<Engine::Label> LblRarity;
    Engine::Ref<Engine::Label> LblMaxLevel;
    Engine::Ref<ArsenalItemStatHolder> ObjStatHolder;
    Engine::Ref<UIDragAreaView> OjbMaxAtributesTouchPanel; ///< The panel shows the last level while it is held.
    Engine::Ref<Engine::Graphic> ImgMaxAtributesTouchPanel;
    Engine::Ref<Engine::Label> LblMaxAtributes;
    Engine::Ref<Engine::SceneObject> ERPanel;
    Engine::Ref<Engine::Label> ER;
    Engine::Ref<Engine::SceneObject> ERUpgragePanel;
    Engine::Ref<Engine::Label> ERUpgradeValue;
    Engine::Ref<Engine::SceneObject> CharismaPanel;
    Engine::Ref<Engine::Label> Charisma;
    Engine::Ref<Engine::Label> UnlockConditionLbl;
    Engine::Ref<Engine::SceneObject> DebugPanel;
    Engine::Ref<UIButton> BtnDebugBuyItem;
    Engine::Ref<UIButton> BtnDebugBuyItemCard;
    Engine::Ref<UIButton> Btn_DebugBuyItemAllCard;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnCloseCross), FIELD(ItemCard), FIELD(BtnUpgrade),
           FIELD(LblUpgradeCost), FIELD(ImgSilver), FIELD(ImgGold), FIELD(BtnEquip), FIELD(BtnBuy),
           FIELD(ObjPurchaceBlock), FIELD(LblRemaingCount), FIELD(ImgRarityBack), FIELD(LblRarity), FIELD(LblMaxLevel),
           FIELD(ObjStatHolder), FIELD(OjbMaxAtributesTouchPanel), FIELD(ImgMaxAtributesTouchPanel),
           FIELD(LblMaxAtributes), FIELD(ERPanel), FIELD(ER), FIELD(ERUpgragePanel), FIELD(ERUpgradeValue),
           FIELD(CharismaPanel), FIELD(Charisma), FIELD(UnlockConditionLbl), FIELD(DebugPanel), FIELD(BtnDebugBuyItem),
           FIELD(BtnDebugBuyItemCard), FIELD(Btn_DebugBuyItemAllCard))
};

/// The window with everything about one ball or piece of gear, in which the player can equip, upgrade or buy it.
///
///     WindowsPool::Instance().ShowWindow(_itemController, WindowLayer::High);
///     _itemController->SetupItem(card, /*showUpgradeFX=*/false);
class ArsenalItemController final : public WindowController<ArsenalItemView> {
public:
    using UpgradeType = Shared::Messages::Entities::Templates::UpgradeType;
    /// The part of the game from which the window is opened. Rewards are looked at as if in the arsenal, with cards
    /// that are previews.
    enum class Source { Arsenal, Store };

    Engine::Event<const ItemCard&> OnBallEquipClicked; ///< The window has closed, and the ball's place is to be chosen.
    Engine::Event<UpgradeType, uint64_t> OnNotEnoughToUpgrade; ///< Tells how much the player lacks for the upgrade.
    Engine::Event<uint64_t> OnNotEnoughGoldToPurchase; ///< Tells how much gold is missing.
    Engine::Event<> OnGearEquipped;
    Engine::Event<> OnEquipRefused; ///< The server refused, and the player wears what they wore before.

    ArsenalItemController(Client::CoreLoop::CoreServices& services, Source source);

    /// Sets the item. The window must be shown already.
    void SetupItem(ItemCard itemData, bool showUpgradeFX);
    /// Answers whether the player sees this item in the store's window, which tells by itself that it was bought.
    bool IsSelling(const std::shared_ptr<ItemCardData::BaseEntity>& entity) const
    {
        return _source == Source::Store && IsShown(entity);
    }
    UIButton* GetUpgradeButton() const;
    UIButton* GetEquipButton() const;
    /// Describes an item for analytics: which it is, its level, and whether it is a ball or gear.
    static Client::AnalyticParameters AboutItem(const ItemCardData& item);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override { _equipping.reset(); }

private:
    // --- What is shown

    void FillInfo();
    void FillUnlockCondition();
    void SetupButtons();
    void SetupStoreButtons();
    void SetupArsenalButtons();
    void ShowEquipRate();
    void OnMaxStatPressed();
    void OnMaxStatReleased();
    void OnCardRecommendationUpdated();

    // --- What the player does

    void HandleBtnUpgradeClicked();
    void OnUpgradeEntityResponse(const std::shared_ptr<Shared::Messages::UpgradeEntityResponse>& response);
    void HandleBtnEquipClicked();
    void EquipGear();
    void OnGearAnswered(const ItemCard& gear, bool isWorn);
    void HandleBuyItemClicked();
    std::shared_ptr<Shared::Messages::BaseMessage> Purchase(const Engine::Text& id, uint32_t count);
    void OnPurchaseItemResponse(const std::shared_ptr<Shared::Messages::PurchaseItemResponse>& response);
    uint32_t CardsToLastLevel() const;

    bool IsShown(const std::shared_ptr<ItemCardData::BaseEntity>& entity) const;

    Client::CoreLoop::CoreServices& _services;
    const Source _source;
    ItemCard _itemData; ///< The item that was shown last.
    ItemCard _upgrading; ///< The item as it was when its upgrade was asked for.
    /// The request goes on while the player looks at something else.
    Client::PendingRequest<Shared::Messages::UpgradeEntityResponse> _upgrade;
    Client::PendingRequest<Shared::Messages::PurchaseItemResponse> _purchase;
    const std::shared_ptr<Client::ChangesInTurn<Shared::Messages::ArsenalPresetResponse>> _wearing;
    ItemCard _equipping; ///< The item that the server was asked to equip, until it has answered.
    ItemCard _buying; ///< The item that the store's button buys. It is null while no answer is awaited.
};

} // namespace UISystem
