#pragma once

#include <string>

namespace LocalServer {

/// Gives the SHA-256 of these bytes in hexadecimal digits.
std::string Digest(const std::string& bytes);

} // namespace LocalServer
