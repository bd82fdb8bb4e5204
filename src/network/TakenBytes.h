#pragma once

#include <cstdint>

namespace Network {

/// How much of what was written to a socket has reached the other machine; 0 where the system doesn't tell.
uint64_t TakenBytes(int socket);

} // namespace Network
