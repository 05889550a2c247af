#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Database/ModelPtr.h"

/// The player comes to a house and leaves it. Its interior is there from "loaded" to "unloaded".
namespace nightlatch {

class House;

struct HouseSignal : ISignal
{
    explicit HouseSignal(ModelPtr<House> house = {}) : house(std::move(house)) {}
    void describe(Description& d);

    ModelPtr<House> house;
};

struct HouseAreaEnterSignal : HouseSignal
{
    using HouseSignal::HouseSignal;
};
struct HouseAreaLoadedSignal : HouseSignal
{
    using HouseSignal::HouseSignal;
};
struct HouseAreaUnLoadedSignal : HouseSignal
{
    using HouseSignal::HouseSignal;
};
struct HouseAreaLeaveSignal : HouseSignal
{
    using HouseSignal::HouseSignal;
};

} // namespace nightlatch
