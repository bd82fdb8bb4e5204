#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/base/Text.h"
#include "screens/arsenal/ItemCardData.h"

namespace Engine {
class Sprite;
}

namespace UISystem {

/// How a booster or a pack of them is shown. Texts are keys; without an entry in the designers' tables they are empty.
struct ConsumableLook {
    Engine::Text Name = "";
    Engine::Text Description = "";
    std::shared_ptr<Engine::Sprite> Icon;
    int32_t Count = 1;
};

/// Nothing for what is neither.
std::optional<Shared::Messages::Configs::ConsumableType>
ConsumableTypeOf(const ItemCardData::BaseEntityTemplate& itemTemplate);
/// A pack says itself how many boosters are in it; for a single one it is the count given here.
ConsumableLook LookOfConsumable(const ItemCardData::BaseEntityTemplate& itemTemplate, int32_t count = 1);

} // namespace UISystem
