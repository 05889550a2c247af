#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace nightlatch {

/// Tells contents apart: of downloaded bundles, of addresses, of the keys of authored models.
struct Hash128
{
    std::uint64_t h0 = 0, h1 = 0;
    bool operator==(const Hash128&) const = default;

    /// The same on every device and for ever.
    static Hash128 Of(std::string_view text);
    /// From 32 hexadecimal digits: each half with its low byte first.
    static std::optional<Hash128> Parse(std::string_view text);
    std::string ToString() const;

    /// Takes in one more number.
    void Append(std::uint32_t value);
};

} // namespace nightlatch
