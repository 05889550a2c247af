#pragma once

#include "engine/core/bytes.h"
#include "engine/core/task.h"

/// Downloads of http, https and file addresses. Certificates are checked.
namespace engine {

struct HttpResult
{
    enum class Outcome : std::uint8_t { Success, NoConnection, TimedOut, Refused, TooLarge, BadAddress };
    Outcome outcome = Outcome::Success;
    std::string error; // for people; empty on success
    Bytes bytes;       // nothing unless it was a success

    explicit operator bool() const { return outcome == Outcome::Success; }
};

struct HttpLimits
{
    float seconds = 30; // for all of it
    std::size_t bytes = 64 << 20;
};

/// The result arrives during Phase::Routines. A failure is a result too, not an exception. When the owner or the
/// program ends, nobody waits for the rest of a download.
Task<HttpResult> httpGet(const Owner& owner, const std::string& address, HttpLimits limits = {});
/// The same, but asks only whether it is there: a success has no bytes.
Task<HttpResult> httpHead(const Owner& owner, const std::string& address, float seconds);

} // namespace engine
