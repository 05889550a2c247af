#pragma once

#include <string>
#include <string_view>

namespace nightlatch {

/// Packs a long text into a shorter one of plain characters, for places that only take those.
struct SimpleStringCompressor
{
    static std::string Compress(std::string_view text);
    /// Throws std::invalid_argument or std::runtime_error for a text that does not come from Compress().
    static std::string Decompress(std::string_view text);
};

} // namespace nightlatch
