#include "integrations/GeoLocationHelper.h"

#include <gtest/gtest.h>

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
