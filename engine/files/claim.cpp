/*
 * Claims a folder through an exclusive flock() on a file in it.
 */
#include "engine/files/claim.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>

namespace engine {

bool claimFolder(const std::string& path)
{
    std::error_code error;
    std::filesystem::create_directories(path, error);
    const std::string lock = path + "/lock";
    const int handle = ::open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644); // the system closes it at the end
    // Only EWOULDBLOCK, a lock held elsewhere, gives false; other failures count as claimed.
    return handle < 0 || ::flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace engine
