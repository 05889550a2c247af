#pragma once

#include "Data/Items/ItemEnums.h"
#include "Database/LocalizedThing.h"

namespace nightlatch {

class Item;

/// How heavy an item is, in words. The limits are the constants Items/LightWeightMaxValue and
/// Items/AverageWeightMaxValue.
struct ModelEx
{
    static ItemWeightType GetWeightType(const Item& item);
    static LocalizedThing GetWeightText(const Item& item);
};

} // namespace nightlatch
