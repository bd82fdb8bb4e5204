#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// The lava event. It never begins.
class EventModule final : public Engine::Object {
public:
    EventModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/) {}
};

} // namespace Client
