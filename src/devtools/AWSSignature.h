#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/DateTime.h"

namespace Client {

/// What is signed of a request by AWS Signature Version 4.
struct AWSRequest {
    std::string Method;
    std::string Path; ///< as it is sent: escaped
    std::string Query; ///< the same, its values in order
    std::vector<std::pair<std::string, std::string>> Headers; ///< names in lower case, "host" and "x-amz-date" included
    std::string BodyHash;
};

/// Who signs, and for which service where.
struct AWSSigner {
    std::string AccessKey;
    std::string SecretKey;
    std::string Region;
    std::string Service;

    /// The value of the header "Authorization".
    std::string Sign(AWSRequest request, Engine::DateTime utc) const;
};

/// As "x-amz-date" has it.
std::string AWSTime(Engine::DateTime utc);
/// SHA-256 as 64 lower-case hexadecimal digits.
std::string AWSHash(std::string_view data);

} // namespace Client
