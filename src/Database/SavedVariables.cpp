/*
 * Keeps two maps, the values of a new game and the current ones, and turns the current ones into
 * JSON and back.
 */
#include "Database/SavedVariables.h"

namespace nightlatch {

void SavedVariables::Declare(const Map& initial)
{
    for (const auto& [name, value] : initial) {
        // A later declaration changes the value for the next new game, but not the current one.
        this->initial.insert_or_assign(name, value);
        variables.try_emplace(name, value);
    }
}

const Value* SavedVariables::Get(std::string_view name) const
{
    const auto found = variables.find(name);
    return found == variables.end() ? nullptr : &found->second;
}

void SavedVariables::Set(std::string_view name, Value value)
{
    variables.insert_or_assign(std::string(name), std::move(value));
}

std::string SavedVariables::ToJson() const
{
    return toJson(Value::Map(variables.begin(), variables.end()));
}

void SavedVariables::FromJson(const std::string& text)
{
    const Value saved = parseJson(text, "saved variables");
    // Starts from the initial values and lays the saved ones over them; saved names that were not
    // declared stay too.
    Map merged = initial;
    for (const auto& [name, value] : saved.map())
        merged.insert_or_assign(name, value);
    variables = std::move(merged);
}

} // namespace nightlatch
