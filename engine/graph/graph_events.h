#pragma once

#include "engine/core/event.h"
#include "engine/core/value.h"

namespace engine {

/// Named events between the game and its graphs: the<GraphEvents>().trigger("BELL_RINGS", visitor).
class GraphEvents
{
public:
    using Event = engine::Event<const Value&>;
    Event& operator[](std::string_view name)
    {
        const auto known = events.find(name);
        return known != events.end() ? known->second : events[std::string(name)];
    }
    /// Whether it is worth while to trigger it.
    bool isHeard(std::string_view name) { return !(*this)[name].isEmpty(); }
    /// All who listen are called before it returns.
    void trigger(std::string_view name, const Value& argument = {}) { (*this)[name].raise(argument); }

private:
    std::map<std::string, Event, std::less<>> events;
};

} // namespace engine
