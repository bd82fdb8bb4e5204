#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// The player's shop. It sells nothing.
class ShopModule final : public Engine::Object {
public:
    explicit ShopModule(Network::NetworkLayer& /*networkLayer*/) {}

    void CheckShop() {}
};

} // namespace Client
