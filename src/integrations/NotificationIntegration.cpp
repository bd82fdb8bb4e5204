#include "integrations/NotificationIntegration.h"

#include <algorithm>
#include <iterator>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/device/Notifications.h"
#include "foundation/PlayerStorage.h"
#include "model/chests/WinChests.h"

using Engine::Clock;
using Engine::Notifications;

namespace Client {

namespace {

constexpr const char* DEFAULT_CHANEL_ID = "channel_id";
constexpr int64_t SHORTEST_DELAY = 60;
constexpr int64_t HOUR = 3600;

// These reminders are planned anew whenever something changes.
constexpr int32_t funs72h = 200;
constexpr int32_t chest_ended = 400;

/// A reminder that opens the game hands it one of these names. Each stands for reminders that waited less than its
/// number of seconds.
struct Group {
    int64_t Below;
    const char* Id;
};
constexpr Group GROUPS[] = {
    {25 * HOUR, "other_time"}, {72 * HOUR, "25h"}, {7 * 24 * HOUR, "3d"}, {14 * 24 * HOUR, "other_time"}};

std::string GroupIdOf(int64_t seconds)
{
    const auto group = std::ranges::find_if(GROUPS, [=](const Group& row) { return seconds < row.Below; });
    return group == std::end(GROUPS) ? "2w" : group->Id;
}

} // namespace

NotificationIntegration::NotificationIntegration()
    : _logger(ProjectConfiguration::Instance().CreateLogger(*this))
{
    Notifications::Shared().RegisterChannel({DEFAULT_CHANEL_ID, "Default Channel", "Generic notifications", 3});
}

void NotificationIntegration::Start(IPlayerData& playerData, bool isNewPlayer)
{
    Stop();
    _playerData = &playerData;
    if (ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer)
        Schedule({"DEBUG ONLY title", "test text", SHORTEST_DELAY + 1});
    if (isNewPlayer)
        Schedule({Localization::GetTranslation("NotificationQuestsAvailable"),
                  Localization::GetTranslation("NotificationEnjoyMatchesAndCompleteQuests"), 3 * HOUR});
    _activeNotification[funs72h] = {Localization::GetTranslation("NotificationFollowersMissYou"),
                                    Localization::GetTranslation("NotificationYourFollowers"), 72 * HOUR};
    Bind(_subscriptions, playerData.WinChestList(), [this](const auto&) { UpdateChestNotification(); });
}

void NotificationIntegration::Stop()
{
    _subscriptions.Clear();
    _playerData = nullptr;
    Notifications::Shared().CancelAll();
    _activeNotification.clear();
    _scheduledIds.clear();
}

void NotificationIntegration::UpdateChestNotification()
{
    const auto now = static_cast<int32_t>(Clock::UnixSeconds());
    const PlayerData::WinChests& chests = _playerData->WinChestList().Get();
    const auto unlocking = std::ranges::find_if(
        chests, [=](const auto& chest) { return chest && chest->OpenDate() && !chest->Opened(now); });
    if (unlocking == chests.end())
        _activeNotification.erase(chest_ended);
    else
        _activeNotification[chest_ended] = {Localization::GetTranslation("NotificationUnlockFinished"),
                                            Localization::GetTranslation("NotificationOpenYourBoxNow"),
                                            *(*unlocking)->OpenDate() - now};
    RescheduleAll();
}

void NotificationIntegration::RescheduleAll()
{
    for (const auto& [key, id] : _scheduledIds)
        Notifications::Shared().Cancel(id);
    _scheduledIds.clear();
    for (const auto& [key, info] : _activeNotification)
        if (const int id = Schedule(info))
            _scheduledIds[key] = id;
}

int NotificationIntegration::Schedule(const NotificationInfo& info) const
{
    if (info.TimeinSec < SHORTEST_DELAY) {
        _logger.LogWarning("Time to show notification {0} less then 60s. Discard", info.Title);
        return 0;
    }
    const int id = Notifications::Shared().Schedule(
        {.Title = info.Title,
         .Text = info.Text,
         .SmallIcon = "notification_icon",
         .LargeIcon = "notification_icon",
         .Color = Engine::Color{1.0f, 68.0f / 255.0f, 68.0f / 255.0f, 1.0f},
         .BigText = true,
         .IntentData = GroupIdOf(info.TimeinSec),
         .FireTime = Clock::LocalNow() + Engine::TimeSpan(info.TimeinSec * Engine::TimeSpan::TICKS_PER_SECOND)},
        DEFAULT_CHANEL_ID);
    _logger.LogInfo("ScheduleNotification id {0} text {1}", id, info.Text);
    return id;
}

void NotificationIntegration::CheckRecevedNotification() const
{
    if (const auto& intent = Notifications::Shared().OpenedBy)
        _logger.LogInfo("The game was opened by a notification: {0}", *intent);
}

void NotificationIntegration::RequestNotificationAccess(Engine::Action<> onComplete)
{
    PlayerStorage::SetBool(Vocabulary::LOCAL_NOTIFICATION_REQUESTED_VALUE, true);
    onComplete();
}

void NotificationIntegration::OnUserModeChanged(DebugMode newMode)
{
    _logger.UpdateLoggingLevel(newMode == DebugMode::user ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
}

} // namespace Client
