#include "local_server/Digest.h"

#include <openssl/sha.h>

namespace LocalServer {

std::string Digest(const std::string& bytes)
{
    static constexpr char DIGITS[] = "0123456789abcdef";
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    std::string text;
    for (const unsigned char byte : digest)
        text += {DIGITS[byte >> 4], DIGITS[byte & 15]};
    return text;
}

} // namespace LocalServer
