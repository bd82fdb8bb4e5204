/*
 * Gathers the player's journal from the server's feed, from made-up events in the config and from
 * uncollected rewards of the last season. All of it ends up in one list, and ApplyNews sorts it,
 * cuts it, works out what is unviewed and tells the listeners. Setup has to run first, as it loads
 * the configs and the stored state. On the home page, StartListeningNews repeats the requests and
 * plans made-up news until StopListeningNews, while ClaimUnviewedMessages hands out what is new.
 * Seconds, not ids, decide whether news is known or viewed.
 */
#include "screens/profile/JournalModule.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "model/match/ShortPlayerData.h"
#include "model/profile/Achievements.h"
#include "model/profile/ProfileFeed.h"
#include "model/season/SeasonPass.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/RewardLook.h"

using Engine::Text;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::NewsFeed::Requests;
using UISystem::RewardKind;

namespace Client {

namespace {

// One id for all profile views, which are told apart by their time.
constexpr const char* PROFILE_VIEW_ID = "ProfileView";
// Stands in the texts of achievements where the nick belongs.
constexpr std::string_view PLAYER_PLACE = "<PLAYER>";
constexpr int32_t SECONDS_PER_MINUTE = 60;

std::vector<int32_t> LoadNumbers(std::string_view key)
{
    std::vector<int32_t> numbers;
    // Entries that are not numbers are skipped: 12, x, 7 becomes 12, 7.
    for (const std::string& text : PlayerStorage::GetList(key))
        if (const auto number = Engine::ParseInt(text))
            numbers.push_back(*number);
    return numbers;
}

void SaveNumbers(std::string_view key, const std::vector<int32_t>& numbers)
{
    std::vector<std::string> texts;
    for (const int32_t number : numbers)
        texts.push_back(std::to_string(number));
    PlayerStorage::SetList(key, texts, /*saveImmediately=*/true);
}

// An empty store leaves the list as it is, so a repeated Setup does not lose what is in memory.
template <class T>
void TakeIfAny(std::vector<T>& list, std::vector<T> stored)
{
    if (!stored.empty())
        list = std::move(stored);
}

JournalNews MakeFakeNews(const JournalFakeEvent& event, int32_t timestamp)
{
    // The event's value is the key of a text, and no player belongs to such news.
    return {event.Id, timestamp, Localization::GetTranslation(event.Value).Str(), JournalNewsType::FakeNews, nullptr};
}

/// What the game calls rewards of this kind.
Vocabulary::Key KeyOf(RewardKind kind)
{
    switch (kind) {
    case RewardKind::Silver:
        return Vocabulary::SILVER_LOC_KEY;
    case RewardKind::Gold:
        return Vocabulary::GOLD_LOC_KEY;
    case RewardKind::Chest:
        return "ShopBoxes";
    // Both kinds share a name, so their amounts end up in one sum.
    case RewardKind::Booster:
    case RewardKind::BoosterPack:
        return "ShopConsumables";
    // Also catches RewardKind::None, which the caller has to sort out beforehand.
    default:
        return "ShopCards";
    }
}

/// Takes any one out of the list, which is filled anew when it is empty.
template <class Refill>
Text TakeOne(std::vector<Text>& ids, const Refill& refill)
{
    if (ids.empty())
        refill(ids);
    // The refill may find nothing, and then the caller gets an empty id.
    if (ids.empty())
        return "";
    const auto taken = ids.begin() + Engine::Random::Shared().Below(static_cast<int>(ids.size()));
    Text id = *taken;
    // Removing the id lets the others have their turn before the list is filled again.
    ids.erase(taken);
    return id;
}

} // namespace

// Only registers the handler and the commands. Until Setup has loaded the configs, achievements in
// a feed have no description and are left out.
JournalModule::JournalModule(IPlayerData& playerData, Network::NetworkLayer& networkLayer,
                             const EntityTemplatesHolder& templates)
    : _playerData(playerData)
    , _networkLayer(networkLayer)
    , _templates(templates)
{
    networkLayer.RegisterHandler<GetProfileFeedResponse>({*this, &JournalModule::OnFeedReceived});
    _consoleCommands.Add("TestFakeNews", "Show one of fake news", {*this, &JournalModule::ShowFakeNewsForTest});
    _consoleCommands.Add("TestAchievementNews", "Show one of achievement news",
                         {*this, &JournalModule::ShowAchievementForTest});
}

void JournalModule::Setup()
{
    // The list is built anew; news from the server comes back with the next feed.
    _news.clear();
    _fakeEventsConfig = ConfigLocator::GetTypedConfig<JournalFakeEventsConfig>();
    _visualConfig = ConfigLocator::GetTypedConfig<ProfileFeedVisualConfig>();
    TakeIfAny(_viewedNewsTimestamps, LoadNumbers(Vocabulary::JOURNAL_VIEWED_NEWS));
    LoadShowedFakeNews();
    // Has to follow both loads, since it compares the news with the viewed times.
    ApplyNews();
    // A time that is further away than one interval was stored while the clock was ahead.
    if (const int32_t next = NextFakeNewsTime(); next < 0 || next > TimeHelper::UnixNow() + IntervalInSeconds())
        SetNextFakeNewsTime();
    _consoleCommands.AddToConsole();
}

void JournalModule::LoadShowedFakeNews()
{
    TakeIfAny(_showedFakeNews, PlayerStorage::GetList(Vocabulary::JOURNAL_SHOWED_FAKE_NEWS));
    TakeIfAny(_showedFakeNewsTimestamps, LoadNumbers(Vocabulary::JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS));
    // The two lists are paired by index, and the shorter one sets the end: three ids with two
    // times give two pieces of news.
    for (size_t i = 0; i < std::min(_showedFakeNews.size(), _showedFakeNewsTimestamps.size()); ++i) {
        const Text id = _showedFakeNews[i];
        const auto event = FindFakeEvent(id);
        // Skips an event that has left the config and one that is already in the list.
        if (event && std::ranges::find(_news, id, &JournalNews::NewsId) == _news.end())
            _news.push_back(MakeFakeNews(*event, _showedFakeNewsTimestamps[i]));
    }
}

// --- From the server

void JournalModule::RequestNews()
{
    const auto request = std::make_shared<GetProfileFeedRequest>();
    request->PageSize = REQUESTED_PAGE_SIZE;
    // The answer arrives in OnFeedReceived.
    _networkLayer.Ask(request);
}

void JournalModule::OnFeedReceived(const std::shared_ptr<GetProfileFeedResponse>& response)
{
    // The feed may hold several news of the same second.
    std::vector<JournalNews> added;
    // Collected apart from the list, because IsKnown searches that list: added directly, the first
    // of two news of one second would make the second one look known.
    AddAchievements(*response, added);
    AddProfileViews(*response, added);
    AddRewardsOfLastSeason(added);
    std::ranges::move(added, std::back_inserter(_news));
    ApplyNews();
}

// Compares only the second, whatever the type of the news, so a feed that repeats older entries
// adds nothing twice.
bool JournalModule::IsKnown(int32_t timestamp) const
{
    return std::ranges::find(_news, timestamp, &JournalNews::Timestamp) != _news.end();
}

// Returns an empty text for an achievement without a visual, which tells AddAchievements to leave
// it out.
std::string JournalModule::DescribeAchievement(const Text& templateId, const Text& nick) const
{
    const auto visual = _visualConfig
        ? FindBy(_visualConfig->AchievementVisuals, &AchievementVisual::AchievementTemplateId, templateId)
        : nullptr;
    if (!visual)
        return {};
    std::string text = Localization::GetTranslation(visual->Description).Str();
    // Without a translation the key itself is shown.
    if (text.empty())
        return visual->Description.Str();
    // The search goes on behind the inserted nick, so a nick that contains the placeholder cannot
    // loop forever. With the nick Ann at the start of the text, it continues at 3. An empty nick
    // leaves the place unchanged, but the text gets shorter, so the loop still ends.
    for (size_t place = 0; (place = text.find(PLAYER_PLACE, place)) != std::string::npos; place += nick.size())
        text.replace(place, PLAYER_PLACE.size(), nick.Str());
    return text;
}

void JournalModule::AddAchievements(const Feed& feed, std::vector<JournalNews>& added) const
{
    for (const auto& achievement : feed.Feed) {
        if (!achievement || IsKnown(achievement->Timestamp))
            continue;
        // A missing profile counts as an empty nick.
        std::string message = DescribeAchievement(achievement->AchievementId,
                                                  achievement->Profile ? achievement->Profile->Nick : Text(""));
        if (message.empty())
            continue; // This client does not know the event.
        const bool isItem = achievement->AchievementType == AchievementType::Inventory;
        added.push_back({achievement->AchievementId, achievement->Timestamp, std::move(message),
                         isItem ? JournalNewsType::GlobalInventory : JournalNewsType::GlobalStatistic,
                         achievement->Profile});
    }
}

void JournalModule::AddProfileViews(const Feed& feed, std::vector<JournalNews>& added) const
{
    for (const auto& event : feed.Events) {
        if (!event || IsKnown(event->Timestamp))
            continue;
        JournalNews view{PROFILE_VIEW_ID, event->Timestamp, {}, JournalNewsType::ProfileView, nullptr};
        // Several views, say 3, become one message with the number and no player. Otherwise the
        // message names the one viewer, or a default if the nick is not known.
        if (event->TotalEventsCount > 1) {
            view.Message = Localization::Format(Vocabulary::MANY_PLAYERS_VIEW_PROFILE_FORMAT, event->TotalEventsCount);
        } else {
            view.PlayerData = event->PlayerInfo;
            view.Message = Localization::Format(
                Vocabulary::ONE_PLAYER_VIEW_PROFILE_FORMAT,
                Game::Constants::NickOrDefault(view.PlayerData ? view.PlayerData->Nick : Engine::Text()));
        }
        added.push_back(std::move(view));
    }
}

/// The server gives by itself what was won and not collected, and leaves it marked in the season.
void JournalModule::AddRewardsOfLastSeason(std::vector<JournalNews>& added) const
{
    const auto& line = _playerData.RewardLine().Get();
    const auto season = line ? line->PreviousSeason : nullptr;
    // The season's end serves as the time of the news, so the same season is not added again while
    // its news is in the list.
    if (!season || IsKnown(season->ExpireTimestamp))
        return;
    // Keyed by the translated name, so rewards with the same name are added up.
    Engine::Map<Text, uint64_t> amounts; // The amounts by kind of news.
    const auto add = [&](const std::shared_ptr<RewardLine::RewardSlot>& slot) {
        // Only rewards marked as not received are counted.
        if (!slot || slot->Status != RewardLine::RewardStatus::NotReceived)
            return;
        const auto look =
            UISystem::RewardLook::Of(_templates, _playerData.LastUnlockerRoomId().Get(), slot->RewardEnitityId);
        // A reward without an amount counts as one: amount 0 with count 3 adds 3, and amount 50
        // with count 2 adds 100.
        if (look.Kind != RewardKind::None)
            amounts[Localization::GetTranslation(KeyOf(look.Kind))] +=
                std::max<uint64_t>(look.Amount, 1) * slot->RewardCount;
    };
    for (const auto& item : season->RewardLine) {
        if (!item)
            continue;
        add(item->FreeRewardSlot);
        // The paid slots count only if the player had unlocked them.
        if (season->PaidRewardLineUnlocked)
            add(item->PaidRewardSlot);
    }
    std::string list;
    // Joins the sums with commas, in the manner of Gold 20, Silver 50.
    for (const auto& [name, amount] : amounts)
        list += (list.empty() ? "" : ", ") + Engine::Format("{0} {1:N0}", name, amount);
    // With nothing left uncollected there is no news at all.
    if (!list.empty())
        added.push_back({"SeasonRewards", season->ExpireTimestamp,
                         Localization::Format("JournalSeasonRewards", season->SeasonNumber, list),
                         JournalNewsType::GlobalInventory, nullptr});
}

void JournalModule::ApplyNews()
{
    // Newest first; news of the same second keeps its order.
    std::ranges::stable_sort(_news, std::greater(), &JournalNews::Timestamp);
    // Cutting after the sort drops the oldest news.
    if (_news.size() > JOURNAL_MAX_NEWS_COUNT)
        _news.resize(JOURNAL_MAX_NEWS_COUNT);
    _unviewedNews = _news;
    // News is viewed if its second is among the stored ones, so all news of that second counts as
    // viewed together.
    std::erase_if(_unviewedNews, [this](const JournalNews& news) {
        return std::ranges::find(_viewedNewsTimestamps, news.Timestamp) != _viewedNewsTimestamps.end();
    });
    _hasUnviewedNews.Set(!_unviewedNews.empty(), /*forced=*/true);
    // Raised last, when the list, the unviewed news and the flag agree with each other.
    OnNewsUpdated.Raise();
}

// --- Made up

int32_t JournalModule::NextFakeNewsTime() const
{
    // Gives -1 when no time was stored yet.
    return PlayerStorage::GetInt(Vocabulary::JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP, -1);
}

int32_t JournalModule::IntervalInSeconds() const
{
    constexpr int64_t LONGEST_IN_MINUTES = 60 * 24 * 365;
    const int64_t minutes = _fakeEventsConfig ? _fakeEventsConfig->ShowIntervalInMinutes : 0;
    // The clamp keeps the result between one minute and a year: 31,536,000 seconds at most, which
    // fits into int32_t. A missing config gives 60 seconds, and an interval of 30 minutes gives
    // 1800.
    return static_cast<int32_t>(std::clamp<int64_t>(minutes, 1, LONGEST_IN_MINUTES)) * SECONDS_PER_MINUTE;
}

void JournalModule::SetNextFakeNewsTime()
{
    // Saved at once, so that the wait goes on after a restart.
    PlayerStorage::SetInt(Vocabulary::JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP, TimeHelper::UnixNow() + IntervalInSeconds(),
                          /*saveImmediately=*/true);
}

std::shared_ptr<JournalFakeEvent> JournalModule::FindFakeEvent(const Text& id) const
{
    return _fakeEventsConfig ? FindBy(_fakeEventsConfig->Events, &JournalFakeEvent::Id, id) : nullptr;
}

void JournalModule::CheckNews()
{
    RequestNews();
    const int32_t next = NextFakeNewsTime();
    // Without a stored time, the first interval starts now and no news is made up yet.
    if (next < 1)
        SetNextFakeNewsTime();
    else if (TimeHelper::UnixNow() >= next)
        AddFakeNews();
}

void JournalModule::AddFakeNews()
{
    if (!_fakeEventsConfig || _fakeEventsConfig->Events.empty())
        return;
    std::vector<const FakeEvent*> candidates;
    // Null entries are left out here, so that they do not count in the comparison below.
    for (const auto& event : _fakeEventsConfig->Events)
        if (event)
            candidates.push_back(event.get());
    // Starts a new round once as many events were shown as there are: with three events, the
    // fourth call clears the list and may choose from all three again.
    if (_showedFakeNews.size() >= candidates.size()) {
        _showedFakeNews.clear();
        _showedFakeNewsTimestamps.clear();
    }
    // Leaves only the events that have not had their turn in this round.
    std::erase_if(candidates, [this](const FakeEvent* event) {
        return std::ranges::find(_showedFakeNews, event->Id.Str()) != _showedFakeNews.end();
    });
    if (candidates.empty())
        return;

    const FakeEvent& event = *Engine::Random::Shared().Pick(candidates);
    const int32_t now = TimeHelper::UnixNow();
    _showedFakeNews.push_back(event.Id.Str());
    // Added together with the id, since LoadShowedFakeNews pairs the two lists by index.
    _showedFakeNewsTimestamps.push_back(now);
    PlayerStorage::SetList(Vocabulary::JOURNAL_SHOWED_FAKE_NEWS, _showedFakeNews, /*saveImmediately=*/true);
    SaveNumbers(Vocabulary::JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS, _showedFakeNewsTimestamps);
    _news.push_back(MakeFakeNews(event, now));
    ApplyNews();
}

// Plans its own next call, so one start keeps the chain going until StopListeningNews removes it.
void JournalModule::AddFakeNewsInTime()
{
    AddFakeNews();
    SetNextFakeNewsTime();
    Director::Instance().StateScheduler().Schedule({*this, &JournalModule::AddFakeNewsInTime},
                                                   static_cast<float>(IntervalInSeconds()));
}

// --- The home page

void JournalModule::StartListeningNews()
{
    const int32_t now = TimeHelper::UnixNow();
    // Only news later than this moment will be claimed.
    _lastTimeNewsClaimedTimestamp = now;
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.ScheduleUpdate({*this, &JournalModule::RequestNews}, JOURNAL_MM_UPDATE_TIME_IN_SECONDS);
    const int32_t next = NextFakeNewsTime();
    // An overdue or missing time brings news at once, and otherwise the rest is waited for: at 940
    // with a next time of 1000, that is 60 seconds.
    if (next <= now)
        AddFakeNewsInTime();
    else
        scheduler.Schedule({*this, &JournalModule::AddFakeNewsInTime}, static_cast<float>(next - now));
}

void JournalModule::StopListeningNews()
{
    // Makes ClaimUnviewedMessages return nothing until listening starts again.
    _lastTimeNewsClaimedTimestamp = -1;
    // Takes away both the repeated request and the planned made-up news.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

// Gives out each span of time once: if the last claim was at 100 and it is now 160, news from 101
// to 160 is returned. The journal still keeps it as unviewed.
std::vector<JournalNews> JournalModule::ClaimUnviewedMessages()
{
    std::vector<JournalNews> claimed;
    if (_lastTimeNewsClaimedTimestamp <= 0)
        return claimed;
    const int32_t now = TimeHelper::UnixNow();
    for (const JournalNews& news : _unviewedNews)
        if (news.Timestamp > _lastTimeNewsClaimedTimestamp && news.Timestamp <= now) // The clock may have been ahead.
            claimed.push_back(news);
    // Later news stays behind this mark's reach until the clock has caught up with it, and a later
    // claim returns it.
    _lastTimeNewsClaimedTimestamp = now;
    return claimed;
}

// --- The profile

void JournalModule::MarkAllMessagesAsViewed()
{
    _unviewedNews.clear();
    // Rebuilt from the present list, so times of news that was cut off do not pile up in the
    // store.
    _viewedNewsTimestamps.clear();
    for (const JournalNews& news : _news)
        _viewedNewsTimestamps.push_back(news.Timestamp);
    SaveNumbers(Vocabulary::JOURNAL_VIEWED_NEWS, _viewedNewsTimestamps);
    _hasUnviewedNews.Set(false);
}

void JournalModule::TrackProfileViewing(const Text& profileId)
{
    const int32_t now = TimeHelper::UnixNow();
    // Neither an unknown profile nor the player's own is reported.
    if (profileId.empty() || profileId == _playerData.PlayerId().Get())
        return;
    const int32_t* last = _profileViewvingMap.Find(profileId);
    // Each profile has its own interval, so visiting a second one is reported even right after the
    // first.
    if (last && now - *last < PROFILE_VIEWVING_SEND_INTERVAL_IN_SECONDS)
        return;
    const auto request = std::make_shared<SendProfileViewedRequest>();
    request->ViewedProfileId = profileId;
    _networkLayer.Send(request);
    // Noted only when a request is sent, so repeated visits in between do not extend the wait.
    _profileViewvingMap[profileId] = now;
}

// --- For developers

void JournalModule::ShowFakeNewsForTest()
{
    // Draws from a list of its own and leaves the round of shown events and the next planned time
    // untouched.
    const Text id = TakeOne(_fakeEventIdsForTest, [this](std::vector<Text>& ids) {
        if (_fakeEventsConfig)
            for (const auto& event : _fakeEventsConfig->Events)
                if (event)
                    ids.push_back(event->Id);
    });
    if (const auto event = FindFakeEvent(id)) {
        _news.push_back(MakeFakeNews(*event, TimeHelper::UnixNow()));
        ApplyNews();
    }
}

void JournalModule::ShowAchievementForTest()
{
    const Text id = TakeOne(_achievementIdsForTest, [this](std::vector<Text>& ids) {
        if (_visualConfig)
            for (const auto& visual : _visualConfig->AchievementVisuals)
                if (visual)
                    ids.push_back(visual->AchievementTemplateId);
    });
    const auto& avatars = LocalConfigHolder::Default().VisualPlayerConfig->AvatarData;
    // An avatar is needed for the invented player, so without pictures nothing is shown.
    if (id.empty() || avatars.empty())
        return;
    const auto player = std::make_shared<ShortPlayerData>();
    player->Avatar = Engine::Random::Shared().Pick(avatars).ID;
    // Alternates the two types by the number of ids left: 5 left gives an item, 4 left a
    // statistic.
    const bool isItem = _achievementIdsForTest.size() % 2 == 1;
    _news.push_back({id, TimeHelper::UnixNow(), DescribeAchievement(id, ""),
                     isItem ? JournalNewsType::GlobalInventory : JournalNewsType::GlobalStatistic, player});
    ApplyNews();
}

} // namespace Client
