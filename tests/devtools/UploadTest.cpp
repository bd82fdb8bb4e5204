#include "devtools/AWSFileManager.h"

#include <gtest/gtest.h>

#include "core/local_match/ReplayHelper.h"
#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "tests/engine/device/LoopbackServer.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using namespace Client;

namespace {

/// Gives each test a phone with two recorded matches.
class UploadTest : public testing::Test {
protected:
    UploadTest()
    {
        for (const char* name : {"first", "second"}) {
            ReplayHelper::RecordedReplay record;
            record.Id = name;
            ReplayHelper::SaveRecordedReplay(record);
        }
    }
    ~UploadTest() override { Engine::Folders() = _folders; }

    void WriteKeys(const std::string& address) const
    {
        Engine::WriteFile(_folder.Path + "/storage.json",
                          R"({"Address": ")" + address
                              + R"(", "Region": "us-east-2", "AccessKey": "ID", "SecretKey": "hidden"})");
    }

    const TestLog Log;

private:
    const TemporaryFolder _folder;
    const Engine::FolderPaths _folders = std::exchange(Engine::Folders(), {_folder.Path, "", ""});
    const Engine::World _world;
};

} // namespace

TEST_F(UploadTest, PutsEachMatchIntoTheFolderOfItsDay)
{
    LoopbackServer server([](const std::string& request) {
        return request.find("first") != std::string::npos ? "HTTP/1.1 403 Forbidden\r\n\r\n" : LoopbackServer::Ok("");
    });
    WriteKeys(server.Address(""));
    S3REplaysUploader::UploadReplaysToAws();

    const std::vector<std::string> requests = server.Requests();
    ASSERT_EQ(requests.size(), 2u) << "one that is refused keeps no other from being sent";
    const std::string today = Engine::Clock::UtcNow().ToString("yyyy/M/d/");
    for (const std::string& request : requests) {
        EXPECT_TRUE(request.starts_with("PUT /RecordedReplays/" + today + "MatchReplay_")) << request;
        EXPECT_NE(request.find("SignedHeaders=content-length;content-type;host;x-amz-content-sha256;x-amz-date,"),
                  std::string::npos);
        EXPECT_EQ(request.find("hidden"), std::string::npos);
    }
    EXPECT_NE(Log.Text().find("was not uploaded"), std::string::npos);
}

TEST_F(UploadTest, SendsNothingWithoutADevelopersKeys)
{
    S3REplaysUploader::UploadReplaysToAws();
    EXPECT_NE(Log.Text().find("Nothing is uploaded"), std::string::npos);
}
