#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/ItemVisuals.h"
#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/ScrollViewData.h"

namespace UISystem {

/// Feeds one of the arsenal's two lists: the equipped items, then each section with a title and its items, four in a
/// row.
class ArsenalDataProvider : public Engine::Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    Engine::Event<const ItemCard&> OnItemClick;
    Engine::Event<Client::ArsenalSectionType> OnSectionInfoClick;

    /// Makes all cards and rows anew from the items that exist and those that the player owns.
    void Init();
    void Clear();
    /// Gives the row that shows the item, counted without the equipped items. The answer is -1 when there is none.
    int GetCellIndexForId(std::string_view itemId) const;

    int GetCellsCount() override { return static_cast<int>(_indexMap.size()); }
    std::string GetCellTypeKeyForIndex(int index) override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

protected:
    /// The category of a ball, or the type of gear.
    using Group = int32_t;
    struct Section {
        Group Items;
        Client::ArsenalSectionType Info;
    };
    /// An item that exists in the game, owned or not.
    struct Item {
        std::shared_ptr<ItemCardData::BaseEntityTemplate> Template;
        Group Section;
    };

    /// The sections come in the order in which they are shown.
    ArsenalDataProvider(Client::IPlayerData& playerData, const Client::EntityTemplatesHolder& templateHolder,
                        const char* presetKey, std::span<const Section> sections)
        : _playerData(playerData)
        , _templateHolder(templateHolder)
        , _presetKey(presetKey)
        , _sections(sections)
    {
    }
    ~ArsenalDataProvider() = default;

    virtual std::vector<Item> Items() const = 0;
    virtual Engine::Text TitleOf(Group group) const = 0;
    virtual Engine::List<Engine::Text> EquippedIds() const = 0;
    /// Gives the cards of the equipped items, by their places. A place may be empty.
    virtual std::vector<ItemCard> PresetCards() const = 0;

    /// Gives the card of an item, or null when there is none.
    ItemCard CardOf(const Engine::Text& id) const { return _dataMap.Get(id); }

    Client::IPlayerData& _playerData;
    const Client::EntityTemplatesHolder& _templateHolder;

private:
    enum class IndexType { Preset, Title, Line };
    /// The content of one row.
    struct IndexData {
        IndexType Type{};
        const Section* Part = nullptr; ///< The row's section, which is null for the equipped items.
        size_t StartIndex = 0; ///< For a row of items, the place of its first card in the section.
    };

    ItemCard MakeCard(const Item& item, bool isEquipped) const;
    void MakeRows();
    void HandleItemClick(const Engine::Text& id);
    void HandleInfoClick(int cellIndex);

    const char* _presetKey;
    std::span<const Section> _sections;
    Engine::Map<Group, std::vector<Engine::Text>> _sectionTemplates; ///< The ids in the order in which they are shown.
    Engine::Map<Engine::Text, ItemCard> _dataMap;
    std::vector<IndexData> _indexMap;
};

class ArsenalBallsDataProvider final : public ArsenalDataProvider {
public:
    ArsenalBallsDataProvider(Client::IPlayerData& playerData, const Client::EntityTemplatesHolder& templateHolder);

private:
    static const Section SECTIONS[4];

    std::vector<Item> Items() const override;
    Engine::Text TitleOf(Group category) const override;
    Engine::List<Engine::Text> EquippedIds() const override;
    std::vector<ItemCard> PresetCards() const override;
};

class ArsenalEquipDataProvider final : public ArsenalDataProvider {
public:
    ArsenalEquipDataProvider(Client::IPlayerData& playerData, const Client::EntityTemplatesHolder& templateHolder);

private:
    static const Section SECTIONS[6];

    std::vector<Item> Items() const override;
    Engine::Text TitleOf(Group type) const override;
    Engine::List<Engine::Text> EquippedIds() const override;
    /// Gives one place for each type, in the order of the sections.
    std::vector<ItemCard> PresetCards() const override;
};

} // namespace UISystem
