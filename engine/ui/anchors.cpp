/*
 * Translates between places in a rectangle and their short text. Both types share one parser and
 * one writer: an Alignment is read as Anchors whose two corners must coincide, and is written as
 * Anchors with the same corner twice. The writer puts out four numbers, the form that the parser
 * tries first, so written text can be read back.
 */
#include "engine/ui/anchors.h"

#include "engine/core/describe.h"

#include <cstdio>
#include <stdexcept>

namespace engine {

namespace {

std::string numbers(std::initializer_list<float> values)
{
    std::string text;
    for (const float value : values) {
        char number[32];
        std::snprintf(number, sizeof number, text.empty() ? "%g" : " %g", double(value));
        text += number;
    }
    return text;
}

} // namespace

void describe(Alignment& alignment, Description& d)
{
    d.authored(NAMED(alignment.at));
}
void describe(Anchors& anchors, Description& d)
{
    d.authored(NAMED(anchors.min, anchors.max));
}

void readShort(Anchors& anchors, std::string_view text)
{
    // Parsing fills a copy, so `anchors` keeps its old value when the text is refused.
    Anchors result;
    const std::string copy(text);
    if (std::sscanf(copy.c_str(), "%f %f %f %f", &result.min.x, &result.min.y, &result.max.x, &result.max.y) == 4) {
        anchors = result;
        return;
    }
    // A scan that stops early has already stored the numbers it found, so the words have to start
    // from the middle again.
    result = {};
    const auto hold = [&](float Vec2::*axis, float low, float high) {
        result.min.*axis = low;
        result.max.*axis = high;
    };
    // Each word sets only its own direction, so the order is free: "top wide" gives y from 1 to 1
    // and x from 0 to 1. Doubled spaces yield empty words, which are skipped, and empty text means
    // the centre.
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view word = rest.substr(0, rest.find(' '));
        // The last word has no space after it; without the limit one character too many would be
        // removed.
        rest.remove_prefix(std::min(rest.size(), word.size() + 1));
        if (word == "left")
            hold(&Vec2::x, 0, 0);
        else if (word == "right")
            hold(&Vec2::x, 1, 1);
        else if (word == "bottom")
            hold(&Vec2::y, 0, 0);
        else if (word == "top")
            hold(&Vec2::y, 1, 1);
        else if (word == "wide")
            hold(&Vec2::x, 0, 1);
        else if (word == "high")
            hold(&Vec2::y, 0, 1);
        else if (word == "fill")
            result = {{0, 0}, {1, 1}};
        else if (word != "center" && !word.empty())
            throw std::invalid_argument("expected a place like \"top left\" or \"fill\", found " + copy);
    }
    anchors = result;
}

std::string shortOf(const Anchors& anchors)
{
    return numbers({anchors.min.x, anchors.min.y, anchors.max.x, anchors.max.y});
}

void readShort(Alignment& alignment, std::string_view text)
{
    Anchors anchors;
    readShort(anchors, text);
    // "top wide" has the corners (0, 1) and (1, 1), which is an edge and not a point, so it is
    // refused.
    if (!(anchors.min == anchors.max))
        throw std::invalid_argument("expected a place like \"top left\", found " + std::string(text));
    alignment.at = anchors.min;
}

std::string shortOf(const Alignment& alignment)
{
    return shortOf(Anchors{alignment.at, alignment.at});
}

} // namespace engine
