#pragma once

#include "engine/core/dates.h"

#include <string>

namespace nightlatch {

/// A message of the device that calls the player back. Without icons it has those of the game.
struct LocalNotification
{
    std::string Title, Text; // in the player's language
    engine::DateTime FireTime;
    std::string SmallIcon = "", LargeIcon = "";
};

/// Messages that the device shows at some time, whether or not the game runs.
class INotificationManager
{
public:
    virtual ~INotificationManager() = default;

    virtual bool IsAvailable() const = 0;
    /// On one of the NotificationChannels. Returns its id, or -1 where there are no notifications.
    virtual int Send(const std::string& channelId, const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
};

} // namespace nightlatch
