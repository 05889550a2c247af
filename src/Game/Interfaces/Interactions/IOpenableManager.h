#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/LiveOps/LiveOpsEnums.h"
#include "Database/ModelPtr.h"
#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/core/values.h"

namespace nightlatch {

class Openable;

/// Unlocks doors, safes and gates, and counts the tools that are used up by it.
class IOpenableManager
{
public:
    virtual ~IOpenableManager() = default;

    /// How many of that tool are in the backpack.
    virtual ReadOnlyProperty<int> GetUsableCounter(ToolType toolType) = 0;
    virtual bool HasUsable(ToolType toolType) = 0;
    /// Uses up so many. False, and nothing is taken, when there are fewer.
    virtual bool DestroyUsablde(ToolType toolType, int count = 1) = 0;

    /// The lock has given way. `counter` is what the missions and events count it as.
    virtual void OpenLock(Openable& openable, CounterType counter = CounterType::None) = 0;

    /// The openable of that kind that stands at a place, in centimetres: the same for the whole visit.
    virtual ModelPtr<Openable> GetOpenable(Vec3i place, Openable& kind) = 0;
};

} // namespace nightlatch
