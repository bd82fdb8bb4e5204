#pragma once

#include <cstdint>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "model/shop/CurrencyType.h"

namespace Shared::Messages {
struct PurchaseItemResponse;
}

namespace UISystem {

/// Tells a currency and how much of it is missing.
using NotEnoughCurrencyEvent = Engine::Event<Shared::Messages::CurrencyType, uint64_t>;

/// A purchase that waits for its answer, which is null when the server broke down at it. Until then, the buttons must
/// not buy again.
using PendingPurchase = Client::PendingRequest<Shared::Messages::PurchaseItemResponse>;

/// Asks the server for one of what is sold for silver or gold, which is then shown by itself. When the player cannot
/// pay, nothing is sent, the event tells what is missing, and the answer is false.
bool TryPurchase(Client::CoreLoop::CoreServices& services, const Engine::Text& templateId,
                 Shared::Messages::CurrencyType currency, uint64_t price, const NotEnoughCurrencyEvent& onNotEnough,
                 PendingPurchase& purchase);

} // namespace UISystem
