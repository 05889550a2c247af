/*
 * Packs text as UTF-16, then gzip, then Base64, and undoes these steps in reverse order.
 */
#include "Utils/SimpleStringCompressor.h"

#include "Utils/Engine.h"
#include "engine/files/packing.h"

#include <algorithm>
#include <filesystem>

namespace nightlatch {

namespace {

// The limit given to unpackGzip(): 67,108,864 bytes, or 33,554,432 UTF-16 units.
constexpr std::size_t mostBytes = 64 << 20;

}

std::string SimpleStringCompressor::Compress(std::string_view text)
{
    // What is packed is UTF-16. A path is the standard library's way there and back.
    const std::u16string wide = std::filesystem::path(std::u8string(text.begin(), text.end())).u16string();
    // Two bytes per unit, in the byte order of the machine.
    return toBase64(packGzip({reinterpret_cast<const std::uint8_t*>(wide.data()), wide.size() * 2}));
}

std::string SimpleStringCompressor::Decompress(std::string_view text)
{
    const Bytes bytes = unpackGzip(fromBase64(text), mostBytes);
    // An odd last byte is dropped: 5 bytes give 2 units.
    std::u16string wide(bytes.size() / 2, u'\0');
    std::copy_n(bytes.begin(), wide.size() * 2, reinterpret_cast<std::uint8_t*>(wide.data()));
    const std::u8string narrow = std::filesystem::path(wide).u8string();
    return {narrow.begin(), narrow.end()};
}

} // namespace nightlatch
