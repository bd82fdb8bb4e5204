#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "model/shop/Shop.h"

namespace Client {

/// The shop's offers for the player, as the server told them last.
class ShopModule final : public Engine::Object {
public:
    Engine::Event<> OnShopUpdated;

    explicit ShopModule(Network::NetworkLayer& networkLayer);

    /// Gives the offers. The answer is null before the server's first answer, and after one without a shop.
    const std::shared_ptr<Shared::Messages::PlayerShop>& Shop() const { return _shop; }
    bool IsReady() const { return _shop != nullptr; }
    /// Answers whether anything can be bought for real money. No store is connected: such offers say so, and none opens
    /// by itself. Whoever connects one changes the answer here.
    static bool SellsForMoney() { return false; }
    /// Asks the server for the offers.
    void CheckShop();

private:
    void HandlePlayerShopResponse(const std::shared_ptr<Shared::Messages::GetPlayerShopResponse>& response);

    Network::NetworkLayer& _networkLayer;
    std::shared_ptr<Shared::Messages::PlayerShop> _shop;
};

} // namespace Client
