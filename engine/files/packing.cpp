/*
 * Packs and unpacks bytes as bare lz4 blocks and gzip, and reads zip archives from memory. Both
 * gzip directions prepare a z_stream and hand it to one shared loop, which grows the result until
 * the stream ends. Calls share no state. Lengths that come with the input are checked before
 * memory is taken for them, and guards release open streams and archives even when an exception
 * leaves the function.
 */
#include "engine/files/packing.h"

#include <lz4.h>
#include <lz4hc.h>
#include <stdexcept>
#include <zip.h>
#include <zlib.h>

namespace engine {

namespace {

[[noreturn]] void fail(const std::string& what)
{
    throw std::runtime_error(what);
}

const char* chars(ByteView bytes)
{
    return reinterpret_cast<const char*>(bytes.data());
}
char* chars(Bytes& bytes)
{
    return reinterpret_cast<char*>(bytes.data());
}

} // namespace

std::optional<Bytes> packLz4(ByteView bytes, std::size_t limit, int level)
{
    // The lz4 functions count in int; this bound keeps the casts below from overflowing.
    if (bytes.size() > LZ4_MAX_INPUT_SIZE)
        return {};
    // With less room than the worst case, lz4 may give up and return 0, which is how a block over
    // `limit` becomes none.
    Bytes block(std::min(limit, std::size_t(LZ4_compressBound(int(bytes.size())))));
    const int size = int(bytes.size()), room = int(block.size());
    const int length = level == 0 ? LZ4_compress_default(chars(bytes), chars(block), size, room)
                                  : LZ4_compress_HC(chars(bytes), chars(block), size, room, level);
    if (length <= 0)
        return {};
    block.resize(std::size_t(length));
    block.shrink_to_fit();
    return block;
}

Bytes unpackLz4(ByteView block, std::size_t length)
{
    // No block can hold more than 255 times its size, so a wrong length costs no memory.
    if (block.size() > LZ4_MAX_INPUT_SIZE || length > LZ4_MAX_INPUT_SIZE || length / 255 > block.size())
        fail("damaged lz4 block");
    // A block of 10 bytes gets past the check with a length up to 2804, since 2804 / 255 is 10,
    // and fails at 2805.
    Bytes bytes(length);
    const int found = LZ4_decompress_safe(chars(block), chars(bytes), int(block.size()), int(length));
    if (found < 0 || std::size_t(found) != length)
        fail("damaged lz4 block");
    return bytes;
}

// ----------------------------------------------------------------------------------------------------------- gzip

namespace {

// In zlib, 16 added to the window bits selects the gzip wrapper in place of its own.
constexpr int gzipHeader = 16 + MAX_WBITS;

/// Calls `step`, which moves the stream on, until it has reached the end.
template <class Step>
Bytes runZlib(z_stream& stream, ByteView from, std::size_t limit, Step step)
{
    stream.next_in = const_cast<Bytef*>(from.data());
    stream.avail_in = uInt(from.size());
    Bytes result;
    for (int status = Z_OK; status != Z_STREAM_END;) {
        const std::size_t done = result.size();
        // The size goes 4096, 12288, 28672 and so on. The one byte over `limit` lets a result that
        // is too long show itself, while one of exactly `limit` bytes still passes.
        result.resize(std::min(done * 2 + 4096, limit + 1));
        stream.next_out = result.data() + done;
        stream.avail_out = uInt(result.size() - done);
        status = step(&stream, Z_FINISH);
        result.resize(result.size() - stream.avail_out);
        if (result.size() > limit)
            fail("gzip file too large");
        // Z_BUF_ERROR with a full buffer only asks for more room. With room left it means that the
        // input ended too early.
        if (status != Z_STREAM_END && status != Z_OK && !(status == Z_BUF_ERROR && stream.avail_out == 0))
            fail("damaged gzip file");
    }
    return result;
}

} // namespace

Bytes packGzip(ByteView bytes)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipHeader, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        fail("no memory for gzip");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    // With this bound neither limit + 1 nor done * 2 + 4096 can wrap around.
    return runZlib(stream, bytes, SIZE_MAX / 4, deflate);
}

Bytes unpackGzip(ByteView file, std::size_t limit)
{
    z_stream stream{};
    if (inflateInit2(&stream, gzipHeader) != Z_OK)
        fail("no memory for gzip");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    return runZlib(stream, file, limit, inflate);
}

// ------------------------------------------------------------------------------------------------------------ zip

std::vector<ZipEntry> readZip(ByteView file, std::size_t limit)
{
    if (file.empty()) // the library takes it for an archive that is still to be written
        fail("zip file: empty");
    zip_error_t error;
    zip_error_init(&error);
    const auto check = [&error](bool isGood, const std::string& what) {
        if (!isGood)
            fail("zip file: " + what + ": " + zip_error_strerror(&error));
    };
    zip_source_t* source = zip_source_buffer_create(file.data(), file.size(), 0, &error);
    check(source, "memory");
    // An opened archive owns the source; after a failure it still belongs to this function and
    // must be freed here. zip_discard closes without writing.
    const std::unique_ptr<zip_t, void (*)(zip_t*)> zip(zip_open_from_source(source, ZIP_RDONLY, &error), zip_discard);
    if (!zip)
        zip_source_free(source);
    check(zip != nullptr, "directory");

    std::vector<ZipEntry> entries;
    for (zip_int64_t i = 0; i < zip_get_num_entries(zip.get(), 0); ++i) {
        zip_stat_t about;
        const auto number = zip_uint64_t(i);
        const bool isKnown = zip_stat_index(zip.get(), number, 0, &about) == 0 &&
                             (~about.valid & (ZIP_STAT_NAME | ZIP_STAT_SIZE | ZIP_STAT_CRC)) == 0;
        if (!isKnown)
            fail("zip file: damaged directory");
        if (about.size > limit)
            fail("zip file: too large");
        // What is left for the remaining entries: of 100 bytes, an entry of 60 leaves 40, and a
        // next one of 50 fails before memory is taken for it.
        limit -= about.size;

        const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> content(zip_fopen_index(zip.get(), number, 0),
                                                                        zip_fclose);
        if (!content)
            fail("zip file: " + std::string(about.name) + ": " + zip_strerror(zip.get()));
        ZipEntry entry{about.name, about.crc, Bytes(about.size)};
        char beyond; // reading up to the end also compares the CRC
        // The second read must find the end: content longer than the directory says is damaged,
        // just as shorter content is.
        if (zip_fread(content.get(), entry.content.data(), about.size) != zip_int64_t(about.size) ||
            zip_fread(content.get(), &beyond, 1) != 0)
            fail("zip file: " + entry.name + " is damaged");
        entries.push_back(std::move(entry));
    }
    return entries;
}

} // namespace engine
