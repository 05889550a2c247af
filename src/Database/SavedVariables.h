#pragma once

#include "Utils/Engine.h"
#include "engine/core/value.h"

#include <map>

namespace nightlatch {

/// The variables of the graphs that last with the player's progress: the<SavedVariables>(). The save holds them beside
/// the models. Each is a truth, a number or a text.
class SavedVariables
{
public:
    using Map = std::map<std::string, Value, std::less<>>;

    /// Those there are, with their values in a new game. One that has a value already keeps it.
    void Declare(const Map& initial);

    /// None if there is no such variable.
    const Value* Get(std::string_view name) const;
    void Set(std::string_view name, Value value);

    /// Back to a new game.
    void Clear() { variables = initial; }
    std::string ToJson() const;
    /// A variable that the text lacks starts as in a new game. Throws std::invalid_argument, and changes nothing, for a
    /// text that does not come from ToJson().
    void FromJson(const std::string& text);

private:
    Map initial, variables;
};

} // namespace nightlatch
