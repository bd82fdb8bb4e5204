#include "core/data/ConfigSystem.h"

#include <thread>

#include <gtest/gtest.h>

#include "core/data/ConfigLocator.h"
#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "local_server/SocketServer.h"
#include "model/match/Rooms.h"
#include "model/match/PinLayouts.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"

using namespace Client;
using namespace Shared::Messages::Configs;
using LocalServer::Json;
using LocalServer::Message;
using Shared::EMPTY;

namespace {

constexpr int ROOMS = 3; ///< union code of `RoomsConfig`, from the registry

/// A phone with a folder of its own, and a server that offers some configs.
class ConfigSystemTest : public testing::Test {
protected:
    ConfigSystemTest()
    {
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) {});
        Engine::Folders().Persistent = testing::TempDir() + "configs";
        Engine::DeleteFolder(Engine::Folders().Persistent);
        World.Create<Network::CordelSchedule>("Bridge");
    }
    ~ConfigSystemTest() override
    {
        ConfigLocator::ProvideConfig(nullptr);
        Engine::Log::SetSink(nullptr);
    }

    std::vector<Message> Answer(const Message& request)
    {
        Json body{{"RequestId", request.Body["RequestId"]}};
        if (request.Code == 1)
            return {{2, body}};
        body["Configs"] = Json::array();
        if (request.Code == 31) {
            for (const auto& [name, hash] : Offered)
                body["Configs"].push_back({{"ConfigName", name}, {"Hash", hash}});
            return {{32, body}};
        }
        for (const auto& name : request.Body["ConfigNames"]) {
            Fetched += name.get<std::string>() + " ";
            const std::string bytes = name == "Broken" ? "\xc1" : Config;
            body["Configs"].push_back({{"ConfigName", name},
                                       {"Hash", Offered[name.get<std::string>()]},
                                       {"ConfigData", Json::binary({bytes.begin(), bytes.end()})}});
        }
        return {{38, body}};
    }

    template <class Condition>
    bool WaitFor(Condition condition)
    {
        for (int i = 0; i < 20000 && !condition(); ++i) {
            World.Step(0.001f);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return condition();
    }
    /// A new run of the game up to the end of the exchange.
    void Exchange()
    {
        Fetched.clear();
        Configs = std::make_unique<ConfigSystem>();
        ConfigLocator::ProvideConfig(Configs.get());
        if (!Layer.IsConected()) {
            Layer.Connect("ws://127.0.0.1:" + std::to_string(Server.Port()) + "/ws", "1.7.3", EMPTY, EMPTY);
            EXPECT_TRUE(WaitFor([&] { return Layer.IsConected(); }));
        }
        EXPECT_FALSE(ConfigLocator::GetTypedConfig<RoomsConfig>());
        Configs->Init(Layer);
        EXPECT_TRUE(WaitFor([&] { return Configs->IsInited(); }));
    }
    static std::string PathOf(const std::string& name) { return Engine::Folders().Persistent + "/LocalConfig/" + name + ".bytes"; }

    std::map<std::string, std::string> Offered{{"RoomsConfig", "1"}, {"PinLayoutConfig", "1"}};
    std::string Config = LocalServer::Pack({ROOMS, {{"RoomsGame", {{{"RoomId", 4}}}}, {"Hash", "h"}}});
    std::string Fetched;
    Engine::World World;
    LocalServer::SocketServer Server{[this](const Message& request) { return Answer(request); }};
    std::unique_ptr<ConfigSystem> Configs;
    Network::NetworkLayer Layer{{std::chrono::milliseconds(5), std::chrono::milliseconds(10)}};
};

} // namespace

TEST_F(ConfigSystemTest, FetchesOnlyWhatChanged)
{
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig RoomsConfig ");
    const auto rooms = ConfigLocator::GetTypedConfig<RoomsConfig>();
    ASSERT_TRUE(rooms);
    EXPECT_EQ(rooms->RoomsGame[0]->RoomId, 4);

    Exchange();
    EXPECT_EQ(Fetched, "");
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>()) << "from the disk";

    Offered["RoomsConfig"] = "2";
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
}

TEST_F(ConfigSystemTest, FetchesAnewWhatCannotBeRead)
{
    // The server's second config holds rooms under the name of pin layouts.
    Exchange();
    EXPECT_FALSE(ConfigLocator::GetTypedConfig<PinLayoutConfig>());
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig ");

    Engine::WriteFile(PathOf("RoomsConfig"), "\xc1\xc1");
    Exchange();
    EXPECT_FALSE(ConfigLocator::GetTypedConfig<RoomsConfig>());
    Exchange();
    EXPECT_EQ(Fetched, "RoomsConfig ");
    EXPECT_TRUE(ConfigLocator::GetTypedConfig<RoomsConfig>());

    Engine::WriteFile(PathOf("ConfigData"), R"({"Version":1,"Check":"0","Infos":[["RoomsConfig","1"]]})");
    Exchange();
    EXPECT_EQ(Fetched, "PinLayoutConfig RoomsConfig ");
}

TEST_F(ConfigSystemTest, WritesNowhereElse)
{
    Offered = {{"../Outside", "1"}, {"configdata", "1"}, {"", "1"}, {"RoomsConfig", "1"}};
    Exchange();
    EXPECT_FALSE(Engine::FileExists(Engine::Folders().Persistent + "/Outside.bytes"));
    EXPECT_FALSE(Engine::FileExists(PathOf("configdata")));
    EXPECT_TRUE(Engine::FileExists(PathOf("RoomsConfig")));
}
