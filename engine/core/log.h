#pragma once

#include "engine/core/event.h"

#include <string>
#include <string_view>

namespace engine {

enum class LogLevel : std::uint8_t { Info, Warning, Error };

struct LogEntry
{
    LogLevel level;
    std::string text;
    std::string context; // the name of the object that it is about, or empty
};

// These may be called from any thread, and before the program runs or after.
void logInfo(std::string_view text, std::string_view context = {});
void logWarning(std::string_view text, std::string_view context = {});
void logError(std::string_view text, std::string_view context = {});

/// Writes down the exception being handled, as an error: call it inside `catch (...)`.
void logException(std::string_view context = {});
/// The text of the exception being handled.
std::string textOfException();

/// Where entries of the main thread can be heard: the<Log>().written.
struct Log
{
    Event<const LogEntry&> written;
    /// What the console shows; the rest is only heard.
    LogLevel shown = LogLevel::Info;
};

} // namespace engine
