#pragma once

#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// The kinds of notifications, as the player finds them in the settings of his device.
class NotificationChannelConfiguration : public AbstractGameConfiguration
{
public:
    struct Channel
    {
        std::string Id, Name, Description;
        int Importance = 0; // 0 none, 2 low, 3 normal, 4 high
        bool CanBypassDnd = false, CanShowBadge = true, EnableLights = false, EnableVibration = true;

        void describe(engine::Description& d)
        {
            d.authored(
                NAMED(Id, Name, Description, Importance, CanBypassDnd, CanShowBadge, EnableLights, EnableVibration));
        }
    };
    std::vector<Channel> Channels;

    void describe(Description& d) { d.authored(NAMED(Channels)); }
};

} // namespace nightlatch
