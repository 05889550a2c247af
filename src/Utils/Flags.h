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

/// Every member of the enumeration whose flags are all in `value`; a member for none always is. Of those that stand for
/// several flags only All is known.
template <class E>
std::vector<E> GetAllSelectedItems(E value)
{
    std::vector<E> selected;
    for (const Enumeration::Member& member : enumerationOf<E>().members)
        if (Contains(value, E(member.value)))
            selected.push_back(E(member.value));
    if constexpr (requires { E::All; })
        if (Contains(value, E::All))
            selected.push_back(E::All);
    return selected;
}

} // namespace nightlatch
