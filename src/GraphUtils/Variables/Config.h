#pragma once

#include "Utils/Engine.h"
#include "engine/core/content.h"

#include <optional>

/// Finds what graphs call by the kind of variable and its name as designers write it: "Saved" and "Has Finished
/// Tutorial", "Constants" and "SafeCracking/Hint Cooldown".
namespace nightlatch {

struct ReactivePropertyInfo
{
    std::string PropertyType; // "GraphUtils.Constants+SafeCracking"
    std::string PropertyName; // "HintCooldown"
};
ReactivePropertyInfo ConvertToProperty(const std::string& kind, std::string variableName);

struct FoundVariable
{
    Described owner;
    const Field& field;
};
/// Logs what is missing, and gives none.
std::optional<FoundVariable> FindVariable(const std::string& kind, const std::string& variableName);

/// So that all graphs know Constants, Global and Saved, and what stands in KnownObjects.h.
void NameVariablesForGraphs();

} // namespace nightlatch
