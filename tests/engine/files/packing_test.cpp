/*
 * Checks packing with LZ4, gzip and zip, and the JSON parser, first with good data and then with
 * damaged data. sample and makeZip build the input in memory, and damage feeds thousands of
 * spoiled copies to a reader. All random numbers come from fixed seeds, so a failure can be
 * repeated.
 */
#include "engine/core/random.h"
#include "engine/core/value.h"
#include "engine/files/packing.h"

#include <gmock/gmock.h>
#include <zip.h>

using namespace engine;

namespace {

/// Text with repetitions, as a save has them.
Bytes sample(std::size_t size)
{
    Random random;
    random.seed(5);
    Bytes bytes(size);
    // After the first 41 bytes, nine in ten repeat the byte 40 places back, which leaves much to
    // compress. The same size gives the same bytes, so a test may call this again to compare.
    for (std::size_t i = 0; i < size; ++i)
        bytes[i] = i > 40 && random.below(10) ? bytes[i - 40] : std::uint8_t(random.below(256));
    return bytes;
}

Bytes makeZip(const std::vector<std::pair<std::string, Bytes>>& files)
{
    zip_source_t* source = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    // Closing the archive gives up one reference to the source. This extra one keeps it readable
    // afterwards and is returned by zip_source_free at the end.
    zip_source_keep(source);
    zip_t* zip = zip_open_from_source(source, ZIP_TRUNCATE, nullptr);
    // The final 0 of zip_source_buffer means the bytes are not taken over. They are read as late
    // as zip_close, so files must live until then.
    for (const auto& [name, content] : files)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    zip_close(zip);
    zip_stat_t about;
    zip_source_stat(source, &about);
    Bytes file(about.size);
    zip_source_open(source);
    zip_source_read(source, file.data(), file.size());
    zip_source_close(source);
    zip_source_free(source);
    return file;
}

/// Reads the file with its bytes changed and cut at random. Each time it must be read or refused, and stay small.
template <class Read>
void damage(const Bytes& good, Read read)
{
    Random random;
    random.seed(9);
    int refused = 0;
    for (int i = 0; i < 2000; ++i) {
        Bytes bad = good;
        // Changes one to four bytes. A new byte may equal the old one, so a copy can stay intact
        // and be read.
        for (int changes = random.between(1, 4); changes > 0; --changes)
            bad[std::size_t(random.below(int(bad.size())))] = std::uint8_t(random.below(256));
        // Every fourth copy is also cut, at least by one byte. That makes 500, so more than 500
        // refusals mean that some merely changed copies were noticed too.
        if (i % 4 == 0)
            bad.resize(std::size_t(random.below(int(bad.size()))));
        try {
            read(bad);
        } catch (const std::exception&) {
            ++refused;
        }
    }
    EXPECT_GT(refused, 500);
}

} // namespace

TEST(Packing, Lz4FitsOrDoesNot)
{
    const Bytes bytes = sample(20000);
    for (const int level : {0, 12}) {
        // The room is one byte less than the input, so a block comes back only if packing saves
        // something.
        const auto block = packLz4(bytes, bytes.size() - 1, level);
        ASSERT_TRUE(block);
        EXPECT_EQ(unpackLz4(*block, bytes.size()), bytes);
        // The size must match exactly, one less or one more is refused. The largest possible size
        // must be refused as well, not allocated.
        EXPECT_THROW(unpackLz4(*block, bytes.size() - 1), std::runtime_error);
        EXPECT_THROW(unpackLz4(*block, bytes.size() + 1), std::runtime_error);
        EXPECT_THROW(unpackLz4(*block, std::size_t(-1)), std::runtime_error);
        EXPECT_FALSE(packLz4(Bytes{1, 2, 3}, 2, level));
        damage(*block, [&](const Bytes& bad) { unpackLz4(bad, bytes.size()); });
    }
}

TEST(Packing, GzipStopsAtItsLimit)
{
    const Bytes bytes = sample(20000), file = packGzip(bytes);
    EXPECT_LT(file.size(), bytes.size());
    EXPECT_EQ(unpackGzip(file, bytes.size()), bytes);
    // Nothing packed fits a limit of 0, so the limit itself is still allowed.
    EXPECT_EQ(unpackGzip(packGzip({}), 0), Bytes());
    EXPECT_THROW(unpackGzip(file, bytes.size() - 1), std::runtime_error);
    damage(file, [](const Bytes& bad) { unpackGzip(bad, 100000); });
}

TEST(Packing, ZipGivesItsEntriesInOrder)
{
    // The names are not in alphabetical order, which shows that entries keep the order of the
    // archive. The second is empty.
    const Bytes file = makeZip({{"b/static_1.bin", sample(5000)}, {"a.bin", {}}});
    const auto entries = readZip(file);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0].name, "b/static_1.bin");
    EXPECT_EQ(entries[0].content, sample(5000));
    EXPECT_NE(entries[0].crc, 0u);
    EXPECT_EQ(entries[1].name, "a.bin");
    // One byte less than the first entry needs.
    EXPECT_THROW(readZip(file, 4999), std::runtime_error);
    EXPECT_THROW(readZip({}), std::runtime_error);
    damage(file, [](const Bytes& bad) { readZip(bad, 100000); });
}

TEST(Json, RefusesDamagedTexts)
{
    // Holds nested arrays and objects, an exponent, literals and escapes, so that random changes
    // hit many branches of the parser.
    const std::string good = R"({"a": [1, -2.5e3, true, null, "x\u00e4\n"], "b": {"c": {}}, "d": [[[]]]})";
    damage(Bytes(good.begin(), good.end()), [](const Bytes& bad) { parseJson(viewOf(bad)); });
    EXPECT_THROW(parseJson(std::string(100000, '[')), std::invalid_argument);
}
