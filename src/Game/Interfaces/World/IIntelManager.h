#pragma once

#include "Configurations/IntelConfiguration.h"
#include "Utils/Engine.h"
#include "engine/core/values.h"

#include <string>

namespace nightlatch {

class Intel;
class Model;

/// What the player knows about the houses, and what comes of it in the scene.
class IIntelManager
{
public:
    virtual ~IIntelManager() = default;

    /// Whether the tip has its effect. Any copy will do.
    virtual bool IsActive(const Intel& intel) const = 0;
    /// Only for the player's copy; throws std::logic_error for the authored one. The tip that it improves on is done
    /// with.
    virtual void SetIntelPurchased(Intel& intel) = 0;
    /// Its description, with the names of the items that it is about.
    virtual std::string GetParametrizedDescription(const Intel& intel) const = 0;

    /// A circle on the minimap around something, known by its model.
    virtual void CreateIntelArea(const IntelConfiguration::IntelArea& area, Vec3 position, const Model& related) = 0;
    virtual void ClearIntelArea(const Model& related) = 0;
};

} // namespace nightlatch
