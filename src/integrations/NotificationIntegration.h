#pragma once

#include <map>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

/// Reminders that the phone shows while the game is closed: that the followers miss the player, that a box is open and,
/// for a new player, that quests wait. Each visit plans them anew.
class NotificationIntegration final : public Engine::Object {
public:
    NotificationIntegration();

    /// After each login.
    void Start(IPlayerData& playerData, bool isNewPlayer);
    void Stop();
    /// Tells of the reminder that opened the game.
    void CheckRecevedNotification() const;
    /// Remembers that the player was asked.
    void RequestNotificationAccess(Engine::Action<> onComplete = {});
    void OnUserModeChanged(DebugMode newMode);

private:
    struct NotificationInfo {
        std::string Title;
        std::string Text;
        int64_t TimeinSec = 0; ///< from the moment of planning
    };

    void UpdateChestNotification();
    void RescheduleAll();
    /// What the phone calls it; 0 when it would come too soon to be worth it.
    int Schedule(const NotificationInfo& info) const;

    Logger _logger;
    IPlayerData* _playerData = nullptr; ///< between start and stop
    std::map<int32_t, NotificationInfo> _activeNotification; ///< by the numbers below
    std::map<int32_t, int> _scheduledIds; ///< what the phone calls them
    Engine::Subscriptions _subscriptions;
};

} // namespace Client
