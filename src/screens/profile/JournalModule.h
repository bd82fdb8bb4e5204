#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "engine/base/Text.h"
#include "foundation/BindType.h"
#include "foundation/ConsoleCommands.h"

namespace Shared::Messages {
struct ShortPlayerData;
namespace Configs {
struct JournalFakeEvent;
struct JournalFakeEventsConfig;
struct ProfileFeedVisualConfig;
} // namespace Configs
namespace NewsFeed::Requests {
struct GetProfileFeedResponse;
}
} // namespace Shared::Messages

namespace Client {

enum class JournalNewsType : int32_t { ProfileView, GlobalStatistic, GlobalInventory, FakeNews };

struct JournalNews {
    Engine::Text NewsId;
    int32_t Timestamp = 0; ///< The Unix time in seconds. No two pieces of news have the same.
    std::string Message;
    JournalNewsType Type{};
    /// The player whom the news is about. It is null when it is about nobody.
    std::shared_ptr<Shared::Messages::ShortPlayerData> PlayerData;
};

/// The news of the player's profile: who looked at it, what others have reached, what a season has left behind, and
/// between them what the phone makes up. It lives as long as the client; the device remembers what was seen and made
/// up.
class JournalModule final : public Engine::Object {
public:
    static constexpr int32_t JOURNAL_MM_UPDATE_TIME_IN_SECONDS = 60;
    static constexpr int32_t PROFILE_VIEWVING_SEND_INTERVAL_IN_SECONDS = 300;
    static constexpr int32_t REQUESTED_PAGE_SIZE = 20;
    static constexpr size_t JOURNAL_MAX_NEWS_COUNT = 20;

    Engine::Event<> OnNewsUpdated;

    JournalModule(IPlayerData& playerData, Network::NetworkLayer& networkLayer, const EntityTemplatesHolder& templates);

    /// Gives the news, the latest first.
    const std::vector<JournalNews>& News() const { return _news; }
    /// Answers whether there is news that was not seen. Its listeners are called for all news, also when the answer
    /// stays the same.
    const IReadOnlyBindType<bool>& HasUnviewedNews() const { return _hasUnviewedNews; }

    /// Sets the module up. It has to be called with the configs of each login.
    void Setup();
    /// Checks for news. It has to be called at each start of the main menu.
    void CheckNews();

    // Lets more news come from time to time, while the player looks at the home page.
    void StartListeningNews();
    void StopListeningNews();
    /// Gives the news that have come since the page was opened or this was last called, the latest first.
    std::vector<JournalNews> ClaimUnviewedMessages();

    void MarkAllMessagesAsViewed();
    /// Tells the server whose profile was opened.
    void TrackProfileViewing(const Engine::Text& profileId);

private:
    using FakeEvent = Shared::Messages::Configs::JournalFakeEvent;
    using Feed = Shared::Messages::NewsFeed::Requests::GetProfileFeedResponse;

    void LoadShowedFakeNews();
    void RequestNews();
    void OnFeedReceived(const std::shared_ptr<Feed>& response);
    void AddAchievements(const Feed& feed, std::vector<JournalNews>& added) const;
    void AddProfileViews(const Feed& feed, std::vector<JournalNews>& added) const;
    void AddRewardsOfLastSeason(std::vector<JournalNews>& added) const;
    std::string DescribeAchievement(const Engine::Text& templateId, const Engine::Text& nick) const;
    bool IsKnown(int32_t timestamp) const;
    void ApplyNews();

    int32_t NextFakeNewsTime() const;
    /// Plans the next made-up news after one more interval.
    void SetNextFakeNewsTime();
    int32_t IntervalInSeconds() const;
    std::shared_ptr<FakeEvent> FindFakeEvent(const Engine::Text& id) const;
    void AddFakeNews();
    void AddFakeNewsInTime();

    void ShowFakeNewsForTest();
    void ShowAchievementForTest();

    IPlayerData& _playerData;
    Network::NetworkLayer& _networkLayer;
    const EntityTemplatesHolder& _templates;
    std::shared_ptr<Shared::Messages::Configs::JournalFakeEventsConfig> _fakeEventsConfig;
    std::shared_ptr<Shared::Messages::Configs::ProfileFeedVisualConfig> _visualConfig;

    std::vector<JournalNews> _news;
    std::vector<JournalNews> _unviewedNews;
    std::vector<int32_t> _viewedNewsTimestamps;
    BindType<bool> _hasUnviewedNews;
    /// The time when news was last asked for. It is -1 while the player does not look at the home page.
    int32_t _lastTimeNewsClaimedTimestamp = -1;

    /// The ids of the made-up news that were shown. None comes twice before all have come.
    std::vector<std::string> _showedFakeNews;
    std::vector<int32_t> _showedFakeNewsTimestamps;
    /// The times when each player's profile was last reported to the server.
    Engine::Map<Engine::Text, int32_t> _profileViewvingMap;

    ConsoleCommands _consoleCommands;
    std::vector<Engine::Text> _fakeEventIdsForTest;
    std::vector<Engine::Text> _achievementIdsForTest;
};

} // namespace Client
