#include "Utils/Format.h"

#include <charconv>
#include <stdexcept>

namespace nightlatch {

std::string Format(std::string_view text, const std::vector<std::string>& arguments)
{
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if ((c == '{' || c == '}') && i + 1 < text.size() && text[i + 1] == c)
            ++i;
        else if (c == '{') {
            const char* const end = text.data() + text.size();
            std::size_t place = 0;
            const auto [stop, error] = std::from_chars(text.data() + i + 1, end, place);
            if (error != std::errc() || stop == end || *stop != '}' || place >= arguments.size())
                throw std::invalid_argument("no argument for a place in \"" + std::string(text) + "\"");
            result += arguments[place];
            i = std::size_t(stop - text.data());
            continue;
        }
        result += c;
    }
    return result;
}

} // namespace nightlatch
