#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "engine/scene/Fields.h"
#include "model/shop/CurrencyType.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/arsenal/chests/ChestEffects.h"

class SoundBehaviour;

namespace Engine {
class Label;
}

namespace UISystem {

class ItemCardView;
class ShopItemCell;

/// The content of a reward, in the order in which it is shown.
struct ChestContents {
    Engine::Map<Engine::Text, uint32_t> Items; ///< The number of things, by their template's id.
    Engine::List<Engine::Text> NewItems;
    uint32_t Silver = 0;
    uint32_t Gold = 0;
};

/// The card of one thing out of a chest: an item's card, or the tile of anything else.
class ChestOpenItemCard final : public Engine::Behaviour {
public:
    bool isShopChell = false; ///< The tile is shown, and not the item's card.

    Engine::Ref<UISystem::ItemCardView> ItemCardView;
    Engine::Ref<UISystem::ShopItemCell> ShopItemCell;

    /// Shows the thing that a template makes. A group of boxes or card packs is shown as that of the player's last
    /// room.
    void SetupForTemplate(Client::CoreLoop::CoreServices& services,
                          const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate, bool isNew,
                          bool showCountLabel, uint32_t count);
    /// Shows a box, or a pack of cards.
    void SetupForChest(const ItemCardData::BaseEntityTemplate& pack, uint32_t count,
                       const Client::EntityTemplatesHolder& templates);
    /// Shows a booster, or a pack of them.
    void SetupForConsumable(const ItemCardData::BaseEntityTemplate& itemTemplate, uint32_t count);
    void SetupForItem(const ItemCard& itemData, bool showCountLabel, uint32_t count);
    void SetupForCurrency(uint32_t currencyCount, Shared::Messages::CurrencyType currencyType);
    /// Shows only the one of the two faces that was set up.
    void ShowFace();

    void OnEnabled() override { ShowFace(); }

    FIELDS(FIELD(isShopChell), FIELD(ItemCardView), FIELD(ShopItemCell), FIELD(ObjCardCout), FIELD(LblCardCount))

private:
    Engine::Ref<Engine::SceneObject> ObjCardCout;
    Engine::Ref<Engine::Label> LblCardCount;
};

/// The card that flies out of the box, for one thing after the other.
class ChestOpenCardBehaviour final : public Engine::Behaviour {
public:
    Engine::Event<> OnCardOpened;
    Engine::Event<> OnAllCardOpened; ///< There is nothing left to show.

    void SetupData(const ChestContents& contents, bool showCountLabel, Client::CoreLoop::CoreServices& services);
    void ShowCards() { ToNextCard(); }
    void ToNextCard();
    void HideCard();

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_animator), FIELD(_itemCard), FIELD(_defaultItemCard), FIELD(_chestExplosion), FIELD(_chestBloom),
           FIELD(_objCardShowSound))

private:
    void ShowItem(const Engine::Text& id);
    Engine::Routine ShowCard();
    template <class Setup>
    void ForBothCards(Setup setup);

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<ChestOpenItemCard> _itemCard;
    Engine::Ref<ChestOpenItemCard> _defaultItemCard; ///< This card is always the same as the other one.
    Engine::Ref<ChestOpenExplosion> _chestExplosion;
    Engine::Ref<ChestOpenBloom> _chestBloom;
    Engine::Ref<SoundBehaviour> _objCardShowSound;

    Client::CoreLoop::CoreServices* _services = nullptr;
    ChestContents _toShow;
    size_t _shownItems = 0;
    bool _showCountLabel = false;
    ChestOpenExplosion::ExplosionType _explosionType{};
    Engine::Routine _showing;
};

/// The cards of everything out of a chest, side by side. A tap on a card tells more about it.
class ChestOpenCards final : public Engine::Behaviour {
public:
    void Setup(const ChestContents& contents, bool showCountLabel, Client::CoreLoop::CoreServices& services);
    void ShowAllActiveItemCards();
    /// Gives the number of cards, without boosters.
    int32_t TotalCardCount() const { return _totalCardCount; }

    FIELDS(FIELD(_chestOpenCards, 8))

private:
    void ShowItem(const Engine::Text& id, uint32_t count, bool isNew, bool showCountLabel);
    void ShowCurrency(uint32_t amount, Shared::Messages::CurrencyType currency);
    /// Gives the next free card. When there are more things than cards, the answer is null, and the log has a line
    /// about it.
    ChestOpenItemCard* NextCard();

    /// Tells more about a thing, by its template.
    void ShowInfo(const Engine::Text& id);

    Engine::List<Engine::Ref<ChestOpenItemCard>> _chestOpenCards;

    Client::CoreLoop::CoreServices* _services = nullptr;
    size_t _nextCard = 0;
    int32_t _totalCardCount = 0;
};

} // namespace UISystem
