/*
 * Decodes the .png and .jpg files below the shipped folder and gathers the names of those that
 * throw, so that one damaged picture does not hide the next.
 */
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/picture/picture.h"

#include <gmock/gmock.h>

#include <filesystem>

using namespace engine;

TEST(Pictures, CanBeRead)
{
    const Runtime runtime;
    std::vector<std::string> damaged;
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(
             the<Folders>().shipped, std::filesystem::directory_options::follow_directory_symlink)) {
        const std::filesystem::path& path = file.path();
        if (path.extension() != ".png" && path.extension() != ".jpg")
            continue;
        ++count;
        try {
            decodePicture(readFileNow(path));
        } catch (const std::exception& error) {
            damaged.push_back(path.filename().string() + ": " + error.what());
        }
    }
    // If no picture were found, the list of damaged ones would be empty as well and the test would
    // prove nothing.
    EXPECT_GT(count, 0);
    EXPECT_THAT(damaged, testing::IsEmpty());
}
