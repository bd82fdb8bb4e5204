/*
 * Keeps the channels and the scheduled notifications in memory, in the order they were added.
 */
#include "engine/device/Notifications.h"

#include <algorithm>
#include <utility>

namespace Engine {

void Notifications::RegisterChannel(NotificationChannel channel)
{
    // A channel with a known id is replaced, and moves to the end.
    std::erase_if(_channels, [&](const NotificationChannel& known) { return known.Id == channel.Id; });
    _channels.push_back(std::move(channel));
}

int Notifications::Schedule(Notification notification, std::string channelId)
{
    // The counter rises before it is used, so the first id is 1.
    _scheduled.push_back({++_lastId, std::move(channelId), std::move(notification)});
    return _lastId;
}

void Notifications::Cancel(int id)
{
    std::erase_if(_scheduled, [id](const Entry& entry) { return entry.Id == id; });
}

Notifications& Notifications::Shared()
{
    static Notifications shared;
    return shared;
}

} // namespace Engine
