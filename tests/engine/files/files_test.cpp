#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

/// A program whose player starts with an empty folder.
struct FilesTest : testing::Test
{
    FilesTest() { std::filesystem::remove_all(folder), the<Folders>().player = folder; }
    ~FilesTest() override { std::filesystem::remove_all(folder); }

    Runtime runtime;
    Owner owner;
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
    EXPECT_THROW(replaceFile(path, "lost"), std::runtime_error);
    EXPECT_EQ(readText(path), "new");
}

TEST_F(FilesTest, AreWrittenInOrderEvenWhenNobodyWaits)
{
    for (int i = 0; i < 50; ++i)
        writeFile(folder + "/save", bytes(std::to_string(i))).detach();
    the<Workers>().finish();
    EXPECT_EQ(readText(folder + "/save"), "49");

    const Task<Bytes> read = readFile(owner, folder + "/save");
    the<Workers>().finish();
    EXPECT_EQ(read.get(), bytes("49"));
}

TEST_F(FilesTest, DamagedOnesAreSetAside)
{
    for (int i = 0; i < 3; ++i) {
        replaceFile(folder + "/save", std::to_string(i));
        setAside(folder + "/save");
    }
    EXPECT_THAT(filesIn(folder), ElementsAre("save.damaged", "save.damaged-2", "save.damaged-3"));
    EXPECT_FALSE(fileExists(folder + "/save"));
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
