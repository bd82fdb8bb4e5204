/*
 * Builds the Authorization value for AWS Signature Version 4. Sign joins the request's parts into
 * one canonical text, hashes it with AWSHash, and signs that hash, the time and the scope with a
 * key derived from the secret. The caller fills in BodyHash and the time header beforehand, from
 * the same time that it passes as utc.
 */
#include "devtools/AWSSignature.h"

#include <algorithm>
#include <array>

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "engine/base/Format.h"

using Engine::Format;

namespace Client {

namespace {

constexpr const char* ALGORITHM = "AWS4-HMAC-SHA256";

std::string Hexadecimal(std::string_view bytes)
{
    std::string text;
    for (const char byte : bytes)
        text += Engine::FormatValue(static_cast<unsigned char>(byte), "x2");
    return text;
}

// Gives the 32 raw bytes and not hexadecimal text, because Sign feeds the result back in as the
// next key.
std::string Digest(std::string_view key, std::string_view data)
{
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned length = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(data.data()),
         data.size(), digest.data(), &length);
    return {digest.begin(), digest.begin() + length};
}

} // namespace

std::string AWSTime(Engine::DateTime utc) { return utc.ToString("yyyyMMdd") + 'T' + utc.ToString("HHmmss") + 'Z'; }

std::string AWSHash(std::string_view data)
{
    std::string digest(32, '\0');
    EVP_Digest(data.data(), data.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_sha256(),
               nullptr);
    return Hexadecimal(digest);
}

std::string AWSSigner::Sign(AWSRequest request, Engine::DateTime utc) const
{
    // The signature depends on the order of the names. Only the copy is sorted, so the caller's
    // list keeps its order.
    std::ranges::sort(request.Headers);
    std::string headers;
    std::string names;
    for (const auto& [name, value] : request.Headers) {
        headers += name + ':' + value + '\n';
        names += (names.empty() ? "" : ";") + name;
    }
    // Each header line already ends in a line break, so the extra one makes the blank line that
    // the format requires.
    const std::string canonical = request.Method + '\n' + request.Path + '\n' + request.Query + '\n' + headers + '\n'
        + names + '\n' + request.BodyHash;

    const std::string date = utc.ToString("yyyyMMdd");
    const std::string scope = Format("{0}/{1}/{2}/aws4_request", date, Region, Service);
    std::string key = "AWS4" + SecretKey;
    // Each result is the key of the next step, so the last key holds for one day, region and
    // service.
    for (const std::string_view part : {std::string_view(date), std::string_view(Region), std::string_view(Service),
                                        std::string_view("aws4_request")})
        key = Digest(key, part);
    const std::string text = Format("{0}\n{1}\n{2}\n{3}", ALGORITHM, AWSTime(utc), scope, AWSHash(canonical));
    return Format("{0} Credential={1}/{2},SignedHeaders={3},Signature={4}", ALGORITHM, AccessKey, scope, names,
                  Hexadecimal(Digest(key, text)));
}

} // namespace Client
