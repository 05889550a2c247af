#include "Database/Lz4Container.h"

#include <cstring>
#include <stdexcept>

namespace nightlatch {

Bytes PackContainer(ByteView contents, int level)
{
    if (contents.empty())
        return {};
    const auto packed = packLz4(contents, contents.size() - 1, level);
    const ByteView payload = packed ? ByteView(*packed) : contents;
    const std::size_t difference = contents.size() - payload.size();
    const int code = difference == 0 ? 0 : difference < 256 ? 1 : difference < 65536 ? 2 : 3;

    Bytes container{std::uint8_t(code << 6)};
    container.reserve(payload.size() + 5);
    for (int i = 0; i < (code == 3 ? 4 : code); ++i)
        container.push_back(std::uint8_t(difference >> 8 * i));
    container.insert(container.end(), payload.begin(), payload.end());
    return container;
}

Bytes UnpackContainer(ByteView container)
{
    if (container.empty())
        return {};
    const int version = container[0] & 7, code = container[0] >> 6;
    if (version != 0)
        throw std::runtime_error("Container version " + std::to_string(version) + " is not supported");
    const std::size_t width = code == 3 ? 4 : std::size_t(code);
    if (container.size() < 1 + width)
        throw std::runtime_error("Container is corrupted: Source buffer is too small.");
    std::uint32_t difference = 0;
    std::memcpy(&difference, container.data() + 1, width);
    const ByteView payload = container.subspan(1 + width);
    if (difference == 0)
        return {payload.begin(), payload.end()};
    return unpackLz4(payload, payload.size() + difference);
}

} // namespace nightlatch
