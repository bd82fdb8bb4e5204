#include "foundation/utilities/MD5Helper.h"

#include <openssl/evp.h>

#include "engine/base/Format.h"
#include "engine/base/Utf.h"

std::string MD5Helper::GetMd5Hash(std::string_view data)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(data.data(), data.size(), digest, &length, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < length; ++i)
        text += Engine::FormatValue(digest[i], "x2");
    return text;
}

std::string MD5Helper::StringToAscii(std::string_view s)
{
    std::string bytes;
    for (const char16_t unit : Engine::ToUtf16(s))
        bytes += unit < 128 ? static_cast<char>(unit) : '?';
    return bytes;
}
