#pragma once

#include "Utils/Engine.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <vector>

namespace nightlatch {

/// Any one of the list but that at `last`, which then becomes the new one's place. None of an empty list.
template <class T>
T* PickAnother(const std::vector<Ref<T>>& list, std::size_t& last)
{
    if (list.empty())
        return nullptr;
    const bool isOther = last < list.size() && list.size() > 1;
    std::size_t picked = std::size_t(the<Random>().below(int(list.size()) - isOther));
    if (isOther && picked >= last)
        ++picked;
    last = picked;
    return list[picked].get();
}

} // namespace nightlatch
