#include "integrations/GeoLocationHelper.h"

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "tests/engine/base/WaitUntil.h"
#include "tests/engine/device/LoopbackServer.h"
#include "tests/foundation/TestLog.h"

using Client::GeoLocationHelper;
using LocationData = GeoLocationHelper::LocationData;

TEST(GeoLocation, TwoStatesHavePrivacyRulesOfTheirOwn)
{
    struct Case {
        const char* Country;
        const char* Region;
        bool HasRules;
    };
    const Case cases[] = {{"US", "California", true},  {"us", "VIRGINIA", true}, {"US", "Texas", false},
                          {"MX", "California", false}, {"US", "", false},        {"", "", false}};
    for (const auto& [country, region, hasRules] : cases) {
        LocationData data;
        data.countryCode = country;
        data.regionName = region;
        EXPECT_EQ(GeoLocationHelper::IsCCPAOrVDPL(data), hasRules) << country << " " << region;
    }
}

TEST(GeoLocation, AnAnswerBecomesTheTextThatTheServerKeeps)
{
    const LocationData data = LocationData::CreateFromJSON(
        R"({"status":"success","country":"United States","countryCode":"US","region":"CA","regionName":"California",
            "city":"Fresno","zip":93650})");
    EXPECT_EQ(data.ToString(), "United States|US|California|CA|Fresno|");
    EXPECT_EQ(LocationData::CreateFromString(data.ToString()).city, "Fresno");
    EXPECT_TRUE(GeoLocationHelper::IsCCPAOrVDPL(LocationData::CreateFromString("United States|US|California")));
    EXPECT_EQ(LocationData::CreateFromJSON("<html>busy</html>").ToString(), "|||||");
}

TEST(GeoLocation, IsAskedForOnceAndThenRemembered)
{
    const TestLog log;
    const LoopbackServer server([](const std::string&) {
        return LoopbackServer::Ok(R"({"country":"United States","countryCode":"US","regionName":"California"})");
    });
    Engine::World world;
    PlayerStorage::DeleteAll();
    const std::string file = Engine::Folders().Persistent + "/config.xml";
    ConfigurationData configuration;
    configuration.GeoLocationAdress = server.Address("");
    configuration.GeoLocationKey = "k3y";
    ConfigurationData::SaveData(file, configuration);
    ProjectConfiguration::Instance() = ProjectConfiguration();

    std::vector<std::string> regions;
    const Engine::Action<const LocationData&> listener = [&](const LocationData& data) {
        regions.push_back(data.regionName);
    };
    GeoLocationHelper::OnLocationReceived().Add(listener);
    GeoLocationHelper::GetOrRequstLocation();
    WaitUntil([&] { return !regions.empty(); }, [&] { world.Step(0.002f); });
    GeoLocationHelper::GetOrRequstLocation();
    GeoLocationHelper::OnLocationReceived().Remove(listener);
    EXPECT_EQ(regions, (std::vector<std::string>{"California", "California"}));
    ASSERT_EQ(server.Requests().size(), 1u);
    EXPECT_TRUE(server.Requests().front().starts_with("GET /json/?key=k3y HTTP/1.1"));
    EXPECT_EQ(log.Text().find("k3y"), std::string::npos);

    Engine::DeleteFile(file);
    ProjectConfiguration::Instance() = ProjectConfiguration();
}
