#pragma once

#include "Database/LocalizedThing.h"
#include "engine/core/type.h"

#include <string>
#include <vector>

namespace engine {
class Description;
}

namespace nightlatch {

enum class ComparisonOperator { Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };

/// How a value becomes what a member of the interface takes: a number a text, a state a switch.
struct Conversion
{
    // To a text:
    std::string formatterString = "{0}"; // "{0} kg", or for a number with a fraction "{0:0.0} kg"
    LocalizedThing formatterText;        // or in the player's language: "UI.days_left", whose text has {value} in it
    bool autoFormatNumber = true;        // whole numbers as 1,234,567

    // To a truth:
    std::vector<std::string> enumBools;                                // the states that count as true
    ComparisonOperator comparisonOperator = ComparisonOperator::Equal; // of a number with comparisonValue
    std::int64_t comparisonValue = 0;
    bool oppositeBoolValue = false;

    /// False if the one can't become the other; then `to` stays as it is.
    bool Convert(const Type& wanted, void* to, const Type& given, const void* from) const;

private:
    bool ToBool(bool& to, const Type& given, const void* from) const;
    std::string ToText(const Type& given, const void* from) const;
    template <class Number>
    bool Compare(Number value, Number with, bool areEqual) const;
};

} // namespace nightlatch
