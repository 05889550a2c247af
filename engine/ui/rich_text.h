#pragma once

#include "engine/ui/sprite.h"

namespace engine {

/// A text as its author wrote it, read into letters and their looks:
///
///     <b>bold</b>   <color=#RRGGBBAA>...</color>   <color=green>   <sprite name=cash>   <sprite name="lock" tint=1>
///
/// A sprite has its own colours, or with `tint` those of the text. Anything else in angle brackets is plain text.
struct RichText
{
    struct Look
    {
        bool isBold = false, hasColor = false, isTinted = false;
        Color color;
        Sprite sprite; // in the place of a letter
    };
    struct Letter
    {
        char32_t code;
        std::uint32_t look;
    };
    std::vector<Letter> letters;
    std::vector<Look> looks;

    RichText() = default;
    explicit RichText(std::string_view text);
};

/// Where each letter of a text stands.
struct TextLayout
{
    struct Placed
    {
        RichText::Letter letter;
        Vec2 pen; // on the base line; from the top left, y up
    };
    std::vector<Placed> letters; // without spaces
    Vec2 size;
    int lines = 0;
    bool isBroken = false; // a word did not fit into a line
};

/// `align` is 0 for left, 0.5 for the middle, 1 for right. Lines are broken at `width`, if it is above 0.
TextLayout layoutText(const RichText& text, float fontSize, bool isBold, float width, float align);

} // namespace engine
