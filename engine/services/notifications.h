#pragma once

#include "engine/core/dates.h"
#include "engine/core/task.h"

#include <string>

namespace engine {

/// Messages that the device shows beside the program.
class Notifications
{
public:
    virtual ~Notifications() = default;

    /// Whether the player allows them; he may be asked.
    virtual Task<bool> askPermission() = 0;

    struct Channel
    {
        std::string id, name, description;
        int importance = 3; // 0 none, 2 low, 3 normal, 4 high
        bool bypassesQuiet = false, showsBadge = true, lights = false, vibrates = true;
    };
    virtual void addChannel(const Channel& channel) = 0;

    struct Message
    {
        std::string title, text, smallIcon, largeIcon;
        DateTime time; // local
    };
    /// Returns its id.
    virtual int schedule(const std::string& channel, const Message& message) = 0;
    /// Nothing happens when it was shown already.
    virtual void cancel(int id) = 0;
};

} // namespace engine
