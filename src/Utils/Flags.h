#pragma once

#include "Utils/Engine.h"
#include "engine/core/enums.h"

#include <vector>

/// Values of enumerations that are sets of flags.
namespace nightlatch {

/// Whether all of `request` is in `value`.
template <class E>
constexpr bool Contains(E value, E request)
{
    return (value | request) == value;
}

/// Every member of the enumeration whose flags are all in `value`; a member for none always is.
template <class E>
std::vector<E> GetAllSelectedItems(E value)
{
    std::vector<E> selected;
    for (const Enumeration::Member& member : enumerationOf<E>().members)
        if (Contains(value, E(member.value)))
            selected.push_back(E(member.value));
    return selected;
}

} // namespace nightlatch
