#include "Database/Hash128.h"

#include <bit>

namespace nightlatch {

void Hash128::Append(std::uint32_t value)
{
    // The short form of SpookyHash, version 2, for four bytes.
    constexpr std::uint64_t start = 0xdeadbeefdeadbeef;
    std::uint64_t word[4] = {h0, h1, start + value, start + (std::uint64_t{4} << 56)};
    int to = 3, from = 2;
    for (const int turn : {15, 52, 26, 51, 28, 9, 47, 54, 32, 25, 63}) {
        word[to] ^= word[from];
        word[from] = std::rotl(word[from], turn);
        word[to] += word[from];
        from = to;
        to = (to + 1) % 4;
    }
    h0 = word[0];
    h1 = word[1];
}

std::optional<Hash128> Hash128::Parse(std::string_view text)
{
    if (text.size() != 32)
        return std::nullopt;
    Hash128 hash;
    for (std::size_t i = 0; i < 32; ++i) {
        const char c = text[i];
        const int digit = c >= '0' && c <= '9'   ? c - '0'
                          : c >= 'a' && c <= 'f' ? c - 'a' + 10
                          : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                 : -1;
        if (digit < 0)
            return std::nullopt;
        const std::size_t byte = i / 2;
        (byte < 8 ? hash.h0 : hash.h1) |= std::uint64_t(digit) << (8 * (byte % 8) + (i % 2 ? 0 : 4));
    }
    return hash;
}

} // namespace nightlatch
