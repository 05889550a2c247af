#pragma once

#include "engine/core/bytes.h"
#include "engine/core/task.h"
#include "engine/core/value.h"

#include <functional>

/// Whole files, of the two folders that the program knows: what it was shipped with, and what belongs to the player.
///
/// The functions that return a Task work beside the main thread; the others may be called from any thread, and keep the
/// main one waiting. All of them throw std::runtime_error with the path and the reason: "/a/b: No such file or
/// directory".
namespace engine {

/// Both without a slash at the end. Tests set them to folders of their own.
struct Folders
{
    Folders();
    /// The nearest folder named `content` beside the program or above it. Never written to.
    std::string shipped;
    /// ~/.local/share/PROGRAM, or where XDG_DATA_HOME says. It may not exist yet.
    std::string player;
};

// --------------------------------------------------------------------------------------------- beside the main thread

Task<Bytes> readFile(const Owner& owner, std::string path);

/// Puts the bytes in the place of what the file held, as replaceFile() does. Writes of one path happen in the order in
/// which they began, and happen even if whoever began them ends. Workers::finish() waits for them.
Task<> writeFile(std::string path, Bytes bytes);

// ----------------------------------------------------------------------------------------------------------- at once

bool fileExists(const std::string& path);
Bytes readFileNow(const std::string& path);
std::string readText(const std::string& path);
/// Errors name the file and the line.
Value readJson(const std::string& path);

/// In one step: whatever happens, the file holds either all of the old bytes or all of the new ones. Makes missing
/// folders. A link stays one, and what it leads to is replaced.
void replaceFile(const std::string& path, std::string_view bytes);
void replaceFile(const std::string& path, const Bytes& bytes);

/// Renames a damaged file, so that it makes room and is still there for whoever wants to save something of it. Returns
/// its new path: "save.damaged", or "save.damaged-2" and so on.
std::string setAside(const std::string& path);

/// Gives `take` what the program itself keeps in a JSON file; nothing happens if there is none. A file that was read
/// and is wrong, for which `take` too may throw std::invalid_argument, is logged and set aside. False for one that
/// could not be read: it may be good, so nobody shall write over it.
bool restoreJson(const std::string& path, const std::function<void(const Value&)>& take);

/// No error if there is none.
void deleteFile(const std::string& path);
/// With the folders above it.
void makeFolder(const std::string& path);

/// The names of the files in a folder, sorted; empty when there is no such folder.
std::vector<std::string> filesIn(const std::string& folder);

} // namespace engine
