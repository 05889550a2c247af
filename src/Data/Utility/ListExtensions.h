#pragma once

#include "Utils/Engine.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <vector>

namespace nightlatch::ListExtensions {

template <class List>
List& Shuffle(List& list)
{
    for (std::size_t left = list.size(); left > 1; --left)
        std::swap(list[left - 1], list[std::size_t(the<Random>().below(int(left)))]);
    return list;
}

/// Takes any one out. An empty list gives an empty value.
template <class T>
T PopRandom(std::vector<T>& list)
{
    if (list.empty())
        return T();
    const auto at = list.begin() + the<Random>().below(int(list.size()));
    T picked = std::move(*at);
    list.erase(at);
    return picked;
}

} // namespace nightlatch::ListExtensions
