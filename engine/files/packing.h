#pragma once

#include "engine/core/bytes.h"

#include <optional>
#include <span>

/// Compression. All of it is slow: call it on a worker. Reading damaged bytes throws std::runtime_error.
namespace engine {

using ByteView = std::span<const std::uint8_t>;

/// A block of lz4 without a header; none when it would be longer than `limit`. Level 0 is fast, 12 packs most and takes
/// 0.2 s for a megabyte.
std::optional<Bytes> packLz4(ByteView bytes, std::size_t limit, int level);
/// The block must hold exactly `length` bytes.
Bytes unpackLz4(ByteView block, std::size_t length);

Bytes packGzip(ByteView bytes);
Bytes unpackGzip(ByteView file, std::size_t limit);

struct ZipEntry
{
    std::string name; // with its folders
    std::uint32_t crc;
    Bytes content;
};
/// All entries in the order of the file's directory. `limit` holds for all contents together.
std::vector<ZipEntry> readZip(ByteView file, std::size_t limit = 256 << 20);

} // namespace engine
