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

/// The look of a booster or of a pack of them. Texts are keys, and are empty without an entry in the designers' tables.
struct ConsumableLook {
    Engine::Text Name = "";
    Engine::Text Description = "";
    std::shared_ptr<Engine::Sprite> Icon;
    int32_t Count = 1;
};

/// Gives the kind of a booster or of a pack, and nothing for any other template.
std::optional<Shared::Messages::Configs::ConsumableType>
ConsumableTypeOf(const ItemCardData::BaseEntityTemplate& itemTemplate);
/// Gives the look of a booster or a pack. A pack knows how many boosters are in it, and for a single one it is the
/// given count.
ConsumableLook LookOfConsumable(const ItemCardData::BaseEntityTemplate& itemTemplate, int32_t count = 1);

} // namespace UISystem
