#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Client {

/// A bucket of object storage, and a key that may write to it. Both come from the developer's own file, never with the
/// game.
struct AWSCredentials {
    /// In the persistent folder: {"Address": ..., "Region": ..., "AccessKey": ..., "SecretKey": ...}
    static constexpr const char* FILE_NAME = "storage.json";

    std::string Address; ///< the bucket's own: "https://BUCKET.s3-us-east-2.DOMAIN"
    std::string AwsRegion;
    std::string AwsAccessKey;
    std::string AwsSecretKey;

    /// Nothing, and a line in the log, when the file is not there or lacks one of them.
    static std::optional<AWSCredentials> Load();
};

class AWSFileManager final {
public:
    /// Waits for the answer; what goes wrong is logged. An object of the same path is replaced.
    static void UploadToS3(std::string_view remoteFilePath, std::string_view data, const AWSCredentials& credentials);
};

/// Collects the matches that test devices have recorded.
class S3REplaysUploader final {
public:
    /// One after another, while the game stands still.
    static void UploadReplaysToAws();
};

} // namespace Client
