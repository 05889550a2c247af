#pragma once

#include "Data/Minimap/IBlip.h"

namespace nightlatch {

/// The minimap on the screen. Everybody but IMinimapManager asks that one.
class IMinimapController
{
public:
    virtual ~IMinimapController() = default;

    virtual ITextBlip& CreateTextBlip() = 0;
    virtual IIconBlip& CreateIconBlip() = 0;
    virtual IConeBlip& CreateConeBlip() = 0;
    virtual IAreaBlip& CreateAreaBlip() = 0;
    virtual void DestroyBlip(IBlip& blip) = 0;
    virtual void ClearBlips() = 0;
    virtual void MoveToBack(IBlip& blip) = 0;
    virtual void BringToFront(IBlip& blip) = 0;
};

} // namespace nightlatch
