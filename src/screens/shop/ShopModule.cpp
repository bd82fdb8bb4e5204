/*
 * Keeps the latest shop data: CheckShop asks for it, and the handler registered in the constructor
 * stores the answer.
 */
#include "screens/shop/ShopModule.h"

#include "network/NetworkLayer.h"

using namespace Shared::Messages;

namespace Client {

ShopModule::ShopModule(Network::NetworkLayer& networkLayer)
    : _networkLayer(networkLayer)
{
    _networkLayer.RegisterHandler<GetPlayerShopResponse>({*this, &ShopModule::HandlePlayerShopResponse});
}

void ShopModule::CheckShop() { _networkLayer.Ask<GetPlayerShopRequest>(); }

void ShopModule::HandlePlayerShopResponse(const std::shared_ptr<GetPlayerShopResponse>& response)
{
    // Stored before the event is raised, so listeners that call Shop() get the new offers.
    _shop = response->ShopData;
    OnShopUpdated.Raise();
}

} // namespace Client
