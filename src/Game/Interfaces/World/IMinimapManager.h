#pragma once

#include "Data/Minimap/IBlip.h"
#include "engine/core/property.h"

namespace nightlatch {

class IMinimapProjector;

/// The minimap and its markers. Whoever asks for a marker holds it by a Ref and destroys it when done. Some scenes have
/// no minimap: inject this as optional.
class IMinimapManager
{
public:
    virtual ~IMinimapManager() = default;

    virtual ITextBlip& CreateTextBlip() = 0;
    virtual IIconBlip& CreateIconBlip() = 0;
    virtual IConeBlip& CreateConeBlip() = 0;
    virtual IAreaBlip& CreateAreaBlip() = 0;
    virtual void DestroyBlip(IBlip& blip) = 0;
    virtual void ClearBlips() = 0;
    virtual void MoveToBack(IBlip& blip) = 0;
    virtual void BringToFront(IBlip& blip) = 0;

    /// Which picture it shows.
    virtual const ReadOnlyProperty<Ref<IMinimapProjector>>& ActiveProjector() const = 0;
    /// The plan of a house, while the player is in it. None goes back to the city's.
    virtual void SetOverrideProjector(IMinimapProjector* projector) = 0;
};

} // namespace nightlatch
