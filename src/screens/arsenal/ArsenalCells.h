#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ItemCardView.h"
#include "ui/scroll/UIScrollViewCell.h"

// The rows of the arsenal's lists.

namespace UISystem {

/// The row with the items that the player takes into a match.
class ArsenalPresetCell : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const Engine::Text&> OnPresetItemClicked; ///< Tells the item's id.

    /// Shows the items. Cards beyond them are hidden, and so is the card of a place without an item.
    void Setup(const std::vector<ItemCard>& presetItems);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_presetItems, 6))

private:
    Engine::List<Engine::Ref<ItemCardView>> _presetItems;
    Engine::Subscriptions _subscriptions;
};

/// The row with the balls of the rack.
class ArsenalBallPresetCell final : public ArsenalPresetCell {
    FIELDS(FIELDS_OF(ArsenalPresetCell))
};

/// The row with the gear that is worn.
class ArsenalEquipPresetCell final : public ArsenalPresetCell {
    FIELDS(FIELDS_OF(ArsenalPresetCell))
};

/// A row of cards.
class ArsenalItemLineCell final : public UIScrollViewCell {
public:
    static constexpr size_t CARD_COUNT = 4;

    Engine::UniqueEvent<const Engine::Text&> OnItemClicked; ///< Tells the item's id.

    void Setup(const std::vector<ItemCard>& items);
    /// Gives the card of an item, or null when the row does not show it.
    ItemCardView* GetItemForId(std::string_view itemId) const;

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_items, CARD_COUNT))

private:
    Engine::List<Engine::Ref<ItemCardView>> _items;
    Engine::Subscriptions _subscriptions;
};

/// The title of a section, with a button that explains it.
class ArsenalSectionTitleCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<int> OnInfoClicked; ///< Tells the row that the title was set up for.

    void Setup(int cellIndex, std::string_view title);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_lblTitle), FIELD(_btnInfo))

private:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<UIButton> _btnInfo;
    int _cellIndex = 0;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
