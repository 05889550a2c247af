#pragma once

#include "engine/core/value.h"
#include "engine/scene/component.h"

namespace engine {

/// Named values of a scene object, for the graphs on it and below it, which call them Object.name: what a designer
/// tells them, and what the game tells them on the way. They may be other objects and components, named by their path.
class GraphVariables : public Component
{
public:
    std::map<std::string, Value> variables;
    std::map<std::string, Ref<Owner>> objects;

    /// Throws std::invalid_argument if there is none of this name.
    Value get(const std::string& name) const;
    void set(const std::string& name, Value value) { variables.insert_or_assign(name, std::move(value)); }

    void describe(Description& d);
};

} // namespace engine
