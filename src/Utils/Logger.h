#pragma once

#include "Utils/Engine.h"
#include "engine/core/event.h"

#include <string>
#include <string_view>

namespace nightlatch {

/// Which part of the program a message comes from.
enum class Channel : std::uint32_t {
    Lua = 1,
    LuaNative = 2,
    AI = 4,
    Rendering = 8,
    Physics = 16,
    UI = 32,
    NetDevice = 64,
    Audio = 128,
    Loading = 256,
    Localisation = 512,
    Platform = 1024,
    Assert = 2048,
    Build = 4096,
    Analytics = 8192,
    Animation = 16384,
    SDK = 32768,
    Graph = 65536,
    Architecture = 131072,
};
constexpr Channel operator|(Channel a, Channel b)
{
    return Channel(std::uint32_t(a) | std::uint32_t(b));
}

enum class Priority : std::int32_t { Info, Warning, Error, FatalError };

/// What the subsystems say about themselves: each message has a channel, which can be switched off, and a priority.
class Logger
{
public:
    static void Log(Channel channel, std::string_view message) { Log(channel, Priority::Info, message); }
    static void Log(Channel channel, Priority priority, std::string_view message);
    /// Puts the arguments in place of {0}, {1} and so on.
    static void Log(Channel channel, std::string_view message, const std::vector<std::string>& arguments);
    static void Log(Channel channel, Priority priority, std::string_view message,
                    const std::vector<std::string>& arguments);
    /// Writes a fatal error if the condition is false, and goes on.
    static void Assert(bool condition, std::string_view message);

    static Logger& Instance();

    /// Hears each message after it was written, with its colours.
    Event<Channel, Priority, const std::string&> OnLog;

    // A message is written only if all its channels are on; at first they are.
    static constexpr Channel kAllChannels = Channel(0xffffffff);
    void ResetChannels() { SetChannels(kAllChannels); }
    void SetChannels(Channel channels) { m_Channels = channels; }
    void AddChannel(Channel channels) { m_Channels = m_Channels | channels; }
    void RemoveChannel(Channel channels) { m_Channels = Channel(std::uint32_t(m_Channels) & ~std::uint32_t(channels)); }
    void ToggleChannel(Channel channels) { m_Channels = Channel(std::uint32_t(m_Channels) ^ std::uint32_t(channels)); }
    bool IsChannelActive(Channel channels) const { return (m_Channels | channels) == m_Channels; }

private:
    Channel m_Channels = kAllChannels;
};

} // namespace nightlatch
