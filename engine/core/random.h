#pragma once

#include "engine/core/values.h"

#include <stdexcept>

namespace engine {

/// Chance, the same for the whole program: the<Random>(). It starts differently each time; after seed(n) it gives the
/// same numbers on every machine.
class Random
{
public:
    Random();
    void seed(std::uint64_t number);

    std::uint64_t next();
    /// From 0 up to, but not, `end`. An empty range gives 0.
    int below(int end);
    // Both ends can come up.
    int between(int low, int high);
    float between(float low, float high);
    Vec3 inUnitSphere();

    template <class List>
    auto& pick(List& list)
    {
        if (std::size(list) == 0)
            throw std::out_of_range("nothing to pick from");
        return list[std::size_t(below(int(std::size(list))))];
    }

private:
    std::uint64_t state[4];
};

} // namespace engine
