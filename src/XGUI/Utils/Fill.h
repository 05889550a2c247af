/*
 * Pairs values with slots by index and hands each pair to a callable; the visibility variant
 * switches the slot's object on or off.
 */
#pragma once

#include "Utils/Engine.h"
#include "engine/core/log.h"
#include "engine/core/owner.h"

namespace nightlatch {

/// Gives each value to the slot of its number.
template <class T, class Values, class Set>
void Fill(const std::vector<Ref<T>>& slots, const Values& values, Set set)
{
    // Surplus values are dropped after the message: three values for two slots still fill both.
    if (values.size() > slots.size())
        logError("There are " + std::to_string(values.size()) + " values for " + std::to_string(slots.size()) +
                 " places of the kind " + idOf<T>()->text);
    // An empty slot is passed over without a shift, so the value after it keeps its own number.
    for (std::size_t i = 0; i < std::min(values.size(), slots.size()); ++i)
        if (slots[i])
            set(*slots[i], values[i]);
}

template <class T>
void FillVisibility(const std::vector<Ref<T>>& slots, const std::vector<bool>& visibility)
{
    Fill(slots, visibility, [](T& slot, bool isVisible) { slot.object().setActive(isVisible); });
}

} // namespace nightlatch
