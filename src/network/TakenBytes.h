#pragma once

#include <cstdint>

namespace Network {

/// Tells how much of what was written to a socket has reached the other machine, or 0 where the system doesn't tell.
uint64_t TakenBytes(int socket);

} // namespace Network
