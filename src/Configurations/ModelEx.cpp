/*
 * Sorts items into light, average and heavy by two limits from the constants, and names the class
 * by a localization key. GetWeightText relies on GetWeightType, so both keep the same limits.
 */
#include "Configurations/ModelEx.h"

#include "Configurations/Constants.h"
#include "Data/Items/Item.h"

namespace nightlatch {

ItemWeightType ModelEx::GetWeightType(const Item& item)
{
    const auto& limits = Constants::Get().Items;
    const int weight = item.weight.get();
    // A limit itself belongs to the next class: with limits 5 and 10, weight 5 is average and 10
    // is heavy.
    return weight < limits.LightWeightMaxValue     ? ItemWeightType::LightWeight
           : weight < limits.AverageWeightMaxValue ? ItemWeightType::AverageWeight
                                                   : ItemWeightType::HeavyWeight;
}

LocalizedThing ModelEx::GetWeightText(const Item& item)
{
    switch (GetWeightType(item)) {
    case ItemWeightType::LightWeight:
        return "Item.weight_light";
    case ItemWeightType::AverageWeight:
        return "Item.weight_average";
    case ItemWeightType::HeavyWeight:
        return "Item.weight_heavy";
    // GetWeightType does not return None, so the custom text below is just a fallback.
    case ItemWeightType::None:
        break;
    }
    return LocalizedThing::MakeCustom("NOT SET");
}

} // namespace nightlatch
