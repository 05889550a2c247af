/*
 * Checks files on a real disk: replacing them whole, following links, writing in the background,
 * setting damaged ones aside and keeping settings. Each test gets its own Runtime and an empty
 * player folder. Writes with writeFile and the settings go through the workers, so a test calls
 * finish before it looks at the disk.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

/// A program whose player starts with an empty folder.
struct FilesTest : testing::Test
{
    // Members are set up before this body runs, so the Runtime already exists when its Folders are
    // asked for. The folder is emptied first in case an earlier run left one behind.
    FilesTest() { std::filesystem::remove_all(folder), the<Folders>().player = folder; }
    ~FilesTest() override { std::filesystem::remove_all(folder); }

    std::unique_ptr<Runtime> runtime = std::make_unique<Runtime>();
    Owner owner;
    // The process id keeps test programs that run side by side out of each other's files.
    const std::string folder = testing::TempDir() + "files_test." + std::to_string(getpid());
};

Bytes bytes(std::string_view text)
{
    return {text.begin(), text.end()};
}

} // namespace

TEST_F(FilesTest, AreReplacedWhole)
{
    const std::string path = folder + "/deep/save";
    replaceFile(path, "old");
    replaceFile(path, "new");
    EXPECT_EQ(readText(path), "new");
    EXPECT_THAT(filesIn(folder + "/deep"), ElementsAre("save"));

    std::filesystem::create_directory(path + ".new"); // so that the draft cannot be written
    // The failure comes before the old file is touched, so "new" is still there to read.
    EXPECT_THROW(replaceFile(path, "lost"), std::runtime_error);
    EXPECT_EQ(readText(path), "new");
}

TEST_F(FilesTest, ReplacedOnesMayLieBehindLinks)
{
    namespace fs = std::filesystem;
    fs::create_directories(folder + "/drive");
    // A link's target counts from the folder the link lies in, so the chain goes from save to
    // drive/link to drive/file. Simply renaming a draft over save would put a file in place of the
    // link.
    fs::create_symlink("drive/link", folder + "/save");
    fs::create_symlink("file", folder + "/drive/link"); // leads to nothing yet
    for (const char* const text : {"old", "new"}) {
        replaceFile(folder + "/save", text);
        EXPECT_EQ(readText(folder + "/drive/file"), text);
    }
    EXPECT_EQ(setAside(folder + "/save"), folder + "/drive/file.damaged");
    EXPECT_TRUE(fs::is_symlink(folder + "/save") && fs::is_symlink(folder + "/drive/link"));
}

TEST_F(FilesTest, AreWrittenInOrderEvenWhenNobodyWaits)
{
    // Nobody waits for these 50 writes, but they go to one path, so one overtaking another would
    // leave an older number than 49.
    for (int i = 0; i < 50; ++i)
        writeFile(folder + "/save", bytes(std::to_string(i))).detach();
    the<Workers>().finish();
    EXPECT_EQ(readText(folder + "/save"), "49");

    const Task<Bytes> read = readFile(owner, folder + "/save");
    // finish also hands over the result, so get works without a frame.
    the<Workers>().finish();
    EXPECT_EQ(read.get(), bytes("49"));
}

TEST_F(FilesTest, DamagedOnesAreSetAside)
{
    for (int i = 0; i < 3; ++i) {
        replaceFile(folder + "/save", std::to_string(i));
        // Earlier copies are kept: the first takes the plain name and later ones count from -2.
        setAside(folder + "/save");
    }
    EXPECT_THAT(filesIn(folder), ElementsAre("save.damaged", "save.damaged-2", "save.damaged-3"));
    EXPECT_FALSE(fileExists(folder + "/save"));
    // The file is already gone, and deleting it again must not throw.
    deleteFile(folder + "/save");
}

TEST_F(FilesTest, ErrorsNameThePathAndTheReason)
{
    try {
        readFileNow(folder + "/none");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_EQ(error.what(), folder + "/none: No such file or directory");
    }
    EXPECT_THROW(readFileNow("/tmp"), std::runtime_error);
}

TEST_F(FilesTest, SettingsLast)
{
    const std::string path = folder + "/settings.json";
    // Ends the old Runtime before making the next, as a real restart would. The new one knows
    // nothing of the test's folder, so that is set again.
    const auto restart = [&] {
        runtime.reset();
        runtime = std::make_unique<Runtime>();
        the<Folders>().player = folder;
    };
    the<Settings>().set("volume", 0.5);
    the<Settings>().set("language", "de");
    // Changes are written after a delay: at 0.5 s there is no file yet, at 1.1 s the write has
    // gone to the workers.
    the<Frame>().advance(0.5f);
    the<Settings>().set("seen", 3);
    EXPECT_FALSE(fileExists(path));
    the<Frame>().advance(0.6f);
    the<Workers>().finish();
    EXPECT_TRUE(fileExists(path));
    // No frame follows this removal, but it must be on disk after the restart all the same.
    the<Settings>().remove("language");
    the<Workers>().finish();

    restart();
    EXPECT_EQ(the<Settings>().get("volume", 1.0), 0.5);
    EXPECT_EQ(the<Settings>().get("language", "en"), "en");
    EXPECT_EQ(the<Settings>().get("seen", 0), 3);
    EXPECT_EQ(the<Settings>().get("seen", "text"), "text") << "another kind";

    // The text breaks off in the middle. Settings then start with their defaults, and the file is
    // set aside, not lost.
    replaceFile(path, "{ \"volume\": ");
    restart();
    EXPECT_EQ(the<Settings>().get("volume", 1.0), 1.0);
    EXPECT_TRUE(fileExists(path + ".damaged"));
}
