/*
 * Checks how the journal module turns profile feed responses into a list of news, and what it
 * remembers in the player storage. Responses are handed straight to the network layer as if they
 * had arrived, so no connection is needed. The storage outlives a Journal: a second Journal over
 * the same storage plays a restart, and tests that depend on what was viewed empty the storage
 * first.
 */
#include "screens/profile/JournalModule.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "model/match/ShortPlayerData.h"
#include "model/profile/ProfileFeed.h"
#include "network/NetworkLayer.h"
#include "tests/foundation/TestLog.h"

using namespace Shared::Messages;
using NewsFeed::Requests::GetProfileFeedResponse;

namespace {

// The order of the fields matters, as they are built from top to bottom: Player takes Templates,
// and Module takes Player, Network and Templates.
struct Journal {
    TestLog Log;
    Engine::World World;
    Network::NetworkLayer Network;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    Client::JournalModule Module{Player, Network, Templates};

    /// Tells that a number of players looked at the profile, one a second.
    void ReceiveViews(int first, int count)
    {
        const auto response = std::make_shared<GetProfileFeedResponse>();
        response->Events = Engine::EMPTY;
        for (int i = 0; i < count; ++i) {
            const auto event = std::make_shared<ProfileFeedEvent>();
            // The times rise by one second from the first, so 1000 and 25 give 1000 to 1024.
            event->Timestamp = first + i;
            event->TotalEventsCount = 2;
            response->Events.push_back(event);
        }
        Network.OnReceve(response);
    }
};

} // namespace

TEST(JournalModule, KeepsTheLatestNewsAndRemembersWhatWasSeen)
{
    PlayerStorage::DeleteAll();
    {
        // The inner scope ends this journal before the next one is made, so that nothing but the
        // storage links the two.
        Journal journal;
        journal.Module.Setup();
        EXPECT_FALSE(journal.Module.HasUnviewedNews().Get());
        journal.ReceiveViews(1000, 25);
        // The list holds the latest 20 of 1000 to 1024, which are 1005 to 1024. If the five
        // repeated views counted again, the oldest entry would be 1010.
        journal.ReceiveViews(1020, 5); // These views are known already.
        ASSERT_EQ(journal.Module.News().size(), 20u);
        EXPECT_EQ(journal.Module.News().front().Timestamp, 1024);
        EXPECT_EQ(journal.Module.News().back().Timestamp, 1005);
        EXPECT_TRUE(journal.Module.HasUnviewedNews().Get());
        EXPECT_TRUE(journal.Module.ClaimUnviewedMessages().empty()) << "nobody looks at the home page";
        journal.Module.MarkAllMessagesAsViewed();
        EXPECT_FALSE(journal.Module.HasUnviewedNews().Get());
    }
    Journal journal;
    journal.Module.Setup();
    // These views end at 1010 + 14 = 1024, the latest time that was marked as viewed. The single
    // view at 1025 is newer and counts as unviewed again.
    journal.ReceiveViews(1010, 15);
    EXPECT_FALSE(journal.Module.HasUnviewedNews().Get()) << "the same as before the restart";
    journal.ReceiveViews(1025, 1);
    EXPECT_TRUE(journal.Module.HasUnviewedNews().Get());
}

TEST(JournalModule, WaitsForNoTimeThatAWrongClockHasStored)
{
    constexpr int32_t DAY = 24 * 3600;
    const auto key = Client::Vocabulary::JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP;
    const auto now = static_cast<int32_t>(Engine::Clock::UnixSeconds());
    // The stored time lies 400 days ahead. Setup has to bring it to less than a day from now, or
    // the wait would last over a year.
    PlayerStorage::SetInt(key, now + 400 * DAY);
    Journal journal;
    journal.Module.Setup();
    EXPECT_LT(PlayerStorage::GetInt(key), now + DAY);
}

TEST(JournalModule, TellsOnceOfNewsFromADayThatAWrongClockHasShown)
{
    PlayerStorage::DeleteAll();
    Journal journal;
    journal.Module.Setup();
    const auto now = Engine::Clock::UtcNow();
    Engine::Clock::HoldWallClock(now);
    journal.Module.StartListeningNews();
    // The event is stamped 60 seconds after the held time. It is therefore held back twice at 0
    // hours, told at 2 hours, and not told again at 3 hours.
    journal.ReceiveViews(static_cast<int32_t>(Engine::Clock::UnixSeconds()) + 60, 1);
    std::vector<size_t> told;
    for (const int hours : {0, 0, 2, 3}) {
        Engine::Clock::HoldWallClock(now + Engine::TimeSpan::FromHours(hours));
        told.push_back(journal.Module.ClaimUnviewedMessages().size());
    }
    EXPECT_EQ(told, (std::vector<size_t>{0, 0, 1, 0}));
    // The held clock is shared by the whole process, so it must be released before other tests
    // run.
    Engine::Clock::Reset();
}
