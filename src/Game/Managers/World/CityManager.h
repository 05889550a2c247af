#pragma once

#include "Database/ModelReference.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Stands in the scenes of cities and pawn shops.
class CityManager final : public Component, public ICityManager
{
public:
    ModelReference<City> city;
    bool isPawnShop = false;

    ModelPtr<City> CurrentCity() const override;
    bool IsPawnShop() const override { return isPawnShop; }

    void describe(Description& d);
};

} // namespace nightlatch
