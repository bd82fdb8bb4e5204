#include "screens/arsenal/buy/TryPurchase.h"

#include <memory>

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "integrations/ClientAnalytic.h"
#include "model/shop/InventoryMessages.h"
#include "screens/arsenal/RewardQueue.h"

using Shared::Messages::CurrencyType;

namespace UISystem {

bool TryPurchase(Client::CoreLoop::CoreServices& services, const Engine::Text& templateId, CurrencyType currency,
                 uint64_t price, const NotEnoughCurrencyEvent& onNotEnough, PendingPurchase& purchase)
{
    services.ClientAnalytic().TrackEvent("shop_buy", {{"item_id", templateId.Str()}});
    if (currency != CurrencyType::Silver && currency != CurrencyType::Gold) {
        onNotEnough.Raise(currency, 0);
        return false;
    }
    const auto& player = services.PlayerData();
    const uint64_t owned = (currency == CurrencyType::Silver ? player.CurrenrySilver() : player.CurrenryGold()).Get();
    if (price > owned) {
        onNotEnough.Raise(currency, price - owned);
        return false;
    }
    const auto request = std::make_shared<Shared::Messages::PurchaseItemRequest>();
    request->ShopItemId = templateId;
    purchase.Send(request);
    services.RewardQueue().ExpectPurchase(*request);
    return true;
}

} // namespace UISystem
