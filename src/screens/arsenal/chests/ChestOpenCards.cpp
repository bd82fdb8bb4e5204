#include "screens/arsenal/chests/ChestOpenCards.h"

#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/picture/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "foundation/Logger.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/arsenal/ShopItemCell.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::EntityTemplatesHolder;
using Client::LocalConfigHolder;
using Engine::Text;
using Shared::Messages::CurrencyType;
using Shared::Messages::Entities::EntityType;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

/// Finds a template by its id, and for a group of boxes or card packs that of the player's room. When there is none,
/// the answer is null, and the log has a line about it.
std::shared_ptr<BaseEntityTemplate> FindTemplate(const Client::CoreLoop::CoreServices& services, const Text& id)
{
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    const int32_t room = services.PlayerData().LastUnlockerRoomId().Get();
    auto found = templates.GetTemplateById(id);
    if (dynamic_cast<const ChestGroupTemplate*>(found.get()))
        found = templates.GetTemplateById(templates.GetChestFromGroup(id, room));
    else if (dynamic_cast<const CardPackGroupTemplate*>(found.get()))
        found = templates.GetTemplateById(templates.GetCardPackFromGroup(id, room));
    if (!found)
        Logger::Global().LogError("Coudn't find item with id {0}", id);
    return found;
}

} // namespace

// --- One card

void ChestOpenItemCard::SetupForTemplate(Client::CoreLoop::CoreServices& services,
                                         const std::shared_ptr<BaseEntityTemplate>& itemTemplate, bool isNew,
                                         bool showCountLabel, uint32_t count)
{
    const auto item = FindTemplate(services, itemTemplate->Id);
    if (!item)
        return;
    if (item->Type == EntityType::Chest)
        SetupForChest(*item, 1, services.TemplateHolder());
    else if (item->Type == EntityType::CardPack)
        SetupForChest(*item, count, services.TemplateHolder());
    else if (ConsumableTypeOf(*item))
        SetupForConsumable(*item, count);
    else
        SetupForItem(MakePreviewCard(services, item, isNew), showCountLabel, count);
}

void ChestOpenItemCard::SetupForChest(const BaseEntityTemplate& pack, uint32_t count,
                                      const EntityTemplatesHolder& templates)
{
    isShopChell = true;
    ObjCardCout->SetActive(false);
    const Client::ItemLook look = templates.GetLook(pack);
    ShopItemCell->Setup({
        .ItemId = pack.Id,
        .Title = look.Name,
        .Icon = LoadItemSprite(look.IconPath),
        .Count = Engine::Format("x{0}", count),
        .ShowsCount = count > 1,
    });
    ShopItemCell->ApplyChestCellColor();
}

void ChestOpenItemCard::SetupForConsumable(const BaseEntityTemplate& itemTemplate, uint32_t count)
{
    isShopChell = true;
    ObjCardCout->SetActive(false);
    const ConsumableLook look = LookOfConsumable(itemTemplate);
    ShopItemCell->Setup({
        .ItemId = itemTemplate.Id,
        .Title = look.Name,
        .Icon = look.Icon,
        .Count = Engine::Format(Client::Vocabulary::CONSUMABLE_COUNT_LABEL_FORMAT, look.Count * int64_t{count}),
    });
    ShopItemCell->ApplyCellColor(LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForConsumableCard());
}

void ChestOpenItemCard::SetupForItem(const ItemCard& itemData, bool showCountLabel, uint32_t count)
{
    isShopChell = false;
    ItemCardView->ResetCard();
    ItemCardView->Setup(itemData, /*is3D=*/false);
    ObjCardCout->SetActive(showCountLabel);
    LblCardCount->SetText(Engine::Format("x{0}", count));
}

void ChestOpenItemCard::SetupForCurrency(uint32_t currencyCount, CurrencyType currencyType)
{
    struct Look {
        const char* Title;
        const char* Icon;
    };
    isShopChell = true;
    ObjCardCout->SetActive(false);
    const Look look = currencyType == CurrencyType::Gold ? Look{"Gold", "ICN_coins_gold_1"}
        : currencyType == CurrencyType::Silver           ? Look{"Silver", "ICN_coins_silver_1"}
                                                         : Look{"", nullptr};
    ShopItemCell->Setup({
        .Title = look.Title,
        .Icon = look.Icon ? LoadItemSprite(EntityTemplatesHolder::GetPathToCurrencyIcon(look.Icon)) : nullptr,
        .Count = UIUtils::KiloFormatWithoutSpace(static_cast<float>(currencyCount)),
        .Reward = currencyType,
    });
    if (currencyType == CurrencyType::Gold)
        ShopItemCell->ApplyGoldCellColor();
    else if (currencyType == CurrencyType::Silver)
        ShopItemCell->ApplySilverCellColor();
}

void ChestOpenItemCard::ShowFace()
{
    ShopItemCell->Owner()->SetActive(isShopChell);
    ItemCardView->Owner()->SetActive(!isShopChell);
}

// --- The flying card

void ChestOpenCardBehaviour::SetupData(const ChestContents& contents, bool showCountLabel,
                                       Client::CoreLoop::CoreServices& services)
{
    _services = &services;
    _toShow = contents;
    _shownItems = 0;
    _showCountLabel = showCountLabel;
}

template <class Setup>
void ChestOpenCardBehaviour::ForBothCards(Setup setup)
{
    setup(*_itemCard);
    setup(*_defaultItemCard);
}

void ChestOpenCardBehaviour::ToNextCard()
{
    _chestExplosion->Hide();
    _objCardShowSound->Stop();
    _explosionType = ChestOpenExplosion::ExplosionType::None;
    if (_shownItems < _toShow.Items.size()) {
        ShowItem((_toShow.Items.begin() + static_cast<std::ptrdiff_t>(_shownItems++))->first);
    } else if (const uint32_t silver = std::exchange(_toShow.Silver, 0)) {
        ForBothCards([&](ChestOpenItemCard& card) { card.SetupForCurrency(silver, CurrencyType::Silver); });
    } else if (const uint32_t gold = std::exchange(_toShow.Gold, 0)) {
        ForBothCards([&](ChestOpenItemCard& card) { card.SetupForCurrency(gold, CurrencyType::Gold); });
    } else {
        OnAllCardOpened.Raise();
        return;
    }
    ForBothCards([](ChestOpenItemCard& card) { card.ShowFace(); });
    _showing.Stop();
    _showing = StartRoutine(ShowCard());
}

void ChestOpenCardBehaviour::ShowItem(const Text& id)
{
    using enum ChestOpenExplosion::ExplosionType;
    const auto found = FindTemplate(*_services, id);
    if (!found)
        return;
    ForBothCards([&](ChestOpenItemCard& card) {
        card.SetupForTemplate(*_services, found, _toShow.NewItems.Contains(id), _showCountLabel, _toShow.Items.Get(id));
    });
    if (!_itemCard->isShopChell)
        _explosionType = found->Rarity == Client::EntityRarity::Epic ? Purple
            : found->Rarity == Client::EntityRarity::Legendary       ? Gold
                                                                     : None;
}

Engine::Routine ChestOpenCardBehaviour::ShowCard()
{
    _animator->SetTrigger("Open");
    co_await Engine::Seconds{0.25f};
    _objCardShowSound->Play();
    co_await Engine::Seconds{0.25f};
    if (_explosionType != ChestOpenExplosion::ExplosionType::None) {
        _chestExplosion->PlayExplosion(_explosionType);
        _chestBloom->Play();
        _explosionType = ChestOpenExplosion::ExplosionType::None;
    }
    OnCardOpened.Raise();
}

void ChestOpenCardBehaviour::HideCard()
{
    _animator->SetTrigger("Hiding");
    _animator->SetTrigger("Hide");
}

void ChestOpenCardBehaviour::OnEnabled()
{
    _chestExplosion->Hide();
    _objCardShowSound->Stop();
}

void ChestOpenCardBehaviour::OnDisabled()
{
    _chestExplosion->Hide();
    _showing.Stop();
}

// --- All of them

void ChestOpenCards::Setup(const ChestContents& contents, bool showCountLabel, Client::CoreLoop::CoreServices& services)
{
    for (const auto& card : _chestOpenCards) {
        card->Owner()->SetActive(false);
        card->ItemCardView->OnCellClicked.Clear();
        card->ShopItemCell->OnBuyBtnClicked.Clear();
    }
    _services = &services;
    _nextCard = 0;
    _totalCardCount = 0;
    for (const auto& [id, count] : contents.Items)
        ShowItem(id, count, contents.NewItems.Contains(id), showCountLabel);
    if (contents.Silver > 0)
        ShowCurrency(contents.Silver, CurrencyType::Silver);
    if (contents.Gold > 0)
        ShowCurrency(contents.Gold, CurrencyType::Gold);
}

ChestOpenItemCard* ChestOpenCards::NextCard()
{
    const size_t place = _nextCard++;
    if (place < _chestOpenCards.size())
        return _chestOpenCards[place].Get();
    Logger::Global().LogError("can't show a {0} cell number {1}", "", place);
    return nullptr;
}

void ChestOpenCards::ShowItem(const Text& id, uint32_t count, bool isNew, bool showCountLabel)
{
    const auto found = FindTemplate(*_services, id);
    ChestOpenItemCard* card = found ? NextCard() : nullptr;
    if (!card)
        return;
    card->SetupForTemplate(*_services, found, isNew, showCountLabel, count);
    card->ShopItemCell->OnBuyBtnClicked.Add({*this, &ChestOpenCards::ShowInfo});
    card->ItemCardView->OnCellClicked.Add({*this, &ChestOpenCards::ShowInfo});
    if (!ConsumableTypeOf(*found))
        ++_totalCardCount;
    card->Owner()->SetActive(true);
}

void ChestOpenCards::ShowCurrency(uint32_t amount, CurrencyType currency)
{
    if (ChestOpenItemCard* card = NextCard()) {
        card->SetupForCurrency(amount, currency);
        card->Owner()->SetActive(true);
        ++_totalCardCount;
    }
}

void ChestOpenCards::ShowAllActiveItemCards()
{
    for (const auto& card : _chestOpenCards)
        card->ShowFace();
}

void ChestOpenCards::ShowInfo(const Text& id)
{
    // The window has to lie above the one in which these cards stand, which may itself lie higher than others.
    const auto* view = Owner()->FindOnAncestors<BaseView>();
    const WindowLayer own = view ? WindowsPool::GetLayerForPriority(view->Priority()) : WindowLayer::High;
    ShowRewardInfo(*_services, id, std::max(own, WindowLayer::High));
}

} // namespace UISystem
