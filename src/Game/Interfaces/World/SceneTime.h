#pragma once

#include "Data/World/WorldEnums.h"
#include "Utils/Engine.h"
#include "engine/core/dates.h"

namespace nightlatch {

class IDayLapseController
{
public:
    virtual ~IDayLapseController() = default;
    virtual DayLapse CurrentLapse() const = 0; // by the clock of the game's world
};

class ITimeOnSceneManager
{
public:
    virtual ~ITimeOnSceneManager() = default;
    /// Real time since the player came to the city.
    virtual TimeSpan GetTimeOnScene() const = 0;
};

} // namespace nightlatch
