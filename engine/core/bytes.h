#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Bytes, and texts that stand for bytes. The readers throw std::invalid_argument for a text that is not of their kind.
namespace engine {

using Bytes = std::vector<std::uint8_t>;

inline std::string_view viewOf(const Bytes& bytes)
{
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string toHex(const Bytes& bytes); // small letters
Bytes fromHex(std::string_view text);
std::string toBase64(const Bytes& bytes); // with = at the end
Bytes fromBase64(std::string_view text);

/// A new identity: "3f2b8c1e-5d60-4f3a-9b7e-0c6a1d2e4f58". It does not come from the<Random>(), which may repeat
/// itself.
std::string newGuid();

/// 32 hexadecimal digits that always are the same for the same text. Not for secrets.
std::string hashOf(std::string_view text);

} // namespace engine
