#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Text.h"
#include "model/entities/EntityType.h"

namespace Client {
class EntityTemplatesHolder;
}
namespace Engine {
class Sprite;
}

namespace UISystem {

/// The kind of a reward. A group has the kind of what it gives in the player's last room. `None` stands for things that
/// are no rewards.
enum class RewardKind : int32_t { None, Silver, Gold, Chest, CardPack, Booster, BoosterPack, Ball, Gear };

/// The facts that screens show of any reward.
struct RewardLook {
    RewardKind Kind{};
    Shared::Messages::Entities::EntityType Type{}; ///< The type of the reward's template.
    Engine::Text Name = ""; ///< A key of the texts.
    std::shared_ptr<Engine::Sprite> Icon; ///< The reward's picture, which is null when there is none.
    uint64_t Amount = 0; ///< The amount of a currency, or the number of cards or boosters in a pack.

    static RewardLook Of(Client::CoreLoop::CoreServices& services, const Engine::Text& templateId);
    static RewardLook Of(const Client::EntityTemplatesHolder& templates, int32_t lastRoom,
                         const Engine::Text& templateId);
};

} // namespace UISystem
