/*
 * Shuffles a list in place from the back, Fisher-Yates style; lists of zero or one element stay
 * untouched.
 */
#pragma once

#include "Utils/Engine.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

template <class List>
void Shuffle(List& list)
{
    for (std::size_t left = list.size(); left > 1; --left)
        std::swap(list[left - 1], list[std::size_t(the<Random>().below(int(left)))]);
}

} // namespace nightlatch
