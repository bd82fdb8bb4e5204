#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Label;
}

namespace UISystem {

class ShopItemCellWithBuy;

/// Shows the title of a section of the store in capitals. Nothing happens without a label.
void ShowSectionTitle(Engine::Label* label, std::string_view key);
/// Finds the card of an item. The answer is null when there is none.
ItemCard FindCard(const std::vector<ItemCard>& cards, std::string_view itemId);

/// A row of things for sale: the chests, or the silver.
class ShopCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const ItemCard&> OnBuyBtnClicked;

    /// Shows title and subtitle by their keys, and the cards. Tiles beyond them are hidden.
    void Setup(std::string_view title, std::string_view subTitle, std::vector<ItemCard> itemCardDatas);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), OPTIONAL(_titleLbl), OPTIONAL(_subTitleLbl), FIELD(_shopItemCells))

private:
    void ShowTiles();
    static void Fill(ShopItemCellWithBuy& tile, const ItemCardData& card);
    void HandlePresetItemClicked(const Engine::Text& id, ShopItemCellWithBuy& tile);

    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<Engine::Label> _subTitleLbl;
    Engine::List<Engine::Ref<ShopItemCellWithBuy>> _shopItemCells;

    std::vector<ItemCard> _itemCardDatas;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
