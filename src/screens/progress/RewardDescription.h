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

/// The texts and the picture that screens show of a reward.
struct RewardDescription {
    std::shared_ptr<Engine::Sprite> Icon; ///< The reward's picture, which is null when nothing is known of the reward.
    std::string Title;
    std::string Subtitle; ///< The number of things, where the title does not tell it.
    Shared::Messages::Entities::EntityType Type{};
};

/// Describes the reward that an entity template makes. Groups are described as their box or pack in the player's last
/// room.
RewardDescription DescribeReward(CoreLoop::CoreServices& services, const Engine::Text& entityId, uint32_t count);

/// Gives the picture of a pack. It is null for boosters, and the smaller one for a card pack.
std::shared_ptr<Engine::Sprite> GetPackIcon(CoreLoop::CoreServices& services, const Engine::Text& entityId);
/// Gives the path of a box's picture, or of a group's box in the player's last room. The answer is empty for anything
/// else.
std::string GetChestIconPath(CoreLoop::CoreServices& services, const Engine::Text& chestId);

} // namespace Client
