#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace nightlatch {

/// Tells whether a downloaded bundle holds what was published.
struct Hash128
{
    std::uint64_t h0 = 0, h1 = 0;
    bool operator==(const Hash128&) const = default;

    /// From 32 hexadecimal digits: each half with its low byte first.
    static std::optional<Hash128> Parse(std::string_view text);

    /// Takes in one more number.
    void Append(std::uint32_t value);
};

} // namespace nightlatch
