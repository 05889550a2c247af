#pragma once

#include "Database/ModelPtr.h"

#include <vector>

namespace nightlatch {

class GameOverrideTemplate;

/// Missions, intel and the player's fame exchange doors, items and traps of the city. Where several want the same
/// place, the one of the highest order is there, and the next one takes over when it goes.
class IGameOverrideManager
{
public:
    virtual ~IGameOverrideManager() = default;

    /// Those that are in effect.
    virtual std::vector<ModelPtr<GameOverrideTemplate>> ActiveOverrides() const = 0;
    /// An order of 0 leaves each its own.
    virtual void Add(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides, int order = 0) = 0;
    virtual void Remove(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides) = 0;
};

} // namespace nightlatch
