#pragma once

#include <map>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

/// Plans the reminders that the phone shows while the game is closed: that the followers miss the player, that a box is
/// open and, for a new player, that quests wait. Each visit plans them anew.
class NotificationIntegration final : public Engine::Object {
public:
    NotificationIntegration();

    /// Plans the reminders after each login.
    void Start(IPlayerData& playerData, bool isNewPlayer);
    void Stop();
    /// Tells analytics of the reminder that opened the game.
    void CheckRecevedNotification() const;
    /// Notes that the player was asked.
    void RequestNotificationAccess(Engine::Action<> onComplete = {});
    void OnUserModeChanged(DebugMode newMode);

private:
    struct NotificationInfo {
        std::string Title;
        std::string Text;
        int64_t TimeinSec = 0; ///< The seconds from the moment of planning.
    };

    void UpdateChestNotification();
    void RescheduleAll();
    /// Hands a reminder to the phone and gives the phone's id for it, or 0 when it would come too soon to be worth it.
    int Schedule(const NotificationInfo& info) const;

    Logger _logger;
    IPlayerData* _playerData = nullptr; ///< The player's data, between `Start` and `Stop`.
    std::map<int32_t, NotificationInfo> _activeNotification; ///< The planned reminders by their numbers.
    std::map<int32_t, int> _scheduledIds; ///< The phone's ids of the reminders by their numbers.
    Engine::Subscriptions _subscriptions;
};

} // namespace Client
