#pragma once

#include <cstdint>

#include "engine/scene/Fields.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Shows in short what a chest or a card pack holds: how many cards, how many of each better rarity, and how likely a
/// new item is.
class ChestStats final : public Engine::Behaviour {
public:
    /// Sets the numbers. The chance is from 0 to 1.
    void Setup(uint32_t totalCount, float newPercent, uint32_t rareCount, uint32_t epicCount, uint32_t legendaryCount,
               bool needShowNew);

    FIELDS(FIELD(_totalLblCount), FIELD(_newCardCount), FIELD(_rareCardCount), FIELD(_epicCardCount),
           FIELD(_legendaryCardCount), FIELD(_newGO), FIELD(_rareGO), FIELD(_epicGO), FIELD(_legendaryGO))

private:
    Engine::Ref<Engine::Label> _totalLblCount;
    Engine::Ref<Engine::Label> _newCardCount;
    Engine::Ref<Engine::Label> _rareCardCount;
    Engine::Ref<Engine::Label> _epicCardCount;
    Engine::Ref<Engine::Label> _legendaryCardCount;
    Engine::Ref<Engine::SceneObject> _newGO;
    Engine::Ref<Engine::SceneObject> _rareGO;
    Engine::Ref<Engine::SceneObject> _epicGO;
    Engine::Ref<Engine::SceneObject> _legendaryGO;
};

} // namespace UISystem
