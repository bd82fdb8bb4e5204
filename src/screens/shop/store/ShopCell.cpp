/*
 * Fills a row of store tiles from item cards and reports which item the player wants to buy. Setup
 * stores the cards and fills the tiles, and ShowView subscribes to the tiles and applies their
 * visibility again. A tile reports only an id, so the stored cards are needed to turn a tap back
 * into an item. The two free functions at the top hold the title and lookup steps that other rows
 * of the store use as well.
 */
#include "screens/shop/store/ShopCell.h"

#include <algorithm>
#include <string>

#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Utf.h"
#include "engine/picture/Sprite.h"
#include "engine/ui/Label.h"
#include "model/entities/ChestTemplates.h"
#include "resources/LoadedAsset.h"
#include "screens/arsenal/ShopItemCell.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
using Shared::Messages::CurrencyType;
using Shared::Messages::Entities::Templates::ChestTemplate;
using Shared::Messages::Entities::Templates::SilverPackTemplate;

namespace UISystem {

void ShowSectionTitle(Engine::Label* label, std::string_view key)
{
    if (label)
        label->SetText(Engine::ToUpper(Localization::GetTranslation(key).Str()));
}

ItemCard FindCard(const std::vector<ItemCard>& cards, std::string_view itemId)
{
    // The search compares template ids and stops at the first match, so of two cards with the same
    // id the later one is never returned.
    const auto found = std::ranges::find_if(cards, [&](const ItemCard& card) { return card->Template->Id == itemId; });
    return found != cards.end() ? *found : nullptr;
}

void ShopCell::Setup(std::string_view title, std::string_view subTitle, std::vector<ItemCard> itemCardDatas)
{
    _itemCardDatas = std::move(itemCardDatas);
    ShowSectionTitle(_titleLbl.Get(), title);
    if (_subTitleLbl)
        _subTitleLbl->SetText(Localization::GetTranslation(subTitle));
    // Only pairs of tile and card are filled. With 4 tiles and 3 cards the fourth tile keeps its
    // old content, and ShowTiles hides it.
    for (size_t i = 0; i < std::min(_shopItemCells.size(), _itemCardDatas.size()); ++i)
        Fill(*_shopItemCells[i], *_itemCardDatas[i]);
    ShowTiles();
}

void ShopCell::Fill(ShopItemCellWithBuy& tile, const ItemCardData& card)
{
    const ItemCardData::BuyData& offer = *card.ItemBuyData;
    const bool isChest = std::dynamic_pointer_cast<ChestTemplate>(card.Template) != nullptr;
    const bool isSilver = std::dynamic_pointer_cast<SilverPackTemplate>(card.Template) != nullptr;
    // Room numbers count from 1 here: a chest with room 2 gets the room subtitle, while room 0
    // leaves it empty.
    const std::string subTitle = isChest && card.AppearanceRoomId > 0
        ? Localization::Format(Client::Vocabulary::TOUR_LOC_KEY, card.AppearanceRoomId)
        : "";
    // A count of 3 becomes "x3" for a chest. Other goods use the short number format, and only
    // they have ShowsCount set.
    const std::string count =
        isChest ? "x" + std::to_string(offer.Count) : UIUtils::KiloFormatWithoutSpace(static_cast<float>(offer.Count));
    if (isChest)
        tile.ApplyChestCellColor();
    else if (isSilver)
        tile.ApplySilverCellSetup();
    tile.Setup({
        .ItemId = card.Template->Id,
        .Title = card.Name,
        .SubTitle = subTitle,
        .Icon = LoadFromContent<Engine::Sprite>(card.IconPath),
        .Count = count,
        .ShowsCount = !isChest,
        .Reward = isSilver ? CurrencyType::Silver : CurrencyType::None,
        .Price = UIUtils::KiloFormatWithoutSpace(offer.Price),
        .Currency = offer.CurrencyType,
    });
}

void ShopCell::ShowTiles()
{
    for (size_t i = 0; i < _shopItemCells.size(); ++i)
        _shopItemCells[i]->Owner()->SetActive(i < _itemCardDatas.size());
}

void ShopCell::ShowView(int priority)
{
    // Subscriptions are dropped before new ones are added, so showing the row twice in a row does
    // not report one tap twice.
    _subscriptions.Clear();
    for (const auto& tile : _shopItemCells)
        _subscriptions.Add(tile->OnBuyBtnClicked, {*this, &ShopCell::HandlePresetItemClicked});
    ShowTiles();
    UIScrollViewCell::ShowView(priority);
}

void ShopCell::HideView()
{
    UIScrollViewCell::HideView();
    _subscriptions.Clear();
}

void ShopCell::HandlePresetItemClicked(const Engine::Text& id, ShopItemCellWithBuy& /*tile*/)
{
    if (const ItemCard card = FindCard(_itemCardDatas, id))
        OnBuyBtnClicked.Raise(card);
}

} // namespace UISystem
