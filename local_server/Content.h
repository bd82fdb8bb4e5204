#pragma once

#include "local_server/Packing.h"

namespace LocalServer {

/// Gives a file of the folder "content", which is read once. The game's own content says what lane, pins and ball are
/// like, and how they answer to the hand. Throws when there is no such file.
const Json& Content(const std::string& path);

} // namespace LocalServer
