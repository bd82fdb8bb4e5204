#include "foundation/utilities/Base64.h"

#include <algorithm>

#include <openssl/evp.h>

std::string ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

std::string FromBase64(std::string_view text)
{
    std::string bytes(text.size() / 4 * 3, '\0');
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (length < 0)
        return {};
    // The letters that only fill the last four stand for bytes of their own.
    bytes.resize(static_cast<size_t>(length) - static_cast<size_t>(std::ranges::count(text, '=')));
    return bytes;
}
