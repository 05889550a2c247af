#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"

namespace nightlatch {

class City;
class IGateController;
class Item;

/// The gates of the premium estate. They open all together, for passes.
class IGateManager
{
public:
    virtual ~IGateManager() = default;

    virtual const ReadOnlyProperty<bool>& GateOpened() const = 0;
    bool AreGatesOpened() const { return GateOpened().get(); }
    /// Takes the passes. Nothing happens when the player has too few, or the gates are open.
    virtual void OpenGates() = 0;

    virtual void RegisterController(IGateController& controller) = 0;
    virtual void UnregisterController(IGateController& controller) = 0;
};

/// The passes that the player has for the estate of a city. Where there is no city, none are needed.
class IPremiumEstatePassManager
{
public:
    virtual ~IPremiumEstatePassManager() = default;

    virtual ModelPtr<Item> GetPassForCity(const City& city) const = 0; // or none
    virtual int GetPassCountForCity(const City& city) const = 0;
    virtual bool HasPassFor(const City& city) const = 0; // enough of them

    virtual ModelPtr<Item> GetPassForCurrentCity() const = 0; // or none
    virtual int GetPassCountForCurrentCity() const = 0;
    virtual int GetRequiredPassCountForCurrentCity() const = 0;
    virtual bool HasPassForCurrentCity() const = 0;
};

} // namespace nightlatch
