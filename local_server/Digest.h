#pragma once

#include <string>

namespace LocalServer {

/// SHA-256 in hexadecimal digits.
std::string Digest(const std::string& bytes);

} // namespace LocalServer
