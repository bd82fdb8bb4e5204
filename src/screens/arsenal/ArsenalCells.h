#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ItemCardView.h"
#include "ui/scroll/UIScrollViewCell.h"

// The rows of the arsenal's lists.

namespace UISystem {

/// What the player takes into a match.
class ArsenalPresetCell : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const Engine::Text&> OnPresetItemClicked; ///< the item's id

    /// Cards beyond the items are hidden, and so is the card of a place without an item.
    void Setup(const std::vector<ItemCard>& presetItems);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_presetItems, 6))

private:
    Engine::List<Engine::Ref<ItemCardView>> _presetItems;
    Engine::Subscriptions _subscriptions;
};

/// The balls of the rack.
class ArsenalBallPresetCell final : public ArsenalPresetCell {
    FIELDS(FIELDS_OF(ArsenalPresetCell))
};

/// The gear that is worn.
class ArsenalEquipPresetCell final : public ArsenalPresetCell {
    FIELDS(FIELDS_OF(ArsenalPresetCell))
};

/// A row of cards.
class ArsenalItemLineCell final : public UIScrollViewCell {
public:
    static constexpr size_t CARD_COUNT = 4;

    Engine::UniqueEvent<const Engine::Text&> OnItemClicked; ///< the item's id

    void Setup(const std::vector<ItemCard>& items);
    /// Null when it shows no such item.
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
    Engine::UniqueEvent<int> OnInfoClicked; ///< the row that it was set up for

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
