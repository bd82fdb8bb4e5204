#include <atomic>
#include <chrono>
#include <random>
#include <thread>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "local_server/SocketServer.h"
#include "model/match/MatchMessages.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/foundation/TestLog.h"

using namespace Network;
using Shared::EMPTY;
using namespace Shared::Messages;
using LocalServer::Json;
using LocalServer::Message;

namespace {

constexpr int ERROR_RESPONSE = 29;

/// Gives each test a network layer and a server on a real socket. Frames run while the test waits.
class Connection : public testing::Test {
protected:
    explicit Connection(ConnectionTimes times = {std::chrono::milliseconds(10), std::chrono::milliseconds(20)})
        : Layer(times)
    {
        World.Create<CordelSchedule>("Bridge");
        Layer.OnConnect.Add([this] { Events += "connect "; });
        Layer.OnLogin.Add([this] { Events += "login "; });
        Layer.OnDisconnect.Add([this](int32_t code) { Events += "disconnect(" + std::to_string(code) + ") "; });
        Layer.OnClientVersionOutdated.Add([this] { Events += "outdated "; });
        Layer.OnAuthFailed.Add(
            [this](const std::string& reason, const std::string&) { Events += "refused(" + reason + ") "; });
        Layer.OnConfigVersionChanged.Add([this](bool major) { Events += major ? "major " : "minor "; });
        Layer.OnReconnect.Add([this](const std::vector<MessagePtr>& pending) {
            ++Reconnects;
            Layer.OnReconnectApproved(pending);
        });
        Layer.RegisterHandler<ViewRoomResponse>([this](const std::shared_ptr<ViewRoomResponse>& answer) {
            EXPECT_TRUE(CordelSchedule::IsMainClientThread());
            Answers.push_back(answer->NewRooms.empty() ? -1 : answer->NewRooms.front());
        });
    }

    /// Signs players in, and answers the rooms seen with the same rooms.
    static std::vector<Message> Answer(const Message& request)
    {
        Json body{{"RequestId", request.Body["RequestId"]}, {"ConfigVersion", "1.0"}};
        switch (request.Code) {
        case 1:
            body["Player"] = {{"PlayerId", "p1"}};
            return {{2, body}};
        case 13:
            body["NewRooms"] = request.Body["ViewedRooms"];
            return {{14, body}};
        default:
            return {{ERROR_RESPONSE, body}};
        }
    }

    void Connect(const std::string& version = Engine::App().Version) { Connect(Server, version); }
    void Connect(const LocalServer::SocketServer& server, const std::string& version = Engine::App().Version)
    {
        Layer.Connect("ws://127.0.0.1:" + std::to_string(server.Port()) + "/ws", version, EMPTY, EMPTY);
    }
    static std::shared_ptr<ViewRoomRequest> AboutRoom(int32_t room)
    {
        const auto request = std::make_shared<ViewRoomRequest>();
        request->ViewedRooms = {room};
        return request;
    }
    void SendRoom(int32_t room) { Layer.Send(AboutRoom(room)); }
    template <class Condition>
    bool WaitFor(Condition condition)
    {
        return WaitUntil(condition, [this] { World.Step(0.001f); });
    }
    bool WaitForEvent(const std::string& event)
    {
        return WaitFor([&] { return Events.find(event) != std::string::npos; });
    }

    const TestLog Log;
    Engine::World World;
    LocalServer::SocketServer Server{Answer};
    NetworkLayer Layer;
    std::string Events;
    int Reconnects = 0;
    std::vector<int32_t> Answers;
};

class ImpatientConnection : public Connection {
protected:
    ImpatientConnection()
        : Connection({.ReconnectMin = std::chrono::milliseconds(10),
                      .ReconnectMax = std::chrono::milliseconds(20),
                      .Answer = std::chrono::seconds(3), // A busy machine may hold up the server for a second.
                      .Approval = std::chrono::milliseconds(20)})
    {
        Layer.SetReconnectWindow(Window);
    }

    struct ReconnectWindow final : IReconnectWindow {
        bool IsShown = false;
        int Hides = 0;
        void Show() override { IsShown = true; }
        void Hide() override
        {
            IsShown = false;
            ++Hides;
        }
    };
    void PutAwayForAnHour()
    {
        Layer.OnApplicationPause(true);
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(1));
        Layer.OnApplicationPause(false);
        Engine::Clock::Reset();
    }

    const std::shared_ptr<ReconnectWindow> Window = std::make_shared<ReconnectWindow>();
    std::atomic<int> Waiting = 0; ///< The id of the request that `Slow` leaves without an answer.
    LocalServer::SocketServer Slow{[this](const Message& request) {
        if (request.Code == 1)
            return Answer(request);
        Waiting = request.Body["RequestId"].get<int>();
        return std::vector<Message>();
    }};
};

} // namespace

TEST_F(Connection, SignsInAndExchangesMessages)
{
    std::shared_ptr<AuthMessageResponse> login;
    Layer.RegisterHandler<AuthMessageResponse>([&](const auto& answer) {
        login = answer;
        Events += "answer ";
    });
    Connect();
    EXPECT_THROW(WaitFor([&] { return Layer.IsConected(); }) ? Connect() : void(), std::logic_error);
    ASSERT_TRUE(WaitForEvent("answer") && WaitForEvent("login"));
    // The network thread may still be about to tell of the login when the answer arrives.
    EXPECT_TRUE(Events == "connect login answer " || Events == "connect answer login ") << Events;
    EXPECT_EQ(login->Player->PlayerId, "p1");

    for (int room = 0; room < 50; ++room)
        SendRoom(room);
    ASSERT_TRUE(WaitFor([&] { return Answers.size() == 50; }));
    for (int room = 0; room < 50; ++room)
        EXPECT_EQ(Answers[static_cast<size_t>(room)], room);

    Layer.Disconnect(7);
    ASSERT_TRUE(WaitForEvent("disconnect(7)"));
    EXPECT_FALSE(Layer.IsConected());
}

TEST_F(Connection, NobodyWaitsForARowOfQuestions)
{
    Connect();
    ASSERT_TRUE(WaitFor([&] { return Layer.IsConected(); })); // The sign-in is told a moment earlier.
    for (const int room : {1, 1, 2, 3, 2, 3})
        Layer.Ask(AboutRoom(room));
    SendRoom(9);
    Layer.Ask(AboutRoom(1)); // The answer to the first question may be out of date by now.
    ASSERT_TRUE(WaitFor([&] { return Answers.size() == 5 && !Layer.IsAwaitingAnswer(); }));
    EXPECT_EQ(Answers, (std::vector<int32_t>{1, 9, 2, 3, 1}));

    // When a line is gone, the questions that waited for it are forgotten.
    Layer.Ask(AboutRoom(4));
    Layer.Ask(AboutRoom(5));
    Layer.Disconnect();
    ASSERT_TRUE(WaitForEvent("disconnect"));
    Events.clear();
    Answers.clear();
    Connect();
    ASSERT_TRUE(WaitFor([&] { return Layer.IsConected(); }));
    Layer.Ask(AboutRoom(6));
    ASSERT_TRUE(WaitFor([&] { return !Answers.empty(); }));
    EXPECT_EQ(Answers, std::vector<int32_t>{6});
}

TEST_F(Connection, TellsOfTheSignInBeforeWhatFollowsIt)
{
    const LocalServer::SocketServer eager([](const Message& request) {
        std::vector<Message> messages = Answer(request);
        if (request.Code == 1)
            messages.push_back({14, {{"RequestId", -2}, {"NewRooms", {3}}}});
        return messages;
    });
    Layer.RegisterHandler<AuthMessageResponse>([&](const auto&) {
        EXPECT_TRUE(Answers.empty()) << "an older player would replace a newer one";
        Events += "answer ";
    });
    Connect(eager);
    std::this_thread::sleep_for(std::chrono::milliseconds(100)); // Everything arrives within one long frame.
    EXPECT_TRUE(WaitForEvent("answer") && WaitFor([&] { return !Answers.empty(); }));
}

TEST_F(Connection, EndsWhereEachFailureLeads)
{
    const std::string& current = Engine::App().Version;
    const struct {
        const char* Name;
        LocalServer::Faults Faults;
        std::string Version;
        const char* Events;
    } cases[] = {
        {"busy", {.VersionStatus = 503}, current, "disconnect(503) "},
        {"bad gateway", {.VersionStatus = 502}, current, "disconnect(502) "},
        {"no server version", {.Versions = {}}, current, "outdated disconnect(-1) "},
        {"outdated client", {}, "0.9.0", "outdated disconnect(-1) "},
        {"refused socket", {.RefuseSockets = true}, current, "disconnect(-1) "},
        {"cut at the login's answer", {.CutAfterAnswers = 0}, current, "disconnect(-1) "},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        Events.clear();
        Server.SetFaults(each.Faults);
        Connect(each.Version);
        EXPECT_TRUE(WaitForEvent("disconnect"));
        EXPECT_EQ(Events, each.Events);
    }
}

TEST_F(Connection, TheGameGoesByTheServersClock)
{
    constexpr int DAY = 86400;
    for (const int difference : {DAY, -DAY, 0}) {
        Events.clear();
        Engine::Clock::Reset();
        Engine::Clock::SetLocalOffset({});
        Server.SetFaults({.SecondsAhead = difference});
        Connect();
        ASSERT_TRUE(WaitForEvent("login"));
        const double ahead = (Engine::Clock::UtcNow() - Engine::Clock::LocalNow()).TotalSeconds();
        EXPECT_NEAR(ahead, difference, difference == 0 ? 0.01 : 60.0) << "of what the phone shows";
        Layer.Disconnect();
    }
    Engine::Clock::Reset();
}

TEST_F(Connection, StaysConnectedAfterARefusedLogin)
{
    LocalServer::SocketServer strict([](const Message& request) -> std::vector<Message> {
        return {{2, {{"RequestId", request.Body["RequestId"]}, {"FailReason", "blocked"}}}};
    });
    Connect(strict);
    ASSERT_TRUE(WaitForEvent("login"));
    EXPECT_EQ(Events, "refused(blocked) login ");
    EXPECT_TRUE(WaitFor([&] { return Layer.IsConected(); }));
}

TEST_F(Connection, DropsTheLineOfALoginThatNobodyWaitsFor)
{
    std::atomic<int> logins = 0;
    LocalServer::SocketServer slow(
        [&](const Message& request) { return ++logins < 3 ? std::vector<Message>() : Answer(request); });
    Connect(slow);
    ASSERT_TRUE(WaitFor([&] { return logins == 1; }));
    Layer.Disconnect();
    EXPECT_TRUE(WaitFor([&] { return slow.OpenLineCount() == 0; }));
    // A login that a new one replaces ends its line too.
    Connect(slow);
    ASSERT_TRUE(WaitFor([&] { return logins == 2; }));
    Connect(slow);
    EXPECT_TRUE(WaitForEvent("login"));
    EXPECT_TRUE(WaitFor([&] { return slow.OpenLineCount() == 1; }));
    EXPECT_EQ(slow.ConnectionCount(), 3);
}

TEST_F(Connection, SurvivesWhatTheServerSends)
{
    const struct {
        const char* Name;
        std::string Frame;
        const char* Events;
    } cases[] = {
        {"garbage", "\xc1\xc1\xc1", "disconnect(-1) "},
        {"nil", LocalServer::Pack(nullptr), "disconnect(-1) "},
        {"unknown code", LocalServer::Pack({44, {{"RequestId", -5}}}), "disconnect(-1) "},
        {"stray id", LocalServer::Pack({14, {{"RequestId", 999}}}), "disconnect(-1) "},
        {"bad version", LocalServer::Pack({14, {{"RequestId", -5}, {"ConfigVersion", "new"}}}), "disconnect(-1) "},
        {"newer configs", LocalServer::Pack({14, {{"RequestId", -5}, {"ConfigVersion", "1.1"}}}), "minor "},
        {"new configs", LocalServer::Pack({14, {{"RequestId", -5}, {"ConfigVersion", "2.0"}}}), "major "},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        Events.clear();
        Answers.clear();
        Connect();
        SendRoom(1);
        ASSERT_TRUE(WaitForEvent("login "));
        SendRoom(1);
        ASSERT_TRUE(WaitFor([&] { return !Answers.empty(); }));
        Events.clear();
        Server.Push(each.Frame);
        EXPECT_TRUE(WaitForEvent(each.Events));
        EXPECT_EQ(Events, each.Events);
        if (Layer.IsConected()) {
            Layer.Disconnect();
            EXPECT_TRUE(WaitForEvent("disconnect"));
        }
    }
}

TEST_F(Connection, HearsOfConfigsThatChangeWhileTheLineIsAway)
{
    std::atomic<const char*> version = "1.0";
    LocalServer::SocketServer server([&version](const Message& request) {
        auto answers = Answer(request);
        answers[0].Body["ConfigVersion"] = version.load();
        return answers;
    });
    Connect(server);
    ASSERT_TRUE(WaitForEvent("login "));
    SendRoom(1);
    ASSERT_TRUE(WaitFor([&] { return !Answers.empty(); }));
    version = "2.0";
    server.CutLines();
    EXPECT_TRUE(WaitForEvent("major "));
}

TEST_F(Connection, TellsWhatWasAskedBeforeNewConfigsEndTheLine)
{
    std::atomic<bool> isAllAsked = false;
    const LocalServer::SocketServer server([&isAllAsked](const Message& request) {
        while (request.Code == 13 && !isAllAsked)
            std::this_thread::yield();
        auto answers = Answer(request);
        if (request.Code == 13 && request.Body["ViewedRooms"][0] != 0) {
            answers[0].Body["ConfigVersion"] = "2.0";
            answers.insert(answers.begin(), {14, {{"RequestId", -2}, {"ConfigVersion", "2.0"}}});
        }
        return answers;
    });
    std::vector<int32_t> told;
    Layer.OnConfigVersionChanged.Add([&](bool) { told = told.empty() ? Answers : told; });
    Connect(server);
    ASSERT_TRUE(WaitForEvent("login "));
    for (const int room : {0, 1, 2})
        SendRoom(room);
    isAllAsked = true;
    EXPECT_TRUE(WaitForEvent("major "));
    EXPECT_EQ(told, (std::vector<int32_t>{0, -1, 1, -1, 2})) << "each answer and the news before it";
    Events.clear();
    SendRoom(3);
    EXPECT_TRUE(WaitForEvent("major ")) << "nobody has ended the line yet";
}

TEST_F(Connection, SaysGoodbye)
{
    {
        NetworkLayer closed({.LastGoodbye = std::chrono::seconds(10)});
        closed.Connect("ws://127.0.0.1:" + std::to_string(Server.Port()) + "/ws", Engine::App().Version, EMPTY, EMPTY);
        ASSERT_TRUE(WaitFor([&] { return closed.IsConected(); }));
        closed.Disconnect();
    }
    EXPECT_TRUE(WaitFor([&] { return Server.GoodbyeCount() == 1; })) << "when the game is closed";
    Connect();
    ASSERT_TRUE(WaitForEvent("login "));
    Server.Push("\xc1\xc1\xc1");
    EXPECT_TRUE(WaitFor([&] { return Server.GoodbyeCount() == 2; })) << "after a message that cannot be read";
}

TEST_F(Connection, ComesBackAfterTheServersGoodbye)
{
    Connect();
    ASSERT_TRUE(WaitForEvent("login "));
    SendRoom(1);
    ASSERT_TRUE(WaitFor([&] { return Answers.size() == 1; }));
    Server.CloseLines();
    // The last request goes out again, whether it was answered or not.
    ASSERT_TRUE(WaitFor([&] { return Answers.size() == 2; }));
    EXPECT_EQ(Reconnects, 1);
    EXPECT_EQ(Events, "connect login connect login ");
}

TEST_F(ImpatientConnection, SaysSoWhileTheServerIsSilentBeforeItDropsTheLine)
{
    Connect(Slow);
    ASSERT_TRUE(WaitForEvent("login "));
    SendRoom(1);
    EXPECT_TRUE(WaitFor([&] { return Window->IsShown; }));
    EXPECT_EQ(Reconnects, 0);
    Slow.Push({14, {{"RequestId", Waiting.load()}, {"NewRooms", {1}}}});
    EXPECT_TRUE(WaitFor([&] { return !Window->IsShown && !Answers.empty(); })) << "it goes on over the same line";
    EXPECT_EQ(Reconnects, 0);

    Layer.Send(std::make_shared<AddPlayerTurnRequest>());
    EXPECT_TRUE(WaitFor([&] { return Window->IsShown || Reconnects > 0; }));
    EXPECT_FALSE(Window->IsShown) << "nothing lies over a throw before the line is lost";
}

TEST_F(ImpatientConnection, SaysSoUntilThereIsAnotherLineWhenTheSilentOneBreaks)
{
    Connect(Slow);
    ASSERT_TRUE(WaitForEvent("login "));
    SendRoom(1);
    ASSERT_TRUE(WaitFor([&] { return Window->IsShown; }));
    const int hides = Window->Hides;
    Slow.CutLines();
    ASSERT_TRUE(WaitForEvent("login connect login "));
    EXPECT_TRUE(WaitFor([&] { return !Window->IsShown; }));
    EXPECT_EQ(Window->Hides, hides + 1) << "it flickered";
}

TEST_F(Connection, ReadsMessagesOfManyPieces)
{
    Server.SetFaults({.SplitFrames = true});
    Connect();
    ASSERT_TRUE(WaitForEvent("login "));
    Json rooms = Json::array();
    for (int i = 0; i < 20000; ++i)
        rooms.push_back((i * 7919) % 100003);
    Server.Push({14, {{"RequestId", -5}, {"NewRooms", rooms}}});
    ASSERT_TRUE(WaitFor([&] { return !Answers.empty(); }));
}

TEST_F(Connection, LosesNothingInAStormOfCutLines)
{
    constexpr int REQUESTS = 2000;
    constexpr int CUTS = 200;
    std::mt19937 random(3);
    Connect();
    ASSERT_TRUE(WaitForEvent("login "));
    int sent = 0;
    int cuts = 0;
    const bool done = WaitFor([&] {
        // Ten requests a cut or so, at moments that the server does not choose.
        for (int burst = 0; burst < 3 && sent < REQUESTS && sent - static_cast<int>(Answers.size()) < 30; ++burst)
            SendRoom(sent++);
        if (cuts < CUTS && Layer.IsConected() && cuts * (REQUESTS / CUTS) <= static_cast<int>(Answers.size())
            && random() % 3 == 0) {
            Server.CutLines();
            ++cuts;
            const int before = Reconnects;
            EXPECT_TRUE(WaitFor([&] { return Reconnects > before; }));
        }
        return !Answers.empty() && Answers.back() == REQUESTS - 1 && cuts == CUTS;
    });
    EXPECT_TRUE(done) << Answers.size() << " answers, " << cuts << " cuts, " << Events;
    // A request may be sent and answered again after a cut; nothing is lost, and the order holds.
    Answers.erase(std::unique(Answers.begin(), Answers.end()), Answers.end());
    ASSERT_EQ(Answers.size(), static_cast<size_t>(REQUESTS));
    for (int i = 0; i < REQUESTS; ++i)
        ASSERT_EQ(Answers[static_cast<size_t>(i)], i);
    EXPECT_EQ(Reconnects, CUTS);
}

TEST_F(ImpatientConnection, GoesOnInPlaceHoweverLongTheLineWasAway)
{
    Connect();
    ASSERT_TRUE(WaitForEvent("login "));
    Server.SetFaults({.IsAway = true, .CutAfterAnswers = 0});
    SendRoom(1);
    ASSERT_TRUE(WaitFor([&] { return Reconnects == 1; }));
    SendRoom(2);
    Layer.Ask(AboutRoom(3));
    PutAwayForAnHour();
    ASSERT_TRUE(WaitFor([&] { return Reconnects >= 4; })) << "whether it may come back is asked again and again";
    Layer.Ask(AboutRoom(3));
    Server.SetFaults({});
    SendRoom(4);
    ASSERT_TRUE(WaitFor([&] { return !Answers.empty() && Answers.back() == 4; }));
    EXPECT_EQ(Answers, (std::vector<int32_t>{1, 2, 3, 4}));
    EXPECT_EQ(Events, "connect login connect login ");
}

TEST_F(ImpatientConnection, SignsInAnewAfterALongPauseUnlessAnAnswerIsAwaited)
{
    Connect(Slow);
    ASSERT_TRUE(WaitForEvent("login "));
    SendRoom(1);
    ASSERT_TRUE(WaitFor([&] { return Waiting != 0 && Layer.IsAwaitingAnswer(); }));
    PutAwayForAnHour();
    Slow.CutLines(); // The phone notices only now that the line was lost meanwhile.
    ASSERT_TRUE(WaitForEvent("login connect login "));
    Slow.Push({14, {{"RequestId", Waiting.load()}, {"NewRooms", {1}}}});
    ASSERT_TRUE(WaitFor([&] { return !Answers.empty(); }));
    PutAwayForAnHour();
    EXPECT_TRUE(WaitForEvent("disconnect(-1) "));
}

TEST_F(Connection, EndsWhereARequestEndsEachLine)
{
    for (const bool isSilent : {false, true}) {
        SCOPED_TRACE(isSilent);
        std::atomic<int> requests = 0;
        LocalServer::SocketServer* server = nullptr;
        LocalServer::SocketServer fragile([&](const Message& request) {
            if (request.Code == 1)
                return Answer(request);
            ++requests;
            if (!isSilent)
                server->CutLines();
            return std::vector<Message>();
        });
        server = &fragile;
        NetworkLayer layer({.ReconnectMin = std::chrono::milliseconds(10),
                            .ReconnectMax = std::chrono::milliseconds(50),
                            .Answer = std::chrono::milliseconds(100)});
        layer.OnReconnect.Add([&](const std::vector<MessagePtr>& pending) { layer.OnReconnectApproved(pending); });
        layer.OnDisconnect.Add([&](int32_t) { Events += "end "; });
        layer.Connect("ws://127.0.0.1:" + std::to_string(fragile.Port()) + "/ws", Engine::App().Version, EMPTY, EMPTY);
        ASSERT_TRUE(WaitFor([&] { return layer.IsConected(); }));
        layer.Send(AboutRoom(1));
        Events.clear();
        ASSERT_TRUE(WaitForEvent("end"));
        EXPECT_EQ(requests, isSilent ? 2 : 4);
    }
}
