#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"

namespace nightlatch {

class City;

/// After jail the player has to stay away from the cities for a while, in real time.
class IBanManager
{
public:
    virtual ~IBanManager() = default;

    virtual bool IsBan() const = 0;
    virtual TimeSpan GetTimeLeft() const = 0;
    virtual float GetTimeLeftRatio() const = 0; // from 1 down to 0
    /// Brings the end nearer.
    virtual void Advance(TimeSpan by) = 0;
    virtual void Lift() = 0;
};

/// How well a city knows the player.
class IFameManager
{
public:
    virtual ~IFameManager() = default;

    /// The player has bought a new identity: nobody there knows him any more.
    virtual void NewID(City& city) = 0;
};

} // namespace nightlatch
