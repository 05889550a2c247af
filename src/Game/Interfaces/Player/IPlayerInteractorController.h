#pragma once

#include "Data/Player/PlayerEnums.h"
#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Finds what the player aims at. A PlayerInteractorStateChange makes it pause.
class IPlayerInteractorController
{
public:
    virtual ~IPlayerInteractorController() = default;
    /// Of all who asked for one, Disabled before Hold before Enabled. Disabled forgets what he aims at, Hold keeps it.
    virtual PlayerInteractorState State() const = 0;
    /// Looks anew. Gives the point on the thing that he aims at, or the last such point when there is nothing.
    virtual Vec3 RefreshLatestHit() = 0;
};

} // namespace nightlatch
