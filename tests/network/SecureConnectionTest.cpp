/*
 * Connects to a local TLS server under different certificates, and checks that a line opens only
 * if a trusted authority signed the certificate and it names the host that was dialled. Each case
 * is tried twice: CanOpen() uses a bare transport, and then a NetworkLayer goes through the login
 * while a world is stepped. SignIn() gives the server's reply in both.
 */
#include <chrono>

#include <gtest/gtest.h>

#include "engine/device/Application.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/World.h"
#include "local_server/SocketServer.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"
#include "network/WebSocketTransport.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/foundation/TestLog.h"
#include "tests/network/Certificates.h"

using namespace Network;
using LocalServer::Message;
using LocalServer::SocketServer;

namespace {

std::string AddressOf(const SocketServer& server) { return "wss://127.0.0.1:" + std::to_string(server.Port()) + "/ws"; }

std::vector<Message> SignIn(const Message& request)
{
    // The reply repeats the RequestId of the request, which ties the two together.
    return {{2, {{"RequestId", request.Body["RequestId"]}, {"Player", {{"PlayerId", "p1"}}}}}};
}

bool CanOpen(const SocketServer& server)
{
    boost::asio::io_context context;
    WebSocketTransport transport(context, AddressOf(server), "1.7.12");
    bool isOpen = false;
    const auto open = [&]() -> Task<> {
        co_await transport.Connect();
        // The state has to be read before Shutdown() ends the line.
        isOpen = transport.State() == ETransportState::Open;
        transport.Shutdown();
    };
    // A refused handshake throws in Connect(). The handler ignores that, so isOpen simply stays
    // false. The coroutine uses the captures of the lambda "open", which must therefore outlive
    // run().
    boost::asio::co_spawn(context, open(), [](std::exception_ptr) { });
    context.run();
    return isOpen;
}

} // namespace

TEST(SecureConnection, TrustsOnlyServersThatAKnownAuthorityVouchesFor)
{
    const TestLog log;
    const Certificate known("known");
    const Certificate unknown("unknown");
    // Only this authority is made known; the third case is signed by the other one.
    Engine::WebRequest::TrustCertificates(known.File);
    const struct {
        const char* Name;
        const Certificate& Authority;
        const char* Places;
        bool IsTrusted;
    } cases[] = {
        {"this host", known, "IP:127.0.0.1", true},
        {"another host", known, "DNS:play.example", false},
        {"an authority that nobody knows", unknown, "IP:127.0.0.1", false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        const Certificate certificate("server", each.Places, each.Authority);
        const SocketServer server(SignIn, 0, certificate.File, certificate.KeyFile);
        EXPECT_EQ(CanOpen(server), each.IsTrusted);
        // The bool counts as 1 or 0: a refused client must not be counted as a connection. This is
        // checked before the layer below connects as well.
        EXPECT_EQ(server.ConnectionCount(), each.IsTrusted);

        // This is the whole login, its version list included.
        Engine::World world;
        world.Create<CordelSchedule>("Bridge");
        NetworkLayer layer({std::chrono::milliseconds(10), std::chrono::milliseconds(20)});
        std::string events;
        layer.OnLogin.Add([&] { events += "login"; });
        layer.OnDisconnect.Add([&](int32_t) { events += "disconnect"; });
        layer.Connect(AddressOf(server), Engine::App().Version, Shared::EMPTY, Shared::EMPTY);
        // The world is stepped during the wait, as actions posted to the bridge run only then. The
        // exact comparison afterwards also fails if both events had come.
        WaitUntil([&] { return !events.empty(); }, [&] { world.Step(0.001f); });
        EXPECT_EQ(events, each.IsTrusted ? "login" : "disconnect");
    }
}
