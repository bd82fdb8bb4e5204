#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Client {

/// A bucket of object storage, and a key that may write to it. Both come from the developer's own file, never with the
/// game.
struct AWSCredentials {
    /// The file lies in the persistent folder, and reads {"Address": ..., "Region": ..., "AccessKey": ..., "SecretKey":
    /// ...}
    static constexpr const char* FILE_NAME = "storage.json";

    std::string Address; ///< The bucket's own address: "https://BUCKET.s3-us-east-2.DOMAIN"
    std::string AwsRegion;
    std::string AwsAccessKey;
    std::string AwsSecretKey;

    /// Reads the file. When it is not there or lacks a value, the answer is empty and the log says so.
    static std::optional<AWSCredentials> Load();
};

class AWSFileManager final {
public:
    /// Uploads an object and waits for the answer. Errors are logged. An object of the same path is replaced.
    static void UploadToS3(std::string_view remoteFilePath, std::string_view data, const AWSCredentials& credentials);
};

/// Collects the matches that test devices have recorded.
class S3REplaysUploader final {
public:
    /// Uploads one match after another, while the game stands still.
    static void UploadReplaysToAws();
};

} // namespace Client
