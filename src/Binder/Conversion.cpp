/*
 * Turns a value of one described type into another for a binder. Convert() chooses by the wanted
 * type: booleans go through ToBool() and its comparison, text through ToText() and the formatters,
 * equal types are copied, and the rest passes through a Value. A false result means that the types
 * don't fit.
 */
#include "Binder/Conversion.h"

#include "Database/LocalizedThing.h"
#include "Utils/Format.h"
#include "engine/core/content.h"
#include "engine/core/formats.h"

#include <charconv>
#include <cmath>

namespace nightlatch {

namespace {

bool IsNumber(const Type& type)
{
    return type.kind == Kind::Integer || type.kind == Kind::Real;
}

std::string PlainText(float value)
{
    char text[64];
    // Without a given precision, to_chars writes the shortest digits that read back as the same
    // number, so 0.1f gives 0.1. It adds no terminator, hence the end pointer.
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

std::string PlainText(double value)
{
    char text[400];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

/// As close as two that were computed on different ways may be.
bool AreAlmostEqual(float a, float b)
{
    constexpr float least = 8 * std::numeric_limits<float>::denorm_min();
    // The tolerance is a millionth of the larger amount, about 0.001 at 1000. The tiny least keeps
    // two zeros equal, as 0 < 0 would be false.
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), least);
}

} // namespace

// The caller decides equality, exactly for integers and with a tolerance for reals. Less and
// Greater stay exact, so a real slightly above the other can be both greater and equal.
template <class Number>
bool Conversion::Compare(Number value, Number with, bool areEqual) const
{
    switch (comparisonOperator) {
    case ComparisonOperator::Equal:
        return areEqual;
    case ComparisonOperator::NotEqual:
        return !areEqual;
    case ComparisonOperator::Less:
        return value < with;
    case ComparisonOperator::LessOrEqual:
        return value < with || areEqual;
    case ComparisonOperator::Greater:
        return value > with;
    case ComparisonOperator::GreaterOrEqual:
        return value > with || areEqual;
    }
    return false;
}

bool Conversion::ToBool(bool& to, const Type& given, const void* from) const
{
    switch (given.kind) {
    case Kind::Boolean:
        to = *static_cast<const bool*>(from);
        break;
    case Kind::Enumeration: {
        // An enumeration is true if the text of its value is listed in enumBools; with an empty
        // list it is false before any reversal.
        const std::string state = writeValue(given, from).text();
        to = std::find(enumBools.begin(), enumBools.end(), state) != enumBools.end();
        break;
    }
    case Kind::Integer: {
        const std::int64_t value = writeValue(given, from).integer();
        to = Compare(value, comparisonValue, value == comparisonValue);
        break;
    }
    case Kind::Real: {
        const float value = float(writeValue(given, from).real()), with = float(comparisonValue);
        to = Compare(value, with, AreAlmostEqual(value, with));
        break;
    }
    default:
        return false;
    }
    // The reversal comes after the comparison: 5 greater than 3 is true, and with
    // oppositeBoolValue it becomes false.
    to = to != oppositeBoolValue;
    return true;
}

std::string Conversion::ToText(const Type& given, const void* from) const
{
    if (&given == &typeOf<LocalizedThing>)
        return static_cast<const LocalizedThing*>(from)->GetLocalizedString();
    switch (given.kind) {
    case Kind::Boolean:
        return *static_cast<const bool*>(from) != oppositeBoolValue ? "True" : "False";
    case Kind::Integer: {
        const std::int64_t value = writeValue(given, from).integer();
        return autoFormatNumber ? numberText(value) : std::to_string(value);
    }
    case Kind::Real:
        return given.size == sizeof(float) ? PlainText(*static_cast<const float*>(from))
                                           : PlainText(*static_cast<const double*>(from));
    default:
        break;
    }
    const Value value = writeValue(given, from);
    // What is not written as text, such as a structure, is shown as JSON.
    return value.as<std::string>() ? value.text() : toJson(value);
}

bool Conversion::Convert(const Type& wanted, void* to, const Type& given, const void* from) const
{
    // An observable target receives exactly one element, converted by the same rules as a plain
    // one.
    if (wanted.kind == Kind::Observable) {
        bool isDone = false;
        wanted.replace(
            to, 1, [&](std::size_t, void*, void* element) { isDone = Convert(*wanted.element, element, given, from); });
        return isDone;
    }
    if (wanted.kind == Kind::Boolean)
        return ToBool(*static_cast<bool*>(to), given, from);
    if (wanted.kind == Kind::Text) {
        // formatterText takes precedence, and formatterString is then ignored.
        if (!formatterText.IsEmpty()) {
            const bool isNumber = given.kind == Kind::Integer || given.kind == Kind::Real; // the text may count with it
            *static_cast<std::string*>(to) =
                LocalizedThing(formatterText)
                    .SetParam("value", isNumber ? writeValue(given, from) : Value(ToText(given, from)));
            return true;
        }
        const std::string text = ToText(given, from);
        FormatWriter write;
        // Reals, and integers without automatic formatting, are formatted from the number itself.
        // In other cases the writer stays empty and only the finished text is passed.
        if (IsNumber(given) && (given.kind == Kind::Real || !autoFormatNumber))
            write = [&](std::size_t, std::string_view format) {
                return FormatNumber(writeValue(given, from).real(), format);
            };
        *static_cast<std::string*>(to) = formatterString.empty() ? text : Format(formatterString, {text}, write);
        return true;
    }
    // This stands after booleans and text, so that reversal and formatters also apply when both
    // types are the same.
    if (&wanted == &given) {
        copyValue(wanted, to, from);
        return true;
    }
    Value value = writeValue(given, from);
    // In the usual rounding mode llrint takes halves to the even neighbour, so 2.5 becomes 2 and
    // 3.5 becomes 4. Booleans become 1 or 0 after the reversal, and enumerations their number.
    if (wanted.kind == Kind::Integer && given.kind == Kind::Real)
        value = std::llrint(value.real());
    else if (IsNumber(wanted) && given.kind == Kind::Boolean)
        value = int(value.boolean() != oppositeBoolValue);
    else if (wanted.kind == Kind::Integer && given.kind == Kind::Enumeration)
        value = given.enumeration().valueOf(value.text());
    // A value that the wanted type refuses becomes a false result, which the binder logs; other
    // exceptions pass through.
    try {
        readValue(wanted, to, value, "", "");
        return true;
    } catch (const std::invalid_argument&) {
        return false;
    }
}

} // namespace nightlatch
