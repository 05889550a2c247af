#pragma once

#include "Utils/Engine.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <random>

namespace nightlatch::ListExtensions {

/// With a chance of its own, so that it does not change what the<Random>() gives next.
template <class List>
List& Shuffle(List& list)
{
    std::shuffle(list.begin(), list.end(), std::mt19937(std::random_device()()));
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
