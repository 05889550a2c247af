#include "engine/core/log.h"

#include "engine/core/runtime.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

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

void write(LogLevel level, std::string_view text, std::string_view context)
{
    const bool isMain = std::this_thread::get_id() == mainThread && Runtime::isRunning();
    if (!isMain || level >= the<Log>().shown) {
        static const bool isTerminal = isatty(STDERR_FILENO);
        static constexpr const char* colours[] = {"", "\033[33m", "\033[31m"};
        const std::string plain = withoutMarkup(text);
        static std::mutex mutex;
        const std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%.*s%s%.*s%s\n", isTerminal ? colours[int(level)] : "", int(context.size()),
                     context.data(), context.empty() ? "" : ": ", int(plain.size()), plain.data(),
                     isTerminal ? "\033[0m" : "");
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
