#include "integrations/ClientAnalyticHelper.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"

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
