/*
 * Produces random numbers from four 64-bit words of state that seed() fills and next() advances.
 * The other methods scale the upper bits of next(), so equal seeds and equal calls give equal
 * results.
 */
#include "engine/core/random.h"

#include <bit>
#include <random>

namespace engine {

Random::Random()
{
    std::random_device device;
    seed(std::uint64_t(device()) << 32 | device());
}

// Spreads one number over the whole state, which must not be all zero: next() would then return
// zero for ever.
void Random::seed(std::uint64_t number)
{
    for (std::uint64_t& part : state) { // splitmix64
        std::uint64_t z = number += 0x9e3779b97f4a7c15;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        part = z ^ (z >> 31);
    }
}

std::uint64_t Random::next() // xoshiro256**
{
    const std::uint64_t result = std::rotl(state[1] * 5, 7) * 9;
    const std::uint64_t t = state[1] << 17;
    state[2] ^= state[0];
    state[3] ^= state[1];
    state[1] ^= state[2];
    state[0] ^= state[3];
    state[2] ^= t;
    state[3] = std::rotl(state[3], 45);
    return result;
}

// An `end` of 0 or less gives 0, as 1 does.
int Random::below(int end)
{
    return between(0, std::max(end, 1) - 1);
}

int Random::between(int low, int high)
{
    const std::uint64_t count = std::uint64_t(std::int64_t(high) - low + 1);
    // Scales 32 random bits to 0 up to count - 1: for between(1, 6), a draw of 0x80000000 gives 6
    // / 2 = 3, so 4. An empty or single-valued range returns `low` without advancing the state.
    return high <= low ? low : int(low + std::int64_t((next() >> 32) * count >> 32));
}

float Random::between(float low, float high)
{
    // 24 bits divided by their largest value, so both `low` and `high` can come up.
    const double share = double(next() >> 40) / double((1 << 24) - 1);
    return float(low + (double(high) - low) * share);
}

Vec3 Random::inUnitSphere()
{
    // Draws points in the cube until one lies in the sphere, which keeps them evenly spread; the
    // number of draws varies.
    while (true) {
        const float x = between(-1.f, 1.f), y = between(-1.f, 1.f), z = between(-1.f, 1.f);
        if (const Vec3 point{x, y, z}; dot(point, point) <= 1)
            return point;
    }
}

} // namespace engine
