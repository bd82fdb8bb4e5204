#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class GradientEffect;
class Label;
class Material;
} // namespace Engine

namespace UISystem {

class ItemCardData;
class ShopItemCellWithBuy;

/// Shows the stats of both players side by side. The better value of each is green.
class PrepareMatchStats final : public Engine::Behaviour {
public:
    struct Values {
        float WinRate = 0.0f; ///< 0 to 1
        uint64_t EquipRate = 0;
        float Charisma = 0.0f; ///< percent
    };

    void Setup(const Values& player, const Values& opponent);

    FIELDS(FIELD(_playerWinrateLbl), FIELD(_oppWinrateLbl), FIELD(_playerERLbl), FIELD(_oppERLbl),
           FIELD(_playerCharismaLbl), FIELD(_oppCharismaLbl), FIELD(_colorGreen))

private:
    Engine::Ref<Engine::Label> _playerWinrateLbl;
    Engine::Ref<Engine::Label> _oppWinrateLbl;
    Engine::Ref<Engine::Label> _playerERLbl;
    Engine::Ref<Engine::Label> _oppERLbl;
    Engine::Ref<Engine::Label> _playerCharismaLbl;
    Engine::Ref<Engine::Label> _oppCharismaLbl;
    Engine::Color _colorGreen = Engine::Color::FromBytes(0x5C, 0xF0, 0x8F);
};

/// An offset that runs down by itself while its object is seen, and starts again at its end.
class RunningOffset : public Engine::Behaviour {
public:
    /// Stops the offset.
    void Clear();

    void OnEnabled() override;
    void OnUpdate() override;

protected:
    RunningOffset(float end, float length)
        : _end(end)
        , _length(length)
    {
    }

    virtual float Speed() const = 0; ///< Gives the change of the offset in a second.
    virtual void Show(float offset) = 0;

private:
    const float _end;
    const float _length; ///< The length of a round.
    bool _updateRendererTexture = false;
    float _speedProgress = 0.0f;
    float _textureOffset = 0.0f;
};

/// Lets faces roll by until an opponent is found.
class OpponentSearch final : public RunningOffset {
public:
    OpponentSearch()
        : RunningOffset(-1.0f, 1.0f)
    {
    }

    FIELDS(FIELD(_rendererMaterial))

private:
    float Speed() const override { return 5.0f; }
    void Show(float offset) override;

    std::shared_ptr<Engine::Material> _rendererMaterial;
};

/// Turns the colours of a graphic round and round.
class GradientScroll final : public RunningOffset {
public:
    GradientScroll()
        : RunningOffset(-180.0f, 360.0f)
    {
    }

    FIELDS(FIELD(_uIGradient), FIELD(MAX_OFFSET_SPEED))

private:
    float Speed() const override { return MAX_OFFSET_SPEED; }
    void Show(float offset) override;

    Engine::Ref<Engine::GradientEffect> _uIGradient;
    float MAX_OFFSET_SPEED = 180.0f; ///< The speed in degrees a second.
};

/// Offers boosters for the match that is about to begin. One at most can be bought.
class PrepareMatchConsumables final : public Engine::Behaviour {
public:
    using Cards = std::vector<std::shared_ptr<ItemCardData>>;

    Engine::Event<const ItemCardData&> OnBuyBtnClicked;

    /// Shows as many cards as there are cells, the first ones first.
    void Setup(Cards cards);
    /// Switches the cells off, when nothing more can be bought.
    void DisableCells();

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_itemCells, 3))

private:
    void HandlePresetItemClicked(const Engine::Text& itemId, ShopItemCellWithBuy& pressed);

    Engine::List<Engine::Ref<ShopItemCellWithBuy>> _itemCells; ///< Each cell has a parent of its own.
    Cards _itemCardDatas;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
