/*
 * Switches the flashlight through SetOn and lets others follow its state through a read-only
 * property.
 */
#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"

namespace nightlatch {

class IFlashlightController
{
public:
    virtual ~IFlashlightController() = default;
    virtual const ReadOnlyProperty<bool>& IsOn() const = 0;
    virtual void SetOn(bool isOn) = 0;
};

} // namespace nightlatch
