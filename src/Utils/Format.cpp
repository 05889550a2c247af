/*
 * Fills the numbered places of a text and writes numbers after a pattern. Format() goes over the
 * text once and hands a place with a pattern to the caller's writer. FormatNumber() reads from its
 * pattern the most and the least decimals, then cuts down what numberText() gives.
 */
#include "Utils/Format.h"

#include "Utils/Engine.h"
#include "engine/core/formats.h"
#include "engine/core/runtime.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace nightlatch {

std::string Format(std::string_view text, const std::vector<std::string>& arguments, const FormatWriter& write)
{
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // Skips the first of two equal braces; the second is copied below. "{{{0}}}" with "x"
        // gives "{x}", and a lone "}" stays.
        if ((c == '{' || c == '}') && i + 1 < text.size() && text[i + 1] == c)
            ++i;
        else if (c == '{') {
            const char* const end = text.data() + text.size();
            std::size_t place = 0;
            const auto [stop, error] = std::from_chars(text.data() + i + 1, end, place);
            // Without a colon the brace has to follow the number at once. In "{0:0.0}" the writer
            // gets what stands between colon and brace.
            const char* const close = stop != end && *stop == ':' ? std::find(stop, end, '}') : stop;
            if (error != std::errc() || close == end || *close != '}' || place >= arguments.size())
                throw std::invalid_argument("no argument for a place in \"" + std::string(text) + "\"");
            result += close == stop || !write ? arguments[place] : write(place, {stop + 1, close});
            i = std::size_t(close - text.data());
            continue;
        }
        result += c;
    }
    return result;
}

std::string FormatNumber(double value, std::string_view format)
{
    const bool hasLetter = format.starts_with('N') || format.starts_with('F');
    std::size_t most = 0, least = 0; // decimals
    if (hasLetter) {
        std::from_chars(format.data() + 1, format.data() + format.size(), most);
        least = most;
    } else if (const auto point = format.find('.'); point != format.npos) {
        most = format.size() - point - 1;
        // "0.0#" gives most = 2 and least = 1, so 1.50 becomes 1.5 but 1.00 only 1.0.
        least = std::size_t(std::count(format.begin() + std::ptrdiff_t(point), format.end(), '0'));
    }
    std::string text = numberText(value, int(most));
    for (; most > least && text.ends_with('0'); --most)
        text.pop_back();
    const NumberStyle& style = the<NumberStyle>();
    if (most == 0 && text.ends_with(style.point))
        text.resize(text.size() - style.point.size());
    // Groups stay only for "N" or a pattern with a comma.
    if (!format.starts_with('N') && format.find(',') == format.npos)
        for (auto at = text.find(style.group); at != text.npos; at = text.find(style.group))
            text.erase(at, style.group.size());
    return text;
}

} // namespace nightlatch
