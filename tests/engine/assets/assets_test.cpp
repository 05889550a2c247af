/*
 * Pins down how assets are read, shared, released and refused, mostly with a made-up kind whose
 * loader counts its reads. Loading has two steps: the first turns a file into plain data, the
 * second turns that into the asset. Requests stay open until the workers are finished, while
 * loadAssetNow answers at once. Each test points the shipped folder at a temporary one and writes
 * the files it needs there.
 */
#include "engine/assets/kinds.h"
#include "engine/core/content.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

/// A kind with two steps.
struct Note
{
    std::string text;
    // Atomic because the first step may run on a worker. It is shared by all tests, so the fixture
    // sets it back to 0.
    inline static std::atomic<int> reads;
};

} // namespace

// A specialization must be declared in an enclosing namespace and before its first use, which is
// why it stands between the two unnamed ones.
template <>
struct engine::AssetLoader<Note>
{
    static constexpr const char* endings[] = {".txt"};
    static std::string read(const std::string& file) { return ++Note::reads, readText(file); }
    // The added mark shows in the result that this second step has run as well.
    static Asset<Note> finish(std::string text) { return std::make_shared<Note>(Note{text + "!"}); }
};

namespace {

struct AssetsTest : testing::Test
{
    AssetsTest() { the<Folders>().shipped = folder, Note::reads = 0; }
    ~AssetsTest() override { std::filesystem::remove_all(folder); }

    Runtime runtime;
    Owner owner;
    const std::string folder = testing::TempDir() + "assets_test." + std::to_string(getpid());
};

} // namespace

TEST_F(AssetsTest, AreReadOnceForAllWhoAsk)
{
    replaceFile(folder + "/notes/a.txt", "hello");
    const AssetRef<Note> ref{"notes/a"};
    const auto one = ref.load(), two = loadAsset<Note>("notes/a");
    // Both requests are still open here; the file is read when the workers run.
    EXPECT_EQ(ref.loaded(), nullptr);
    the<Workers>().finish();
    EXPECT_EQ(one.get()->text, "hello!");
    EXPECT_EQ(one.get(), two.get());
    EXPECT_EQ(ref.loaded(), one.get());

    bool isCalled = false;
    loadAsset<Note>(owner, "notes/a", [&](const Asset<Note>& note) { isCalled = note == one.get(); });
    EXPECT_TRUE(isCalled) << "at once";
    EXPECT_EQ(Note::reads, 1);

    ref.release();
    EXPECT_EQ(ref.loaded(), nullptr);
    // The old note is still held by one, so its address cannot be used again and a different
    // pointer proves a new object.
    EXPECT_NE(loadAssetNow<Note>("notes/a"), one.get());
    EXPECT_EQ(Note::reads, 2);
}

TEST_F(AssetsTest, FailuresAreForgotten)
{
    // Two requests wait for the same missing file, one through its task and one through callbacks,
    // and both have to hear of the failure.
    const auto missing = loadAsset<Note>("notes/a");
    int failures = 0;
    loadAsset<Note>(
        owner, "notes/a", [](const Asset<Note>&) { FAIL(); }, [&] { ++failures; });
    the<Workers>().finish();
    EXPECT_THROW(missing.get(), std::runtime_error);
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(loadAssetNow<Note>("notes/a"), nullptr);

    replaceFile(folder + "/notes/a.txt", "now");
    // The same address works once the file exists, so the earlier failure was not kept.
    const auto present = loadAsset<Note>("notes/a");
    the<Workers>().finish();
    EXPECT_EQ(present.get()->text, "now!");
    // Unlike a missing file, which gives null, an address that leaves the folder or names a part
    // of a note throws.
    EXPECT_THROW(loadAssetNow<Note>("notes/../../secret"), std::invalid_argument);
    EXPECT_THROW(loadAssetNow<Note>("notes/a#part"), std::invalid_argument);
}

TEST_F(AssetsTest, ComeAsPicturesAndValues)
{
    Picture dot(1, 1);
    dot.pixels = {1, 2, 3, 255};
    replaceFile(folder + "/icons/dot.png", encodePng(dot));
    replaceFile(folder + "/icons/bad.png", "no picture");
    replaceFile(folder + "/icons/names.json", R"({ "dot": "Dot" })");

    EXPECT_EQ(loadAssetNow<Picture>("icons/dot")->pixels, dot.pixels);
    EXPECT_THROW(loadAssetNow<Picture>("icons/bad"), std::runtime_error);
    EXPECT_EQ(*loadAssetNow<Value>("icons/names#dot"), Value("Dot"));
    // The listing goes by the ending alone: the broken picture is in it, the JSON file is not.
    EXPECT_THAT(assetsIn<Picture>("icons"), ElementsAre("icons/bad", "icons/dot"));

    AssetRef<Picture> ref;
    readValue(typeOf<AssetRef<Picture>>, &ref, "icons/dot", "f", "p");
    EXPECT_TRUE(ref.loaded());
    EXPECT_EQ(writeValue(typeOf<AssetRef<Picture>>, &ref), Value("icons/dot"));
}
