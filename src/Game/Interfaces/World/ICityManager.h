#pragma once

#include "Database/ModelPtr.h"

namespace nightlatch {

class City;

/// Which city the scene belongs to. Only cities and pawn shops have one.
class ICityManager
{
public:
    virtual ~ICityManager() = default;

    virtual ModelPtr<City> CurrentCity() const = 0;
    virtual bool IsPawnShop() const = 0;
    ModelPtr<City> GetCurrentCity() const { return CurrentCity(); }
};

} // namespace nightlatch
