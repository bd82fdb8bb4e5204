#pragma once

#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

/// Reminders that the phone shows while the game is closed. None are planned.
class NotificationIntegration final : public Engine::Object {
public:
    void Start(IPlayerData& /*playerData*/, QuestModule& /*questModule*/, bool /*isNewPlayer*/) {}
    void Stop() {}
    void CheckRecevedNotification() {}
    /// Remembers that the player was asked.
    void RequestNotificationAccess(Engine::Action<> onComplete = {});
    void OnUserModeChanged(DebugMode /*newMode*/) {}
};

} // namespace Client
