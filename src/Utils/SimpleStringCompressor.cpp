#include "Utils/SimpleStringCompressor.h"

#include "Utils/Engine.h"
#include "engine/files/packing.h"

namespace nightlatch {

namespace {

constexpr std::size_t mostBytes = 64 << 20;

}

std::string SimpleStringCompressor::Compress(std::string_view text)
{
    return toBase64(packGzip({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}));
}

std::string SimpleStringCompressor::Decompress(std::string_view text)
{
    return std::string(viewOf(unpackGzip(fromBase64(text), mostBytes)));
}

} // namespace nightlatch
