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

/// Groups are what they give in the player's last room. `None` for what is no reward.
enum class RewardKind : int32_t { None, Silver, Gold, Chest, CardPack, Booster, BoosterPack, Ball, Gear };

/// What screens show of a reward, whatever it is.
struct RewardLook {
    RewardKind Kind{};
    Shared::Messages::Entities::EntityType Type{}; ///< of its template
    Engine::Text Name = ""; ///< a key
    std::shared_ptr<Engine::Sprite> Icon; ///< null when there is none
    uint64_t Amount = 0; ///< of currency, of cards in a pack, of boosters in a pack

    static RewardLook Of(Client::CoreLoop::CoreServices& services, const Engine::Text& templateId);
    static RewardLook Of(const Client::EntityTemplatesHolder& templates, int32_t lastRoom,
                         const Engine::Text& templateId);
};

} // namespace UISystem
