#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/base/Text.h"
#include "model/entities/EntityType.h"

namespace Engine {
class Sprite;
}

namespace Client {

/// What screens show of a reward.
struct RewardDescription {
    std::shared_ptr<Engine::Sprite> Icon; ///< null when nothing is known of it
    std::string Title;
    std::string Subtitle; ///< how many, where the title does not say it
    Shared::Messages::Entities::EntityType Type{};
};

/// Of an entity template. Groups stand for their box or pack in the player's last room.
RewardDescription DescribeReward(CoreLoop::CoreServices& services, const Engine::Text& entityId, uint32_t count);

/// Null for boosters. A card pack's is the smaller one.
std::shared_ptr<Engine::Sprite> GetPackIcon(CoreLoop::CoreServices& services, const Engine::Text& entityId);
/// Of a box, or of a group's box in the player's last room; empty for anything else.
std::string GetChestIconPath(CoreLoop::CoreServices& services, const Engine::Text& chestId);

} // namespace Client
