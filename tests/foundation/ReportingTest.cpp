#include <atomic>
#include <thread>

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/reporting/CloudReporter.h"
#include "foundation/reporting/LoggerLoader.h"
#include "foundation/utilities/MD5Helper.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/engine/device/LoopbackServer.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using Engine::Log;
using nlohmann::ordered_json;

namespace {

std::string FromBase64(const std::string& text)
{
    std::string bytes(text.size() / 4 * 3, '\0');
    EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                    static_cast<int>(text.size()));
    bytes.resize(bytes.size() - static_cast<size_t>(std::count(text.begin(), text.end(), '=')));
    return bytes;
}

class ReportingTest : public testing::Test {
protected:
    ReportingTest()
    {
        Engine::Clock::Reset();
        Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(1'700'000'000));
        playerId.Set("player 7");
    }
    ~ReportingTest() override { Engine::Clock::Reset(); }

    static void SetReportAddress(const std::string& address)
    {
        auto& data = const_cast<ConfigurationData&>(ProjectConfiguration::Instance().StaticData());
        data.CloudReporterAdress = address;
    }

    template <class Condition>
    bool RunUntil(Condition condition)
    {
        return WaitUntil(condition, [this] { world.Step(0.004f); });
    }

    TestLog log;
    Engine::World world;
    BindType<Engine::Text> playerId;
};

} // namespace

TEST_F(ReportingTest, SendsEachErrorOfAnyThreadByItself)
{
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(""); });
    SetReportAddress(server.Address("/records"));
    CloudReporter reporter(playerId);
    reporter.Start();
    std::thread([] {
        Log::Error("first \"error\"\n\xFF");
        Log::Warning("no error");
        Log::Write(Engine::LogType::Assert, "second error");
    }).join();
    playerId.Set("player 8");
    ASSERT_TRUE(RunUntil([&] { return server.Requests().size() == 2; }));

    std::string conditions;
    std::vector<std::string> ids;
    for (const std::string& request : server.Requests()) {
        EXPECT_TRUE(request.starts_with("POST /records HTTP/1.1\r\n")) << request;
        EXPECT_NE(request.find("application/json"), std::string::npos);
        const std::string body = request.substr(request.find("\r\n\r\n") + 4);
        const auto batch = ordered_json::parse(body);
        EXPECT_EQ(batch.dump(), body) << "without blanks";
        ids.push_back(batch["RequestId"]);
        EXPECT_EQ(ids.back().size(), 36u);

        const auto payload = ordered_json::parse(FromBase64(batch["Records"][0]["Data"].get<std::string>()));
        std::string keys;
        for (const auto& [key, value] : payload.items())
            keys += key + ' ';
        EXPECT_EQ(keys, "Condition StackTrace PlayerId DeviceId Timestamp ");
        EXPECT_EQ(payload["PlayerId"], "player 8");
        EXPECT_EQ(payload["DeviceId"], MD5Helper::GetMd5Hash(Engine::Device().UniqueId)) << "the id signs players in";
        EXPECT_EQ(payload["Timestamp"], batch["Timestamp"]);
        conditions += payload["Condition"].get<std::string>() + ';';
    }
    EXPECT_NE(ids[0], ids[1]);
    EXPECT_NE(conditions.find("first \"error\"\n"), std::string::npos);
    EXPECT_NE(conditions.find("second error"), std::string::npos);

    reporter.Stop();
    Log::Error("nobody hears this");
    int frames = 0;
    RunUntil([&] { return ++frames == 10; });
    EXPECT_EQ(server.Requests().size(), 2u);
}

TEST_F(ReportingTest, KeepsAFewReportsUnderWay)
{
    std::atomic<bool> isSilent = true;
    LoopbackServer server([&](const std::string&) {
        isSilent.wait(true);
        return LoopbackServer::Ok("");
    });
    SetReportAddress(server.Address("/records"));
    CloudReporter reporter(playerId);
    reporter.Start();
    for (int frame = 0; frame < 100; ++frame) {
        Log::Error("in every frame");
        world.Step(0.1f);
    }
    EXPECT_LE(server.Requests().size(), CloudReporter::MAX_UNDER_WAY);
    isSilent = false;
    isSilent.notify_all();
    EXPECT_TRUE(RunUntil([&] { return server.Requests().size() > CloudReporter::MAX_UNDER_WAY; }));
}

TEST_F(ReportingTest, SaysOnceThatReportsDoNotArrive)
{
    for (const char* address : {"http://localhost:1/records", "no address", ""}) {
        SCOPED_TRACE(address);
        SetReportAddress(address);
        CloudReporter reporter(playerId);
        reporter.Start();
        Log::Error("secret");
        Log::Error("secret");
        log.Lines.clear();
        EXPECT_TRUE(RunUntil([&] { return !log.Lines.empty(); }));
        for (int i = 0; i < 10; ++i)
            world.Step(0.1f);
        EXPECT_EQ(log.Lines.size(), 1u) << log.Text();
        EXPECT_EQ(log.Text().find("secret"), std::string::npos);
    }
}

TEST_F(ReportingTest, UploadsALogFileAsAForm)
{
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(""); });
    LoggerLoader::LogUploadAdress = server.Address("/devlogs/upload/");
    const TemporaryFolder folder;
    Engine::WriteFile(folder.Path + "/logs.txt", "the whole log");
    EXPECT_EQ(LoggerLoader().UploadLog(folder.Path + "/logs.txt"), "the whole log");
    ASSERT_TRUE(RunUntil([&] { return log.Lines.back().Text == "Form upload complete!"; }));

    const std::string request = server.Requests().front();
    EXPECT_TRUE(request.starts_with("POST /devlogs/upload/ HTTP/1.1\r\n"));
    const size_t field = request.find("name=\"Content-Type\"");
    const size_t file = request.find("filename=\"Log.txt\"");
    EXPECT_LT(field, file);
    EXPECT_LT(request.find("binary/octet-stream", field), file);
    EXPECT_NE(request.find("the whole log", file), std::string::npos);

    log.Lines.clear();
    EXPECT_TRUE(LoggerLoader().UploadLog("").IsAbsent());
    EXPECT_EQ(log.Text(), "Screenpath is empty!!\n");
    EXPECT_TRUE(LoggerLoader().UploadLog(folder.Path + "/none.txt").IsAbsent());
    EXPECT_EQ(log.Lines[1].Text, "Error while upload file to server.");
}
