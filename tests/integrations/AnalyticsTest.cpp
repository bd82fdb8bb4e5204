#include "integrations/ClientAnalyticHelper.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "integrations/unused/AnalyticEventPayload.h"

using Client::AnalyticParameters;
using Client::ClientAnalyticHelper;

TEST(Analytics, TellOfEveryPlayerTheSame)
{
    AnalyticParameters ofNobody;
    ClientAnalyticHelper(nullptr, nullptr).FillBaseAnalyticParams(ofNobody);
    EXPECT_EQ(ofNobody.size(), 25u);
    EXPECT_EQ(ofNobody["player_id"], Client::AnalyticValue("-1"));
    EXPECT_EQ(ofNobody["status"], Client::AnalyticValue("NonPaying"));
    EXPECT_EQ(ofNobody["collected_gear_items"], Client::AnalyticValue(-1));

    Client::EntityTemplatesHolder templates;
    const Client::PlayerData player(templates);
    AnalyticParameters beforeLogin;
    ClientAnalyticHelper(&player, nullptr).FillBaseAnalyticParams(beforeLogin);
    EXPECT_EQ(beforeLogin.size(), ofNobody.size());
    EXPECT_EQ(beforeLogin["collected_gear_items"], Client::AnalyticValue(0));
}

TEST(Analytics, MilestonesGrowRarer)
{
    for (const int64_t milestone : {-1, 0, 20, 25, 60, 150, 600, 1500, 100000})
        EXPECT_TRUE(ClientAnalyticHelper::NeedTrackEventForValue(milestone)) << milestone;
    for (const int64_t other : {-2, 21, 55, 110, 100001})
        EXPECT_FALSE(ClientAnalyticHelper::NeedTrackEventForValue(other)) << other;
}

TEST(Analytics, TypedEventsAreTextsForTheStreamOfTheirKind)
{
    using namespace Orvel::Vesk::AnalyticEvents;
    LogEvent line;
    line.PlayerId = "p1";
    line.Message = "a \"strike\"";
    line.StreamName = "Trouble";
    const auto payload = AnalyticEventPayload::FromAnalyticEvent(line);
    EXPECT_EQ(payload.StreamName, "Trouble");
    EXPECT_EQ(payload.PartitionKey, "p1");
    EXPECT_EQ(payload.Data,
              R"({"EventId":"00000000-0000-0000-0000-000000000000","PlayerId":"p1",)"
              R"("Message":"a \"strike\""})");

    MetaEvent event;
    event.Charisma = 1.5;
    event.Status = Shared::Messages::Models::Status::NonPaying;
    const auto meta = AnalyticEventPayload::FromAnalyticEvent(event);
    EXPECT_EQ(meta.StreamName, "Meta");
    for (const char* part : {R"("Status":"NonPaying")", R"("Charisma":1.5)", R"("PlayerId":null)"})
        EXPECT_NE(meta.Data.find(part), std::string::npos) << part;
    EXPECT_EQ(AnalyticEventPayload::FromAnalyticEvent(MatchEvent()).StreamName, "Match");
}
