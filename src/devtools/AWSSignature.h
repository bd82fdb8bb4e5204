#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/DateTime.h"

namespace Client {

/// The parts of a request that AWS Signature Version 4 signs.
struct AWSRequest {
    std::string Method;
    std::string Path; ///< The escaped path, as it is sent.
    std::string Query; ///< The escaped query, with its values in order.
    /// The names are in lower case, and include "host" and "x-amz-date".
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string BodyHash;
};

/// The account that signs, and the service and region that it signs for.
struct AWSSigner {
    std::string AccessKey;
    std::string SecretKey;
    std::string Region;
    std::string Service;

    /// Gives the value of the header "Authorization".
    std::string Sign(AWSRequest request, Engine::DateTime utc) const;
};

/// Gives a time in the form of the header "x-amz-date".
std::string AWSTime(Engine::DateTime utc);
/// Gives the SHA-256 as 64 lower-case hexadecimal digits.
std::string AWSHash(std::string_view data);

} // namespace Client
