#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/DateTime.h"

namespace Engine {

struct NotificationChannel {
    std::string Id;
    std::string Name;
    std::string Description;
    int Importance = 3; ///< The importance goes from 0 for none to 5 for the highest.
};

/// A reminder that the system shows when its time has come, also while the game is closed.
struct Notification {
    std::string Title;
    std::string Text;
    std::string SmallIcon;
    std::string LargeIcon;
    Engine::Color Color;
    bool BigText = false;
    std::string IntentData; ///< This text is handed to the game that the notification opened.
    DateTime FireTime; ///< The local time.
};

/// The system's notification service. A desktop has none that outlives the program: there it keeps the schedule and
/// shows nothing.
class Notifications final {
public:
    struct Entry {
        int Id = 0;
        std::string ChannelId;
        Engine::Notification Notification;
    };

    void RegisterChannel(NotificationChannel channel);
    /// Schedules a notification and gives its id, which is never 0.
    int Schedule(Notification notification, std::string channelId);
    /// Takes back a notification, whether it is scheduled or on show.
    void Cancel(int id);
    void CancelAll() { _scheduled.clear(); }

    const std::vector<NotificationChannel>& Channels() const { return _channels; }
    const std::vector<Entry>& Scheduled() const { return _scheduled; }

    /// The intent data of the notification that opened the game, if one did.
    std::optional<std::string> OpenedBy;

    static Notifications& Shared();

private:
    std::vector<NotificationChannel> _channels;
    std::vector<Entry> _scheduled;
    int _lastId = 0;
};

} // namespace Engine
