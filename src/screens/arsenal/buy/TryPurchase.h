#pragma once

#include <cstdint>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "model/shop/CurrencyType.h"

namespace UISystem {

/// Told with a currency and how much of it is missing.
using NotEnoughCurrencyEvent = Engine::Event<Shared::Messages::CurrencyType, uint64_t>;

/// Asks the server for one of what is sold for silver or gold. False when the player cannot pay: then nothing is sent,
/// and the event tells what is missing. Until the answer, the caller's buttons must not buy again.
bool TryPurchase(Client::CoreLoop::CoreServices& services, const Engine::Text& templateId,
                 Shared::Messages::CurrencyType currency, uint64_t price, const NotEnoughCurrencyEvent& onNotEnough);

} // namespace UISystem
