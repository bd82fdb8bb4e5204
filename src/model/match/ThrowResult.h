#pragma once

#include <cstdint>

namespace Shared::Messages {

/// The result of a throw. The first throw on a rack is a `Strike`, `Split`, `Miss` or `AnyPin`; the one after it a
/// `Spare`, `SpareAfterSplit`, `Open` or `OpenMiss`.
enum class ThrowResult : int32_t { None, Strike, Spare, SpareAfterSplit, Split, Open, OpenMiss, Miss, AnyPin };

} // namespace Shared::Messages
