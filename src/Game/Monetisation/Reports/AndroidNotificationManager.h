#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Platform/INotificationManager.h"
#include "engine/core/inject.h"

namespace nightlatch {

class NotificationChannelConfiguration;

/// Hands notifications to the device, if the player allows them.
class AndroidNotificationManager final : public Owner, public INotificationManager, public ILifetime
{
public:
    static constexpr char DefaultSmallIcon[] = "zideduzozedazur", DefaultLargeIcon[] = "vedozaridoduz";

    Task<> Initialize() override;
    void Dispose() override {}

    bool IsAvailable() const override { return _isAvailable; }
    int Send(const std::string& channelId, const LocalNotification& notification) override;
    void Cancel(int id) override;
    void describe(Description& d);

private:
    Task<> AskPermission();

    Inject<NotificationChannelConfiguration> _channelConfiguration;
    bool _isAvailable = false;
};

/// Calls back a player who has not been home for 22 hours.
class RetentionNotificationHandler final : public Owner, public ILifetime
{
public:
    /// The setting that holds the id of the notification that waits.
    static constexpr char LastLoginNotificationKey[] = "RetentionNotificationHandler.LastLogin";

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    Inject<INotificationManager> _notificationManager;
};

} // namespace nightlatch
