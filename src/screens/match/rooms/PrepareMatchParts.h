#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Label;
}

namespace UISystem {

class ItemCardData;
class ShopItemCellWithBuy;

/// Both players side by side; the better value of each is green.
class PrepareMatchStats final : public Engine::Behaviour {
public:
    struct Values {
        float WinRate = 0.0f; ///< 0 to 1
        uint64_t EquipRate = 0;
        float Charisma = 0.0f; ///< percent
    };

    void Setup(const Values& player, const Values& opponent);

    FIELDS(FIELD(_playerWinrateLbl), FIELD(_oppWinrateLbl), FIELD(_playerERLbl), FIELD(_oppERLbl),
           FIELD(_playerCharismaLbl), FIELD(_oppCharismaLbl))

private:
    Engine::Ref<Engine::Label> _playerWinrateLbl;
    Engine::Ref<Engine::Label> _oppWinrateLbl;
    Engine::Ref<Engine::Label> _playerERLbl;
    Engine::Ref<Engine::Label> _oppERLbl;
    Engine::Ref<Engine::Label> _playerCharismaLbl;
    Engine::Ref<Engine::Label> _oppCharismaLbl;
};

/// Boosters for the match that is about to begin. One at most can be bought.
class PrepareMatchConsumables final : public Engine::Behaviour {
public:
    using Cards = std::vector<std::shared_ptr<ItemCardData>>;

    Engine::Event<const ItemCardData&> OnBuyBtnClicked;

    /// As many as there are cells, the first ones first.
    void Setup(Cards cards);
    /// Nothing more can be bought.
    void DisableCells();

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_itemCells, 3))

private:
    void HandlePresetItemClicked(const Engine::Text& itemId, ShopItemCellWithBuy& pressed);

    Engine::List<Engine::Ref<ShopItemCellWithBuy>> _itemCells; ///< each in a parent of its own
    Cards _itemCardDatas;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
