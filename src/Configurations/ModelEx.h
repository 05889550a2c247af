#pragma once

#include "Data/Items/ItemEnums.h"
#include "Database/LocalizedThing.h"
#include "Database/ModelReference.h"

namespace nightlatch {

class Item;

struct ModelEx
{
    // How heavy an item is, in words. The limits are the constants Items/LightWeightMaxValue and
    // Items/AverageWeightMaxValue.
    static ItemWeightType GetWeightType(const Item& item);
    static LocalizedThing GetWeightText(const Item& item);

    // To be changed without the one it came from.
    template <class T>
    static ModelReference<T> CloneRef(const ModelReference<T>& reference)
    {
        return reference.clone();
    }
    template <class T>
    static TemplateReference<T> CloneRef(const TemplateReference<T>& reference)
    {
        return reference.clone();
    }
};

} // namespace nightlatch
