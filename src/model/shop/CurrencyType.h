#pragma once

#include <cstdint>

namespace Shared::Messages {

/// The currency that a thing costs or gives.
enum class CurrencyType : int32_t { Silver, Gold, Real /* money */, None };

} // namespace Shared::Messages
