#pragma once

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"
#include "local_server/GameServer.h"
#include "model/session/SessionMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"
#include "tests/engine/base/WaitUntil.h"

/// The base of tests in which phones play on a server.
class GameServers : public testing::Test {
protected:
    GameServers()
    {
        Engine::Clock::Reset();
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
        World.Create<Network::CordelSchedule>("Bridge");
    }
    ~GameServers() override { Engine::Log::SetSink(nullptr); }

    Engine::World World;
};

/// A phone that is signed in, sends requests and waits for the answers.
class Phone final {
public:
    explicit Phone(const LocalServer::GameServer& server, const char* token = "phone")
    {
        auto device = std::make_shared<Shared::Messages::AuthToken>();
        device->AuthTokenId = token;
        Engine::List<std::shared_ptr<Shared::Messages::AuthToken>> tokens = {device};
        Login = Receive<Shared::Messages::AuthMessageResponse>(
            [&] { Layer.Connect(server.Address(), Engine::App().Version, tokens, Shared::EMPTY); });
    }

    template <class Response, class Request>
    std::shared_ptr<Response> Ask(const Request& request)
    {
        return Receive<Response>([&] { Layer.Send(std::make_shared<Request>(request)); });
    }

    /// Gives the answer, or null when nothing came.
    template <class Response>
    std::shared_ptr<Response> Receive(const std::function<void()>& send)
    {
        std::shared_ptr<Response> answer;
        const Engine::Action<const std::shared_ptr<Response>&> take(
            [&](const std::shared_ptr<Response>& received) { answer = received; });
        Layer.RegisterHandler<Response>(take);
        send();
        WaitUntil([&] { return answer != nullptr; }, [] { Engine::World::Current().Step(0.001f); });
        Layer.UnRegisterHandler<Response>(take);
        return answer;
    }

    Network::NetworkLayer Layer;
    std::shared_ptr<Shared::Messages::AuthMessageResponse> Login;
};
