#include "engine/core/log.h"

#include "engine/core/runtime.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

void write(LogLevel level, std::string_view text, std::string_view context)
{
    const bool isMain = std::this_thread::get_id() == mainThread && Runtime::isRunning();
    if (!isMain || level >= the<Log>().shown) {
        static const bool isTerminal = isatty(STDERR_FILENO);
        static constexpr const char* colours[] = {"", "\033[33m", "\033[31m"};
        static std::mutex mutex;
        const std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%.*s%s%.*s%s\n", isTerminal ? colours[int(level)] : "", int(context.size()), context.data(),
                     context.empty() ? "" : ": ", int(text.size()), text.data(), isTerminal ? "\033[0m" : "");
    }
    if (isMain)
        the<Log>().written.raise({level, std::string(text), std::string(context)});
}

} // namespace

void logInfo(std::string_view text, std::string_view context) { write(LogLevel::Info, text, context); }
void logWarning(std::string_view text, std::string_view context) { write(LogLevel::Warning, text, context); }
void logError(std::string_view text, std::string_view context) { write(LogLevel::Error, text, context); }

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
