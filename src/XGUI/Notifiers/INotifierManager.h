#pragma once

#include "Database/ModelPtr.h"

#include <string>

namespace nightlatch {

class Notification;

/// An element that can carry a badge.
class INotifier
{
public:
    virtual ~INotifier() = default;
    /// There may be something new for it, or no longer.
    virtual void Refresh() = 0;
};

/// Knows what is new for the player. Each new thing has the path of the element that leads to it: while
/// "HUD/Phone/Missions" is new, that element has a badge, and so has "HUD/Phone", through which one gets there.
///
/// Whoever cannot have it injected fires ShowUINotification and HideUINotification.
class INotifierManager
{
public:
    virtual ~INotifierManager() = default;

    virtual void Notify(const std::string& identifier) = 0;
    virtual void Hide(const std::string& identifier) = 0;
    /// What is new there or further on that path; none if nothing is.
    virtual ModelPtr<Notification> IsActive(const std::string& identifier) const = 0;

    /// From now on it hears of changes. One that is destroyed goes by itself.
    virtual void Register(INotifier& notifier) = 0;
};

} // namespace nightlatch
