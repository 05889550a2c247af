/*
 * Wraps messages in colour markup and passes them to the engine's log if their channel is on. The
 * overloads with arguments fill in the text first and end in the one Log() that filters, writes by
 * priority and then raises OnLog with the same text. The channel switches belong to the one Logger
 * that Instance() gives.
 */
#include "Utils/Logger.h"

#include "Utils/Format.h"
#include "engine/core/enums.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

// Null for a value without a case, such as the combination Lua | AI; Log() then takes black.
const char* colourOf(Channel channel)
{
    switch (channel) {
    case Channel::Lua:
        return "cyan";
    case Channel::LuaNative:
        return "lightblue";
    case Channel::AI:
        return "blue";
    case Channel::Rendering:
        return "green";
    case Channel::Physics:
        return "yellow";
    case Channel::UI:
        return "purple";
    case Channel::NetDevice:
        return "orange";
    case Channel::Audio:
        return "teal";
    case Channel::Loading:
        return "olive";
    case Channel::Localisation:
        return "brown";
    case Channel::Platform:
        return "red";
    case Channel::Assert:
        return "red";
    case Channel::Build:
        return "navy";
    case Channel::Analytics:
        return "maroon";
    case Channel::SDK:
        return "orange";
    case Channel::Graph:
        return "orange";
    case Channel::Architecture:
        return "maroon";
    default:
        return nullptr;
    }
}

// Indexed by the number of the Priority, so the order must match the enumeration.
constexpr const char* priorityColours[] = {"white", "orange", "red", "red"};

} // namespace

Logger& Logger::Instance()
{
    return the<Logger>();
}

void Logger::Log(Channel channel, Priority priority, std::string_view message)
{
    const Logger& logger = Instance();
    if (!logger.IsChannelActive(channel))
        return;

    const std::string name = textOf(channel);
    const char* colour = colourOf(channel);
    if (!colour) {
        // Goes straight to the engine's log: through Log() it could come back here without end.
        logError("Please add colour for channel " + name);
        colour = "black";
    }
    // The message is an argument and not part of the pattern, so braces in it stay as they are. A
    // fatal error gets no markup.
    const std::string text = priority == Priority::FatalError
                                 ? Format("[{0}] {1}", {name, std::string(message)})
                                 : Format("<b><color={0}>[{1}] </color></b> <color={2}>{3}</color>",
                                          {colour, name, priorityColours[int(priority)], std::string(message)});

    if (priority >= Priority::Error)
        logError(text);
    else if (priority == Priority::Warning)
        logWarning(text);
    else
        logInfo(text);
    logger.OnLog.raise(channel, priority, text);
}

void Logger::Log(Channel channel, std::string_view message, const std::vector<std::string>& arguments)
{
    // The text is filled in before the channel is checked, so a place without an argument throws
    // even when the channel is off.
    Log(channel, Priority::Info, Format(message, arguments));
}

void Logger::Log(Channel channel, Priority priority, std::string_view message,
                 const std::vector<std::string>& arguments)
{
    Log(channel, priority, Format(message, arguments));
}

// Passes the same filter as other messages: with Channel::Assert off, a failed condition leaves no
// trace.
void Logger::Assert(bool condition, std::string_view message)
{
    if (!condition)
        Log(Channel::Assert, Priority::FatalError, "Assert Failed: " + std::string(message));
}

} // namespace nightlatch
