/*
 * Passes local notifications to the device's service and keeps one reminder waiting for a player
 * who stays away. Boot asks for permission and adds the channels; the answer is kept in
 * _isAvailable, which decides whether Send does anything. The retention handler uses this manager
 * through its interface each time it is initialized for the hideout.
 */
#include "Game/Monetisation/Reports/AndroidNotificationManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Configurations/NotificationChannelConfiguration.h"
#include "Database/LocalizedThing.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/files/settings.h"
#include "engine/services/notifications.h"
#include "engine/services/services.h"

namespace nightlatch {

void AndroidNotificationManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{10});
}

Task<> AndroidNotificationManager::Initialize()
{
    Notifications* const centre = the<Services>().notifications.get();
    // Without a service _isAvailable stays false, so Send returns before it would use the null
    // pointer.
    if (!centre)
        co_return;
    co_await waitAWhile(*this, AskPermission());
    try {
        for (const NotificationChannelConfiguration::Channel& each : _channelConfiguration->Channels)
            centre->addChannel({each.Id, each.Name, each.Description, each.Importance, each.CanBypassDnd,
                                each.CanShowBadge, each.EnableLights, each.EnableVibration});
    } catch (...) {
        // A failure is logged and goes no further, so the rest of the boot is not stopped by it.
        logException("notifications");
    }
}

Task<> AndroidNotificationManager::AskPermission()
{
    try {
        const Task<bool> asked = the<Services>().notifications->askPermission();
        // If asking throws, this line is not reached and the answer remains "no".
        _isAvailable = co_await asked;
    } catch (...) {
        logException("notifications");
    }
}

int AndroidNotificationManager::Send(const std::string& channelId, const LocalNotification& notification)
{
    // -1 stands for "nothing scheduled", and the retention handler stores and tests it as such.
    if (!_isAvailable)
        return -1;
    const auto orElse = [](const std::string& icon, const char* otherwise) { return icon.empty() ? otherwise : icon; };
    return the<Services>().notifications->schedule(
        channelId, {notification.Title, notification.Text, orElse(notification.SmallIcon, DefaultSmallIcon),
                    orElse(notification.LargeIcon, DefaultLargeIcon), notification.FireTime});
}

void AndroidNotificationManager::Cancel(int id)
{
    // Needs the service but not the permission, so what was scheduled earlier can be withdrawn
    // even after a refusal.
    if (Notifications* const centre = the<Services>().notifications.get())
        centre->cancel(id);
}

// -------------------------------------------------------------------------------------------------------- come back

void RetentionNotificationHandler::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
}

Task<> RetentionNotificationHandler::Initialize()
{
    Settings& settings = the<Settings>();
    // The id is in the settings because the reminder outlives the running game. Coming home at
    // 20:00 plans one for 18:00 the next day; coming back at 09:00 cancels it and plans one for
    // 07:00.
    if (const int last = settings.get(LastLoginNotificationKey, -1); last != -1)
        _notificationManager->Cancel(last);
    settings.set(LastLoginNotificationKey,
                 _notificationManager->Send(NotificationChannels::Engagement,
                                            {LocalizedThing("Notifications.last_login_title"),
                                             LocalizedThing("Notifications.where_have_you_been"),
                                             the<Clock>().now() + TimeSpan::hours(22)}));
    return doneTask();
}

} // namespace nightlatch
