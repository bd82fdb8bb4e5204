#pragma once

#include <string>
#include <string_view>

/// MD5 digests as 32 lower-case hexadecimal digits.
class MD5Helper final {
public:
    static std::string GetMd5Hash(std::string_view data);
    /// Gives the digest of a text rather than of bytes: letters that are not ASCII count as "?".
    static std::string GetMd5HashOfText(std::string_view input) { return GetMd5Hash(StringToAscii(input)); }
    /// Gives one byte for each UTF-16 unit.
    static std::string StringToAscii(std::string_view s);
};
