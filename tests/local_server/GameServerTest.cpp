#include "local_server/GameServer.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using LocalServer::GameServer;
using Shared::EMPTY;

namespace {

class GameServers : public testing::Test {
protected:
    GameServers()
    {
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) {});
        World.Create<Network::CordelSchedule>("Bridge");
    }
    ~GameServers() override { Engine::Log::SetSink(nullptr); }

    Engine::World World;
};

/// One phone that plays on a server: sends a request and waits for the answer.
class Phone final {
public:
    explicit Phone(const GameServer& server, const char* token = "phone")
    {
        auto device = std::make_shared<AuthToken>();
        device->AuthTokenId = token;
        Engine::List<std::shared_ptr<AuthToken>> tokens = {device};
        Login = Receive<AuthMessageResponse>([&] { Layer.Connect(server.Address(), "1.7.3", tokens, EMPTY); });
    }

    template <class Response, class Request>
    std::shared_ptr<Response> Ask(const Request& request)
    {
        return Receive<Response>([&] { Layer.Send(std::make_shared<Request>(request)); });
    }

    template <class Response>
    std::shared_ptr<Response> Receive(const std::function<void()>& send)
    {
        std::shared_ptr<Response> answer;
        const Engine::Action<const std::shared_ptr<Response>&> take(
            [&](const std::shared_ptr<Response>& received) { answer = received; });
        Layer.RegisterHandler<Response>(take);
        send();
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!answer && std::chrono::steady_clock::now() < end) {
            Engine::World::Current().Step(0.001f);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        Layer.UnRegisterHandler<Response>(take);
        return answer;
    }

    Network::NetworkLayer Layer;
    std::shared_ptr<AuthMessageResponse> Login;
};

} // namespace

TEST_F(GameServers, KeepsPlayersInItsFile)
{
    const std::string file = testing::TempDir() + "players.json";
    std::filesystem::remove(file);
    std::string id;
    {
        GameServer server({.StateFile = file});
        Phone phone(server);
        ASSERT_TRUE(phone.Login && phone.Login->Player);
        id = phone.Login->Player->PlayerId;
        PlayerAttributesRequest request;
        request.Command = Operation::Set;
        request.Attributes = std::make_shared<PlayerAttributes>();
        auto attribute = std::make_shared<Attributes::NumericAttribute>();
        attribute->Name = "IsNewPlayer";
        attribute->Value = 1;
        request.Attributes->Values = {attribute};
        const auto answer = phone.Ask<PlayerAttributesResponse>(request);
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->Attributes->Values.size(), 2u);
    }
    GameServer server({.StateFile = file});
    Phone phone(server);
    Phone other(server, "another phone");
    ASSERT_TRUE(phone.Login && phone.Login->Player && other.Login);
    EXPECT_EQ(phone.Login->Player->PlayerId, id);
    EXPECT_NE(other.Login->Player->PlayerId, id);
    EXPECT_TRUE(phone.Login->Player->GetComponent<PlayerAttributes>()->Find<Attributes::NumericAttribute>("IsNewPlayer"));
    std::filesystem::remove(file);
}

TEST_F(GameServers, DeliversConfigs)
{
    GameServer server;
    Phone phone(server);
    const auto announced = phone.Ask<ConfigAnnounceResponse>(ConfigAnnounceRequest());
    ASSERT_TRUE(announced);
    EXPECT_GT(announced->Configs.size(), 60u);

    server.SetGameFaults({.BrokenConfig = "RoomsConfig"});
    ConfigListRequest request;
    request.ConfigNames = {"RoomsConfig", "PinLayoutConfig"};
    const auto list = phone.Ask<ConfigListResponse>(request);
    ASSERT_TRUE(list);
    ASSERT_EQ(list->Configs.size(), 2u);
    EXPECT_EQ(list->Configs[0]->Hash, "broken");
    EXPECT_EQ(server.RequestCount("ConfigListRequest"), 1);
}
