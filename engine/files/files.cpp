/*
 * Reads, replaces, renames and lists files with POSIX calls and std::filesystem. writeFile() goes
 * through the shared Writes object, which lines up writes of the same path and hands each to a
 * worker when its time comes; there replaceFile() does the blocking part, as it does for direct
 * callers. Writes settles the order, while Turn keeps two threads from replacing the same file at
 * once. File holds the handle and turns failed calls into exceptions with the path.
 */
#include "engine/files/files.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"

#include <condition_variable>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <set>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace engine {

namespace {

constexpr std::int64_t largestFile = 1 << 30;

[[noreturn]] void fail(const std::string& path, const std::string& why)
{
    throw std::runtime_error(path + ": " + why);
}

/// Stops unless a system call went well.
void check(bool isGood, const std::string& path)
{
    if (!isGood)
        fail(path, std::strerror(errno));
}

void check(const std::error_code& error, const std::string& path)
{
    if (error)
        fail(path, error.message());
}

/// An open file.
class File
{
public:
    // If opening fails, the constructor throws and the destructor doesn't run, so -1 is not
    // closed. The path is kept by reference and must outlive the object.
    File(const std::string& path, int flags) : path(path), handle(::open(path.c_str(), flags | O_CLOEXEC, 0644))
    {
        check(handle >= 0, path);
    }
    File(const File&) = delete;
    ~File() { ::close(handle); }

    template <class Buffer>
    void readAll(Buffer& buffer) const
    {
        struct stat about;
        check(::fstat(handle, &about) == 0, path);
        if (!S_ISREG(about.st_mode))
            fail(path, "not a file");
        if (about.st_size > largestFile)
            fail(path, "too large");
        buffer.resize(std::size_t(about.st_size));
        // read() may give fewer bytes than asked for, so the loop goes on from there; an
        // interrupted call adds 0 and is repeated.
        for (std::size_t at = 0; at < buffer.size();) {
            const ssize_t count = ::read(handle, buffer.data() + at, buffer.size() - at);
            check(count >= 0 || errno == EINTR, path);
            if (count == 0)
                fail(path, "became shorter while it was read");
            at += std::size_t(std::max(count, ssize_t(0)));
        }
    }

    void writeAll(std::string_view bytes) const
    {
        while (!bytes.empty()) {
            const ssize_t count = ::write(handle, bytes.data(), bytes.size());
            check(count >= 0 || errno == EINTR, path);
            bytes.remove_prefix(std::size_t(std::max(count, ssize_t(0))));
        }
    }

    void flushToDisk() const { check(::fsync(handle) == 0, path); }

private:
    const std::string& path;
    int handle;
};

/// The file itself, which may not be there yet: whatever takes its place leaves a link to it alone.
std::string behindLinks(fs::path path)
{
    std::error_code ignored;
    // A relative target counts from the link's folder: /a/save leading to b/save gives /a/b/save.
    // An absolute one replaces the whole path. The limit ends a circle of links.
    for (int i = 0; i < 40 && fs::is_symlink(path, ignored); ++i)
        path = path.parent_path() / fs::read_symlink(path);
    return path;
}

/// Whoever replaces a file waits for others who do so, but not for those who write another one: that may lie on a drive
/// which does not answer.
class Turn
{
public:
    explicit Turn(const std::string& path) : path(path)
    {
        std::unique_lock lock(all().mutex);
        // The test also takes the path: insert() succeeds for one thread at a time, and the others
        // sleep until the path is erased.
        all().isOver.wait(lock, [this] { return all().paths.insert(this->path).second; });
    }
    Turn(const Turn&) = delete;
    ~Turn()
    {
        const std::lock_guard lock(all().mutex);
        all().paths.erase(path);
        all().isOver.notify_all();
    }

private:
    struct All
    {
        std::mutex mutex;
        std::condition_variable isOver;
        std::set<std::string> paths;
    };
    static All& all()
    {
        static All& all = *new All; // a write may outlast the program
        return all;
    }
    const std::string& path;
};

/// Lets the writes of one path wait for each other.
class Writes : public Owner
{
public:
    Task<> write(std::string path, Bytes bytes)
    {
        Completion<> written;
        // With writes A, B and C of one path, A finds no line and starts at once, B leaves its own
        // task as the last and awaits A's, and C awaits B's.
        const auto [line, isFirst] = lines.try_emplace(path, Line{written.task(), 0});
        ++line->second.length;
        if (!isFirst)
            co_await std::exchange(line->second.last, written.task());

        std::exception_ptr failure;
        try {
            // Owned by Writes, not by whoever asked, so their end doesn't cancel it.
            const Task<> work = onWorker(*this, [path, bytes = std::move(bytes)] { replaceFile(path, bytes); });
            co_await work;
        } catch (...) {
            failure = std::current_exception();
        }
        // Looked up again, because inserts made during the waits can invalidate the iterator.
        if (--lines.at(path).length == 0)
            lines.erase(path);
        // Set after a failure too, so that the next write of this path still runs; the exception
        // goes to this write's own task.
        written.set();
        if (failure)
            std::rethrow_exception(failure);
    }

private:
    struct Line
    {
        Task<> last;
        int length;
    };
    std::unordered_map<std::string, Line> lines;
};

} // namespace

Folders::Folders()
{
    const fs::path program = fs::read_symlink("/proc/self/exe");
    // For /opt/game/bin/run it tries /opt/game/bin/content, then /opt/game/content, and so on
    // upwards. At the root it settles for /content, there or not, so the loop ends.
    for (fs::path folder = program.parent_path(); shipped.empty(); folder = folder.parent_path()) {
        std::error_code ignored;
        if (fs::is_directory(folder / "content", ignored) || folder == folder.root_path())
            shipped = folder / "content";
    }
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const fs::path folder = data && *data == '/' ? fs::path(data) : fs::path(home ? home : "/tmp") / ".local/share";
    player = folder / program.filename();
}

Task<Bytes> readFile(const Owner& owner, std::string path)
{
    return onWorker(owner, [path = std::move(path)] { return readFileNow(path); });
}

Task<> writeFile(std::string path, Bytes bytes)
{
    return the<Writes>().write(std::move(path), std::move(bytes));
}

// What cannot be reached counts as there, so that restoreJson() tries to read it, meets the error
// and returns false instead of taking it for a missing file.
bool fileExists(const std::string& path)
{
    std::error_code error;
    const fs::file_type type = fs::status(path, error).type();
    return type == fs::file_type::regular || type == fs::file_type::none; // it is there, but cannot be reached
}

Bytes readFileNow(const std::string& path)
{
    Bytes bytes;
    File(path, O_RDONLY).readAll(bytes);
    return bytes;
}

std::string readText(const std::string& path)
{
    std::string text;
    File(path, O_RDONLY).readAll(text);
    return text;
}

Value readJson(const std::string& path)
{
    return parseJson(readText(path), path);
}

void replaceFile(const std::string& name, std::string_view bytes)
{
    const std::string path = behindLinks(name);
    const std::string folder = fs::path(path).parent_path();
    const std::string draft = path + ".new"; // one left behind by a sudden end is overwritten by the next
    if (!folder.empty())
        makeFolder(folder);

    // Taken on the path behind the links, so that two links to one file share a turn, as they
    // share the draft.
    const Turn turn(path);
    try {
        const File file(draft, O_WRONLY | O_CREAT | O_TRUNC);
        file.writeAll(bytes);
        // On disk before the rename, or a power cut could leave the name on a file without its
        // bytes.
        file.flushToDisk();
        check(::rename(draft.c_str(), path.c_str()) == 0, path);
    } catch (...) {
        ::unlink(draft.c_str());
        throw;
    }
    // The rename changes the folder, which needs a flush of its own. If that fails, the caller
    // gets an exception although the new bytes are in place.
    const std::string place = folder.empty() ? "." : folder;
    File(place, O_RDONLY | O_DIRECTORY).flushToDisk();
}

void replaceFile(const std::string& path, const Bytes& bytes)
{
    replaceFile(path, viewOf(bytes));
}

std::string setAside(const std::string& name)
{
    const std::string path = behindLinks(name);
    std::string to = path + ".damaged";
    for (int i = 2; fs::exists(to); ++i)
        to = path + ".damaged-" + std::to_string(i);
    check(::rename(path.c_str(), to.c_str()) == 0, path);
    return to;
}

bool restoreJson(const std::string& path, const std::function<void(const Value&)>& take)
try {
    if (fileExists(path))
        take(readJson(path));
    return true;
} catch (const std::invalid_argument& error) {
    logError(error.what());
    try {
        logError("What it kept starts anew; the old file is now " + setAside(path));
        // True, as the way is free for a new file; if setting aside fails, the old one is still
        // there, hence false.
        return true;
    } catch (...) {
        logException();
        return false;
    }
} catch (...) {
    logException();
    return false;
}

void deleteFile(const std::string& path)
{
    check(::unlink(path.c_str()) == 0 || errno == ENOENT, path);
}

void makeFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    check(error, path);
}

std::vector<std::string> filesIn(const std::string& folder)
{
    std::vector<std::string> names;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        if (entry.is_regular_file(ignored))
            names.push_back(entry.path().filename());
    // Directories are listed in no set order; this one goes by characters, so a10 stands before
    // a2.
    std::sort(names.begin(), names.end());
    return names;
}

} // namespace engine
