/*
 * Uploads the recorded replays to object storage, one blocking PUT at a time. The credentials are
 * read first, and without them nothing is sent. Each file name is then turned into an object path,
 * and the request is signed and sent. A file that fails is logged, and the loop goes on to the
 * next.
 */
#include "devtools/AWSFileManager.h"

#include <nlohmann/json.hpp>

#include "core/local_match/ReplayHelper.h"
#include "devtools/AWSSignature.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Split.h"
#include "engine/device/Files.h"
#include "engine/device/WebAddress.h"
#include "engine/device/WebRequest.h"

using Engine::Log;

namespace Client {

namespace {

constexpr float TIME_OUT = 60.0f;

std::string EscapePath(std::string_view path)
{
    std::string escaped;
    // Splitting first keeps the slashes as separators while the parts are escaped. Each part gets
    // a slash in front, so "a/b" becomes "/a/b" and can follow the bucket's address directly.
    for (const std::string_view part : Engine::Split(path, '/'))
        escaped += '/' + Engine::EscapeForAddress(part);
    return escaped;
}

/// Gives the path of a file's object. Files begin with "year--month--day--", and the objects lie in a folder for each
/// of these.
std::string ObjectPath(const std::string& file)
{
    std::string path = "RecordedReplays/" + Engine::FileName(file);
    // Each pair of dashes becomes a slash, also after the date: "a--b--c--d" ends as
    // "RecordedReplays/a/b/c/d".
    for (size_t at = 0; (at = path.find("--", at)) != std::string::npos; ++at)
        path.replace(at, 2, "/");
    return path;
}

} // namespace

std::optional<AWSCredentials> AWSCredentials::Load()
{
    const std::string path = Engine::Folders().Persistent + "/" + FILE_NAME;
    // A missing or broken file raises nothing here. It parses to a value that is no object, and
    // the loop below then reports the first name, "Address", as absent.
    const auto file = nlohmann::json::parse(Engine::ReadFile(path).value_or(""), nullptr, /*allow_exceptions=*/false);
    AWSCredentials credentials;
    for (const auto& [name, member] : {std::pair("Address", &AWSCredentials::Address),
                                       {"Region", &AWSCredentials::AwsRegion},
                                       {"AccessKey", &AWSCredentials::AwsAccessKey},
                                       {"SecretKey", &AWSCredentials::AwsSecretKey}}) {
        // The order of the checks matters: indexing a constant JSON value by a name it lacks is
        // not allowed. An empty string passes.
        if (!file.is_object() || !file.contains(name) || !file[name].is_string()) {
            Log::Error("Nothing is uploaded: {0} does not say {1}", path, name);
            return std::nullopt;
        }
        credentials.*member = file[name];
    }
    return credentials;
}

void AWSFileManager::UploadToS3(std::string_view remoteFilePath, std::string_view data,
                                const AWSCredentials& credentials)
{
    const std::string address = credentials.Address + EscapePath(remoteFilePath);
    const auto parts = Engine::WebAddress::Parse(address);
    if (!parts) {
        Log::Error("{0} is no address", address);
        return;
    }
    // The time is taken once, for the date header and the signature alike. Two readings could fall
    // in different seconds, and the signature would not match.
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const std::string hash = AWSHash(data);
    // The signature covers these values, so the headers set below must carry the same ones. A
    // header changed in one place only makes the server refuse the upload.
    const AWSRequest signedParts{.Method = "PUT",
                                 .Path = parts->Target,
                                 .Query = "",
                                 .Headers = {{"content-length", std::to_string(data.size())},
                                             {"content-type", "text/plain"},
                                             {"host", parts->HostAndPort()},
                                             {"x-amz-content-sha256", hash},
                                             {"x-amz-date", AWSTime(now)}},
                                 .BodyHash = hash};
    const AWSSigner signer{credentials.AwsAccessKey, credentials.AwsSecretKey, credentials.AwsRegion, "s3"};

    Engine::WebRequest request(address, "PUT");
    request.SetHeader("X-Amz-Content-SHA256", hash);
    request.SetHeader("Content-Type", "text/plain");
    request.SetHeader("X-Amz-Date", AWSTime(now));
    request.SetHeader("Authorization", signer.Sign(signedParts, now));
    request.SetBody(data);
    request.SetTimeOut(TIME_OUT);
    request.Send();
    // The request is a local object, so it has to be finished before this function returns.
    request.Wait();
    if (request.Result() != Engine::WebResult::Success)
        Log::Error("{0} was not uploaded: {1}", remoteFilePath, request.Error());
}

void S3REplaysUploader::UploadReplaysToAws()
{
    const std::optional<AWSCredentials> credentials = AWSCredentials::Load();
    if (!credentials)
        return;
    for (const std::string& file : ReplayHelper::GetAllReplayFiles()) {
        if (const std::optional<std::string> data = Engine::ReadFile(file))
            AWSFileManager::UploadToS3(ObjectPath(file), *data, *credentials);
        else
            Log::Error("{0} cannot be read", file);
    }
}

} // namespace Client
