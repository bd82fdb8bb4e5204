/*
 * Checks how the client finds its server and how it paces its sign-ins. The functions under test
 * get literal texts and times, so no network is involved. They pick a version from the server's
 * list, derive the list's address from that of the game server, and read a version file whose
 * general values fill in for missing ones.
 */
#include <gtest/gtest.h>

#include "network/ConnectionModule.h"
#include "network/DottedVersion.h"
#include "network/Exceptions.h"
#include "network/GameConnectionStateMachine.h"
#include "network/ServerAddress.h"
#include "network/SignInPace.h"
#include "network/VersionProvider.h"

using namespace Network;

TEST(Version, TheServerThatFitsHasTheHighestBuild)
{
    // Builds such a list as {"Versions":[{"Version":"1.7"}]}, with a comma before each entry but
    // the first.
    const auto list = [](std::initializer_list<const char*> versions) {
        std::string text;
        for (const char* version : versions)
            text += std::string(text.empty() ? "" : ",") + "{\"Version\":\"" + version + "\"}";
        return "{\"Versions\":[" + text + "]}";
    };
    // Only versions with the same first two numbers fit, so 1.8.0 is passed over. Builds compare
    // as numbers: 12 beats 2, which a comparison of texts would turn round.
    EXPECT_EQ(ChooseVersion(list({"1.6.9", "1.7.2", "1.7.12", "1.7.12", "1.8.0"}), "1.7.3"), "1.7.12");
    // A missing build counts as -1 and loses to 0, whichever comes first in the list. A build
    // below the wanted 3 still fits.
    EXPECT_EQ(ChooseVersion(list({"1.7", "1.7.0"}), "1.7.3"), "1.7.0");
    EXPECT_EQ(ChooseVersion(list({"1.7.0", "1.7"}), "1.7.3"), "1.7.0");
    EXPECT_EQ(ChooseVersion(list({"1.7"}), "1.7.3"), "1.7");
    // A readable list without a match gives nullopt, while a damaged list or version throws, so
    // callers can tell the two apart.
    EXPECT_EQ(ChooseVersion(list({"1.7.12"}), "2.0.0"), std::nullopt);
    EXPECT_EQ(ChooseVersion("{}", "2.0.0"), std::nullopt);
    EXPECT_THROW(ChooseVersion("<html>", "1.7.3"), SharedException);
    EXPECT_THROW(ChooseVersion(list({"new"}), "1.7.3"), std::exception);
}

TEST(Version, IsTwoToFourWholeNumbers)
{
    EXPECT_EQ(DottedVersion("1.7").Build, -1);
    EXPECT_EQ(DottedVersion("1.7.12.4").Revision, 4);
    for (const char* text : {"", "1", "1.", "1.7.", "1.-7", "1.7.3.4.5", "a.b", "1.7 "})
        EXPECT_THROW(DottedVersion{text}, std::invalid_argument) << text;
}

TEST(Version, ListLiesBesideTheGameServer)
{
    EXPECT_EQ(VersionListAddress("wss://play.example:8443/ws"), "https://play.example:8443/api/versions");
    // The scheme is read without regard to case and decides between http and https. The port is
    // kept, while path and query are replaced.
    EXPECT_EQ(VersionListAddress("WS://play.example"), "http://play.example/api/versions");
    EXPECT_EQ(VersionListAddress("ws://[::1]:90/a?b"), "http://[::1]:90/api/versions");
    EXPECT_EQ(ParseServerAddress("ws://[::1]:90/a?b").Host, "::1") << "as name look-ups take it";
    // In an HTTP request a line break would begin a new header, so none may remain in the target.
    EXPECT_EQ(ParseServerAddress("ws://a/b\r\nc: d").Target.find('\n'), std::string::npos);
    for (const char* text : {"", "play.example", "ftp://a", "ws://", "ws://a:b", "ws://a:99999"})
        EXPECT_THROW(ParseServerAddress(text), std::invalid_argument) << text;
}

TEST(SignInPace, SlowsDownWhereEachLineEndsAtOnce)
{
    using std::chrono::hours;
    const ConnectionTimes slow{hours(1), hours(2)};
    SignInPace pace;
    EXPECT_EQ(pace.NextWait(slow).count(), 0);
    // Multiplied back, each wait lies between one and two hours. The waits thus double from 7.5 to
    // 15 minutes up to the full range and stay there. The second of slack allows for rounding.
    for (const int part : {8, 4, 2, 1, 1}) {
        const auto wait = pace.NextWait(slow) * part;
        EXPECT_GE(wait, hours(1) - std::chrono::seconds(1));
        EXPECT_LT(wait, hours(2));
    }
    for (const int times : {2, 3, 3}) { // A busy server is left alone for longer.
        pace.OnFailure(/*isServerBusy=*/true);
        EXPECT_GE(pace.NextWait(slow), hours(times));
    }
    EXPECT_EQ(SignInPace().NextWait({}).count(), 0);
}

TEST(Version, FileTellsWhereTheServerIs)
{
    // The closing brace is left out so that each check can add a field before it. Left as it is,
    // the text is the damaged file of the last check.
    const std::string file = R"({"Items": [
            {"Version": "1.0", "URL": "ws://old"},
            {"Version": "1.7.3", "URL": "ws://new", "ReviewMode": false, "SessionRec": true,
             "MaintenanceMessage": "own", "Other": 1,
             "ClientVersionItems": [{"ClientVersion": "9", "ReviewMode": true}]}],
        "AnalyticISOCodes": "DE")";
    const auto read = [](const std::string& text, const char* version, const char* build) {
        // The configured address is the fallback for versions that the file does not list.
        return ConnectionModule::ReadVersionFile(text, version, build, {.Address = "ws://configured"});
    };
    const ServerVersion found = read(file + "}", "1.7.3", "9");
    EXPECT_EQ(found.Address, "ws://new");
    // The entry for client build 9 overrides the false of its version. Build 8 has no entry, so
    // there the false holds.
    EXPECT_TRUE(found.ReviewMode);
    EXPECT_TRUE(found.IsSessionRecordEnable);
    EXPECT_EQ(found.MaintenanceMessage, "own");
    EXPECT_EQ(found.AnalitycEnableCountryCodes, "DE");
    EXPECT_FALSE(read(file + "}", "1.7.3", "8").ReviewMode);
    // A general message of null must not wipe out the version's own.
    EXPECT_EQ(read(file + R"(, "MaintenanceMessage": null})", "1.7.3", "9").MaintenanceMessage, "own");

    const ServerVersion unknown = read(file + R"(, "MaintenanceMessage": "all"})", "3.0", "9");
    EXPECT_EQ(unknown.Address, "ws://configured");
    EXPECT_EQ(unknown.MaintenanceMessage, "all");
    EXPECT_THROW(read(file, "1.7.3", "9"), std::exception);
}
