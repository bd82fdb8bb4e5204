#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

class VisualPlayerConfig;

/// Names and avatars of players.
class PlayerVisualManager final : public Engine::Object {
public:
    std::shared_ptr<VisualPlayerConfig> _visualPlayerConfig;

    PlayerVisualManager(Network::NetworkLayer& /*networkLayer*/, IPlayerData& /*playerData*/) { }
};

} // namespace Client
