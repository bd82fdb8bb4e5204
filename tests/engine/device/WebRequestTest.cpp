/*
 * Checks web requests against servers that run on this machine, and the parsing of addresses. Most
 * tests start a LoopbackServer with a fixed answer, send a request through Finished, and compare
 * both what the client got and what the server recorded. A server's destructor waits for its
 * current client, so a request to a silent server must time out or be destroyed first. The file
 * also replaces getaddrinfo for the whole program, which lets one host name hang while all others
 * go to the system.
 */
#include "engine/device/WebRequest.h"

#include <chrono>
#include <dlfcn.h>
#include <netdb.h>
#include <thread>

#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/device/WebAddress.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/engine/device/LoopbackServer.h"

using namespace Engine;

namespace {

// Takes the request over and hands it back when it is done, so a caller who wants to keep its own
// has to move it in and assign the result.
WebRequest Finished(WebRequest request)
{
    request.Send();
    request.Wait();
    return request;
}

// Names ending in "test" are reserved, so no real host is hidden by this.
constexpr std::string_view HANGING_HOST = "hangs.test";

} // namespace

/// Replaces the system's own function, so that this program knows a name whose server never answers.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found)
{
    // The host may be null, and comparing a null pointer with a string_view is undefined, so that
    // is asked first.
    if (host && host == HANGING_HOST)
        std::this_thread::sleep_for(std::chrono::hours(1));
    // RTLD_NEXT finds the next definition after this one, which is the system's. Looking it up by
    // its plain name could find this function again and recurse without end. The static keeps it
    // after the first call.
    static const auto ofSystem = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return ofSystem(host, service, hints, found);
}

TEST(WebRequest, IsNotHeldUpByAnothersLookUp)
{
    WebRequest hanging = WebRequest::Get("http://" + std::string(HANGING_HOST));
    hanging.SetTimeOut(0.01f);
    hanging.Send();
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(""); });
    // Succeeds while the other look-up still sleeps, so look-ups must not wait for each other.
    EXPECT_EQ(Finished(WebRequest::Get(server.Address())).Status(), 200);
    hanging.Wait();
    // The time-out of 0.01 seconds also covers the look-up, though that itself cannot be
    // interrupted.
    EXPECT_EQ(hanging.Result(), WebResult::ConnectionError);
    // The end of this program does not wait for the hour to pass either.
}

TEST(WebRequest, GetsWhatTheServerHas)
{
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok("strike", "X-Lane: 7\r\n"); });
    WebRequest request = WebRequest::Get(server.Address("/versions?t=5"));
    // The line break in the value would start a second header. It is taken out, so the rest is
    // sent as part of the same value.
    request.SetHeader("client-version", "1.7.3\r\nX-Forged: yes");
    EXPECT_FALSE(request.IsDone());
    request = Finished(std::move(request));
    EXPECT_EQ(request.Result(), WebResult::Success) << request.Error();
    EXPECT_EQ(request.Status(), 200);
    EXPECT_EQ(request.Body(), "strike");
    EXPECT_EQ(request.Header("x-lane"), "7");
    EXPECT_EQ(request.Progress(), 1.0f);

    // The server records a request before answering it, so after a finished request it is there.
    const std::string sent = server.Requests().at(0);
    EXPECT_TRUE(sent.starts_with("GET /versions?t=5 HTTP/1.1\r\n")) << sent;
    EXPECT_NE(sent.find("client-version: 1.7.3X-Forged: yes\r\n"), std::string::npos) << sent;
}

TEST(WebRequest, PostsBodiesAndForms)
{
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok(""); });
    // Nobody waits for this request, so it may reach the server before or after the upload below.
    WebRequest::Post(server.Address(), R"({"a":1})", "application/json").SendAndForget();
    WebForm form;
    // This is a field of the form that merely has the name of a header. It must appear in the body
    // as a part of its own.
    form.AddField("Content-Type", "binary/octet-stream");
    form.AddFile("file", "Log.txt", "line 1\r\nline 2");
    EXPECT_EQ(Finished(WebRequest::Post(server.Address("/upload"), form)).Result(), WebResult::Success);

    // The request that was sent and forgotten takes its own time.
    ASSERT_TRUE(WaitUntil([&] { return server.Requests().size() == 2; }));
    const auto requests = server.Requests();
    // The comparison serves as an index: if the upload came first it is true, and the other
    // request is number 1. The upload itself is found below with the opposite.
    const std::string& json = requests[requests[0].starts_with("POST /upload")];
    EXPECT_NE(json.find("Content-Type: application/json\r\n"), std::string::npos) << json;
    EXPECT_TRUE(json.ends_with("\r\n\r\n{\"a\":1}")) << json;

    const std::string& upload = requests[!requests[0].starts_with("POST /upload")];
    // The first match is in the head, where the boundary is announced. The 9 skips "boundary=",
    // and the value runs to the end of the line.
    const size_t start = upload.find("boundary=") + 9;
    const std::string boundary = upload.substr(start, upload.find("\r\n", start) - start);
    const std::string expected =
        Format("--{0}\r\nContent-Disposition: form-data; name=\"Content-Type\"\r\n\r\n"
               "binary/octet-stream\r\n"
               "--{0}\r\nContent-Disposition: form-data; name=\"file\"; filename=\"Log.txt\"\r\n"
               "Content-Type: application/octet-stream\r\n\r\nline 1\r\nline 2\r\n--{0}--\r\n",
               boundary);
    // The 4 skips the empty line after the head, so the whole body is compared, down to the
    // closing boundary.
    EXPECT_EQ(upload.substr(upload.find("\r\n\r\n") + 4), expected);
}

TEST(WebRequest, TellsErrorAnswersFromNone)
{
    LoopbackServer busy(
        [](const std::string&) { return "HTTP/1.1 503 Service Unavailable\r\nContent-Length: 4\r\n\r\nbusy"; });
    const WebRequest refused = Finished(WebRequest::Get(busy.Address()));
    // An answer with an error status is still an answer: status and body stay readable, unlike in
    // the cases below.
    EXPECT_EQ(refused.Result(), WebResult::ProtocolError);
    EXPECT_EQ(refused.Status(), 503);
    EXPECT_EQ(refused.Body(), "busy");
    EXPECT_EQ(refused.Error(), "HTTP 503 Service Unavailable");

    // Announces 99 bytes but closes after 4.
    LoopbackServer cutOff([](const std::string&) { return "HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\nhalf"; });
    // The server is gone at the end of this statement, so nothing listens at its address any more.
    const std::string nowhere = LoopbackServer([](const std::string&) { return "x"; }).Address();
    for (const std::string& address : {cutOff.Address(), nowhere, std::string("http://"), std::string("gopher://x/")}) {
        const WebRequest request = Finished(WebRequest::Get(address));
        EXPECT_EQ(request.Result(), WebResult::ConnectionError) << address;
        // Even the server that was cut off in its body had sent status 200, but an incomplete
        // answer counts as none.
        EXPECT_EQ(request.Status(), 0);
        EXPECT_FALSE(request.Error().empty());
    }
}

TEST(WebRequest, GivesUpWhenItsTimeIsOver)
{
    LoopbackServer silent([](const std::string&) { return ""; });
    WebRequest request = WebRequest::Get(silent.Address());
    request.SetTimeOut(0.05f);
    const auto start = std::chrono::steady_clock::now();
    request = Finished(std::move(request));
    EXPECT_EQ(request.Result(), WebResult::ConnectionError);
    EXPECT_EQ(request.Error(), "The request timed out");
    // Far more than the 0.05 seconds of the time-out, to allow for a busy machine, yet short
    // enough to notice a request that does not give up.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST(WebRequest, LetGoOfClosesItsConnection)
{
    // The server's end would wait for ever if the client's stayed open.
    LoopbackServer silent([](const std::string&) { return ""; });
    WebRequest request = WebRequest::Get(silent.Address());
    request.Send();
    // Once the request is recorded, the server is about to wait for its client. The request is
    // declared after the server and so is destroyed first, which closes the connection and lets
    // the server's destructor finish.
    while (silent.Requests().empty())
        std::this_thread::yield();
}

TEST(WebRequest, FollowsRedirectsButKeepsSecretsAtHome)
{
    // Comes before the server whose answer refers to it, so it outlives that server's thread.
    LoopbackServer target([](const std::string&) { return LoopbackServer::Ok("moved"); });
    LoopbackServer server([&](const std::string& request) -> std::string {
        // Leads back to itself, so only a limit on redirects can end it.
        if (request.starts_with("GET /loop"))
            return "HTTP/1.1 302 Found\r\nLocation: /loop\r\nContent-Length: 0\r\n\r\n";
        return "HTTP/1.1 302 Found\r\nLocation: " + target.Address("/new") + "\r\nContent-Length: 0\r\n\r\n";
    });
    WebRequest request = WebRequest::Get(server.Address());
    request.SetHeader("Authorization", "secret");
    EXPECT_EQ(Finished(std::move(request)).Body(), "moved");
    // The target differs from the first server only by its port, and that is enough for the header
    // to be held back.
    EXPECT_EQ(target.Requests().at(0).find("secret"), std::string::npos);
    EXPECT_EQ(Finished(WebRequest::Get(server.Address("/loop"))).Error(), "Too many redirects");
}

TEST(WebRequest, TrustsOnlyKnownCertificates)
{
    LoopbackServer server([](const std::string&) { return LoopbackServer::Ok("safe"); },
                          LoopbackServer::Security::OwnCertificate);
    EXPECT_EQ(Finished(WebRequest::Get(server.Address())).Result(), WebResult::ConnectionError);
    // The client broke off during the handshake, before it sent anything of its request.
    EXPECT_TRUE(server.Requests().empty());
    // This is static and holds for later requests too, not just for one object.
    WebRequest::TrustCertificates(server.CertificateFile());
    const WebRequest request = Finished(WebRequest::Get(server.Address()));
    EXPECT_EQ(request.Body(), "safe") << request.Error();
    // The certificate speaks for the name, not for the number.
    const std::string byNumber = "https://127.0.0.1" + server.Address().substr(std::string("https://localhost").size());
    EXPECT_EQ(Finished(WebRequest::Get(byNumber)).Result(), WebResult::ConnectionError);
}

TEST(WebRequest, ReadsLocalFiles)
{
    // The space in the name shows that the path may be given as it is, without escapes.
    const std::string path = testing::TempDir() + "a package.bundle";
    ASSERT_TRUE(WriteFile(path, "pins"));
    EXPECT_EQ(Finished(WebRequest::Get("file://" + path)).Body(), "pins");
    DeleteFile(path);
    EXPECT_EQ(Finished(WebRequest::Get("file://" + path)).Result(), WebResult::ConnectionError);
}

TEST(WebAddress, ReadsItsParts)
{
    const struct {
        const char* Address;
        const char* Scheme;
        const char* Host;
        int Port;
        const char* Target;
    } cases[] = {
        {"http://lane.example", "http", "lane.example", 80, "/"},
        {"WSS://lane.example:8443/ws?a=b#c", "wss", "lane.example", 8443, "/ws?a=b"},
        {"https://[::1]:7/x y", "https", "::1", 7, "/x%20y"},
        {"http://a?q=1\r\nX: y", "http", "a", 80, "/?q=1%0D%0AX:%20y"},
        {"file:///tmp/a", "file", "", 0, "/tmp/a"},
    };
    // The scheme comes back in small letters, a missing port becomes the usual one of the scheme,
    // brackets around an IPv6 host go, and the part after "#" is dropped. Spaces and line breaks
    // in the target are escaped, so "X: y" cannot become a header line. A file has neither host
    // nor port.
    for (const auto& [text, scheme, host, port, target] : cases) {
        const auto address = WebAddress::Parse(text);
        ASSERT_TRUE(address) << text;
        EXPECT_EQ(address->Scheme, scheme);
        EXPECT_EQ(address->Host, host);
        EXPECT_EQ(address->Port, port);
        EXPECT_EQ(address->Target, target);
    }
    // No scheme, no host, a port that is no number, a port above 65535, and a user name before the
    // host.
    for (const char* wrong : {"", "lane.example/x", "http:///x", "http://a:b/", "http://a:99999/", "http://me@a/"})
        EXPECT_FALSE(WebAddress::Parse(wrong)) << wrong;
    // Escapes work on the bytes of UTF-8, so the last letter gives two.
    EXPECT_EQ(EscapeForAddress("a b&\u00e4"), "a%20b%26%C3%A4");
    // An escape that is cut off stays as it stands.
    EXPECT_EQ(Unescape("a%20b%2"), "a b%2");
}
