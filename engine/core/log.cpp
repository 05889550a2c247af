#include "engine/core/log.h"

#include "engine/core/runtime.h"

#include <climits>
#include <mutex>
#include <poll.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();
constexpr int patience = 200; // milliseconds

/// Entries may carry markup, <b> and <color=red>, for those who draw them. The console has its own colours.
std::string withoutMarkup(std::string_view text)
{
    std::string plain;
    while (!text.empty()) {
        const bool isTag = text.starts_with("<b>") || text.starts_with("</b>") || text.starts_with("<color=") ||
                           text.starts_with("</color>");
        const std::size_t length = isTag ? std::min(text.find('>'), text.size() - 1) + 1 : 1;
        if (!isTag)
            plain += text[0];
        text.remove_prefix(length);
    }
    return plain;
}

/// Whoever reads the messages through a pipe may have stopped: then they are lost, and the program goes on. It waits
/// for him once, and no more until he reads again.
void print(std::string_view line)
{
    static bool isStuck = false;
    while (!line.empty()) {
        pollfd reader{STDERR_FILENO, POLLOUT, 0};
        isStuck = ::poll(&reader, 1, isStuck ? 0 : patience) == 0;
        if (isStuck)
            return;
        const ssize_t count = ::write(STDERR_FILENO, line.data(), std::min<std::size_t>(line.size(), PIPE_BUF));
        if (count < 0 && errno != EINTR)
            return;
        line.remove_prefix(std::size_t(std::max(count, ssize_t(0))));
    }
}

void write(LogLevel level, std::string_view text, std::string_view context)
{
    const bool isMain = std::this_thread::get_id() == mainThread && Runtime::isRunning();
    if (!isMain || level >= the<Log>().shown) {
        static const bool isTerminal = isatty(STDERR_FILENO);
        static constexpr const char* colours[] = {"", "\033[33m", "\033[31m"};
        std::string line = isTerminal ? colours[int(level)] : "";
        if (!context.empty())
            line.append(context) += ": ";
        line += withoutMarkup(text) + (isTerminal ? "\033[0m\n" : "\n");
        static std::mutex mutex;
        const std::lock_guard lock(mutex);
        print(line);
    }
    if (isMain)
        the<Log>().written.raise({level, std::string(text), std::string(context)});
}

} // namespace

void logInfo(std::string_view text, std::string_view context)
{
    write(LogLevel::Info, text, context);
}
void logWarning(std::string_view text, std::string_view context)
{
    write(LogLevel::Warning, text, context);
}
void logError(std::string_view text, std::string_view context)
{
    write(LogLevel::Error, text, context);
}

void logException(std::string_view context)
{
    logError(textOfException(), context);
}

std::string textOfException()
{
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "an unknown exception";
    }
}

} // namespace engine
