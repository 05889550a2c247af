#pragma once

#include "engine/core/value.h"

#include <string>

namespace engine {

/// Takes down what happens, for those who want to improve the game.
class Analytics
{
public:
    virtual ~Analytics() = default;

    /// Who plays, from now on. `service` is one of those that the program tells: each has its own words.
    virtual void setUser(const std::string& service, const std::string& id, const std::string& name) = 0;
    virtual void send(const std::string& service, const std::string& event, Value::Map parameters) = 0;
    /// Brings away what waits.
    virtual void flush() = 0;
};

} // namespace engine
