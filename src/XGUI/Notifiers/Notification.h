#pragma once

#include "Database/Model.h"

namespace nightlatch {

/// Something new that the player has not looked at yet. It lasts with the save.
class Notification final : public Model
{
public:
    std::string identifier; // of the element that shows it, such as "HUD/Phone/Missions"

    void describe(Description& d)
    {
        Model::describe(d);
        d.saved(NAMED(identifier));
    }
};

} // namespace nightlatch
