/*
 * Holds the default of each config key and reads values from elsewhere against it. The default's
 * type decides how Read converts a value, and its range decides which numbers are accepted.
 */
#include "Backend/Config/ConfigKeys.h"

#include <stdexcept>

namespace nightlatch {

namespace {

using Range = ConfigKeys::Range;
constexpr Range FromOne{1, 1'000'000, true}, Seconds{1, 1'000'000, false}, Metres{0, 1'000, false};
constexpr Range Chance{0, 1, false}, Factor{0.1, 10, false};

// Text that is no valid JSON stays text: "12" becomes a number, "abc" remains "abc".
Value ValueIn(const std::string& text)
{
    try {
        return parseJson(text);
    } catch (const std::invalid_argument&) {
        return text;
    }
}

} // namespace

Value ConfigKeys::Default::Read(const Value& other) const
{
    // Returns before any parsing, so a text default keeps "12" as text.
    if (value.as<std::string>())
        return other.text();
    const Value read = other.as<std::string>() ? ValueIn(other.text()) : other; // servers may have texts only
    if (value.as<bool>())
        return read.boolean();
    const double number = range.isWhole ? double(read.integer()) : read.real();
    // Both ends are allowed: Chance accepts 0 and 1, while 1.5 throws.
    if (number < range.least || number > range.most)
        throw std::invalid_argument("expected something from " + toJson(range.least) + " to " + toJson(range.most) +
                                    ", found " + toJson(read));
    return read;
}

const std::map<std::string_view, ConfigKeys::Default>& ConfigKeys::Defaults()
{
    // Built on the first call and shared afterwards; each KEY_AS entry in the included list
    // becomes one pair.
    static const std::map<std::string_view, Default> defaults{
#define KEY_AS(constant, key, ...) {key, {__VA_ARGS__}},
#include "Backend/Config/ConfigKeys.inc"
    };
    return defaults;
}

} // namespace nightlatch
