/*
 * Turns numbers into text for people. Plain digits are made first, then separators go in from the
 * right, so that an insertion doesn't shift the places still to come. fixedText() leaves the
 * player's style out.
 */
#include "engine/core/formats.h"

#include "engine/core/runtime.h"

#include <charconv>
#include <cmath>

namespace engine {

std::string numberText(std::int64_t value)
{
    return numberText(value, the<NumberStyle>());
}

std::string numberText(std::int64_t value, const NumberStyle& style)
{
    std::string text = std::to_string(value);
    const std::size_t first = value < 0 ? 1 : 0;
    for (std::size_t at = text.size(); at > first + 3;)
        text.insert(at -= 3, style.group);
    return text;
}

std::string fixedText(double value, int decimals)
{
    if (!std::isfinite(value))
        return std::isnan(value) ? "NaN" : value < 0 ? "-∞" : "∞";
    // The largest double has 309 digits before the point; with sign, point and 50 decimals that
    // makes 361.
    char digits[400];
    std::string text(
        digits,
        std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed, std::min(decimals, 50)).ptr);
    // -0.001 at two decimals gives -0.00, which loses its sign here.
    if (text.find_first_not_of("-0.") == text.npos && text.starts_with('-'))
        text.erase(0, 1);
    return text;
}

std::string numberText(double value, int decimals)
{
    const NumberStyle& style = the<NumberStyle>();
    std::string text = fixedText(value, decimals);
    if (!std::isfinite(value))
        return text;
    const std::size_t point = std::min(text.find('.'), text.size());
    if (point < text.size())
        text.replace(point, 1, style.point);
    const std::size_t first = text.starts_with('-') ? 1 : 0;
    // 1234567.50 has its point at 7, so groups go in at 4 and 1.
    for (std::size_t at = point; at > first + 3;)
        text.insert(at -= 3, style.group);
    return text;
}

} // namespace engine
