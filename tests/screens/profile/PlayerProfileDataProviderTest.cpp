/*
 * Checks how the profile provider fills up a small rack, keeps profiles that it has seen by player
 * id, and follows the player's own data while his profile is shown. The provider is set up either
 * with the full data of a rival, which Rival builds, or with an id alone, which works for the
 * player's own id. Each test has its own Profiles, so no cached profile passes from one test to
 * the next.
 */
#include "screens/profile/PlayerProfileDataProvider.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/scene/World.h"
#include "model/leagues/LeagueSeason.h"
#include "model/player/PlayerComponents.h"
#include "tests/foundation/TestLog.h"

using Client::PlayerProfileDataProvider;
using Shared::Messages::ShortPlayerData;

namespace {

// Player takes Templates and Provider takes Player, so the fields must stay in this order.
struct Profiles {
    TestLog Log;
    Engine::World World;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    PlayerProfileDataProvider Provider{Player};
};

// Builds a player whose nick equals the id, with balls "ball_0", "ball_1" and so on. Both lists of
// the rack get the same balls in the same order. The rack is filled without being made here, so
// new data must bring one along, whereas Stat is made by hand.
ShortPlayerData Rival(const std::string& id, int balls)
{
    ShortPlayerData data;
    data.PlayerId = id;
    data.Nick = id;
    data.Stat = std::make_shared<ShortPlayerData::ShortPlayerDataStat>();
    for (int i = 0; i < balls; ++i) {
        const auto ball = std::make_shared<ShortPlayerData::PlayerRackspotState::MatchBallState>();
        ball->BallTemplateId = "ball_" + std::to_string(i);
        ball->Level = 3;
        data.Rackspot->BallsState.push_back(ball);
        data.Rackspot->InitialBallsState.push_back(ball->BallTemplateId);
    }
    return data;
}

} // namespace

TEST(PlayerProfileDataProvider, CompletesARackThatIsTooSmall)
{
    struct Case {
        const char* Id;
        int Balls;
        int Shown;
    };
    Profiles profiles;
    // A rack of three is filled up to seven with four "newbie_1" balls behind the player's own,
    // and an empty one gets seven. Six balls are enough and stay six.
    for (const auto& [id, balls, shown] : {Case{"none", 0, 7}, Case{"three", 3, 7}, Case{"six", 6, 6}}) {
        SCOPED_TRACE(id);
        profiles.Provider.Setup(Rival(id, balls));
        const auto& list = profiles.Provider.Profile().Balls;
        // The count is asserted first, since the loop below reads that many places of the list.
        ASSERT_EQ(list.Count(), shown);
        for (int i = 0; i < shown; ++i)
            EXPECT_EQ(list[static_cast<size_t>(i)].TemplateID == "newbie_1", i >= balls);
    }
}

TEST(PlayerProfileDataProvider, RemembersTheLatestFifty)
{
    Profiles profiles;
    // Gives the views that are shown after a setup. An old number tells that the profile came from
    // the cache, a new one that the given data was used.
    const auto viewsOf = [&](const char* id, int64_t views) {
        ShortPlayerData data = Rival(id, 6);
        data.ProfileViews = views;
        profiles.Provider.Setup(data);
        return profiles.Provider.Profile().ProfileViews;
    };
    EXPECT_EQ(viewsOf("first", 10), 10);
    EXPECT_EQ(viewsOf("first", 20), 10) << "as it was seen first";
    EXPECT_EQ(viewsOf("", 10), 10);
    EXPECT_EQ(viewsOf("", 20), 20) << "nobody in particular";
    // As many other players as the cache can hold push out "first", so its next setup shows the
    // new 20 and not the remembered 10.
    for (int i = 0; i < PlayerProfileDataProvider::MAX_CACHE_COUNT; ++i)
        profiles.Provider.Setup(Rival("other" + std::to_string(i), 6));
    EXPECT_EQ(viewsOf("first", 20), 20);
}

TEST(PlayerProfileDataProvider, FollowsThePlayersOwnNameUntilItIsCleared)
{
    Profiles profiles;
    profiles.Player.SetPlayerVisual("Kim", "avatar_1");
    ASSERT_TRUE(profiles.Provider.Setup(profiles.Player.PlayerId().Get()));
    // Setup is not called again here, so the new name can reach Nick only if the provider listens
    // to the player's data.
    profiles.Player.SetPlayerVisual("King Kim", "");
    EXPECT_EQ(profiles.Provider.Nick().Get(), "King Kim");
    const auto leagues = std::make_shared<Shared::Messages::Models::PlayerSharedLeagues>();
    leagues->CurrentLeagueInfo = std::make_shared<Shared::Messages::Leagues::LeagueInfo>();
    leagues->CurrentLeagueInfo->LeagueId = "league_2";
    profiles.Player.UpdateComponents({leagues});
    EXPECT_EQ(profiles.Provider.CurrentLeagueId().Get(), "league_2") << "a week has ended meanwhile";
    // Clear ends the listening but keeps the last value: the nick stays "King Kim" when the player
    // is renamed.
    profiles.Provider.Clear();
    profiles.Player.SetPlayerVisual("Queen Kim", "");
    EXPECT_EQ(profiles.Provider.Nick().Get(), "King Kim");
    EXPECT_FALSE(profiles.Provider.Setup("somebody")) << "only the player's own is known by its id";
}
