#pragma once

#include <cstdint>

namespace Shared::Messages {

/// What a thing is paid with, or which currency it gives.
enum class CurrencyType : int32_t { Silver, Gold, Real /* money */, None };

} // namespace Shared::Messages
