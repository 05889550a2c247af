/*
 * Reads marked-up UTF-8 into letters and the looks they refer to, then places the letters in
 * lines. The constructor eats its text from the front: a tag it understands appends a look, and
 * anything else becomes a letter with the look appended last. layoutText() asks findLineEnd() for
 * one line after another, writes the visible letters from the left, and shifts the lines by their
 * alignment once the widest is known. A sprite goes through all this as a letter whose look holds
 * the picture.
 */
#include "engine/ui/rich_text.h"

#include "engine/core/runtime.h"
#include "engine/ui/fonts.h"

#include <stdexcept>

namespace engine {

namespace {

// Neither a space nor an ideograph to the functions below, so a sprite sticks to the word it
// touches when lines are broken.
constexpr char32_t spriteCode = 0xfffc;
constexpr float spriteSize = 1.2f; // of the font size

// Takes one UTF-8 sequence off a text that must not be empty. Bad bytes give 0xfffd, and at least
// one byte goes each time, or the constructor's loop would not end.
char32_t takeLetter(std::string_view& text)
{
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    const std::size_t length = first < 0x80 ? 1 : first >= 0xf0 ? 4 : first >= 0xe0 ? 3 : first >= 0xc2 ? 2 : 0;
    // The mask drops the length bits. For E2 82 AC, 0xe2 & 0x0f is 2, the next byte makes it 0x82,
    // the last 0x20ac.
    char32_t letter = length == 1 ? first : length ? first & (0x7f >> length) : 0xfffd;
    for (std::size_t i = 1; i < length; ++i) {
        if (i >= text.size() || (byte(i) & 0xc0) != 0x80) {
            // The byte that does not fit stays in the text and is read anew, so a broken sequence
            // does not swallow a tag or line break behind it.
            text.remove_prefix(i);
            return 0xfffd;
        }
        letter = letter << 6 | (byte(i) & 0x3f);
    }
    text.remove_prefix(std::max<std::size_t>(length, 1));
    return letter;
}

// The value behind `name=`, with or without quotes; nothing if it is not there.
std::string_view attribute(std::string_view tag, std::string_view name)
{
    const std::size_t at = tag.find(name);
    if (at == tag.npos || at + name.size() >= tag.size() || tag[at + name.size()] != '=')
        return {};
    std::string_view value = tag.substr(at + name.size() + 1);
    if (value.starts_with('"') || value.starts_with('\'')) {
        const char quote = value[0];
        value.remove_prefix(1);
        // Without a closing quote, find() gives npos and the value runs to the end of the tag.
        return value.substr(0, value.find(quote));
    }
    return value.substr(0, value.find(' '));
}

bool isSpace(char32_t code)
{
    return code == ' ' || code == '\t';
}
/// Scripts that break between any two letters.
bool isIdeograph(char32_t code)
{
    return code >= 0x2e80 && code < 0xfb00 && !(code >= 0xac00 && code < 0xd7b0);
}

} // namespace

RichText::RichText(std::string_view text)
{
    Look look;
    std::vector<Color> colors;
    looks.push_back(look);
    // Appended instead of changing the last look, to which earlier letters still point.
    const auto change = [&] { looks.push_back(look); };
    const auto readTag = [&](std::string_view tag) {
        if (tag == "b" || tag == "/b") {
            look.isBold = tag == "b";
            change();
        } else if (tag == "/color") {
            // The colours are a stack: an inner closing tag brings back the outer colour, and a
            // surplus one changes nothing.
            if (!colors.empty())
                colors.pop_back();
            look.hasColor = !colors.empty();
            if (look.hasColor)
                look.color = colors.back();
            change();
        } else if (tag.starts_with("color=")) {
            Color color;
            try {
                readShort(color, attribute(tag, "color"));
            } catch (const std::invalid_argument&) {
                // Nothing has been changed yet, so the tag can still become plain text.
                return false;
            }
            colors.push_back(color);
            look.hasColor = true;
            look.color = color;
            change();
        } else if (tag.starts_with("sprite ") && !attribute(tag, "name").empty()) {
            Look picture = look;
            picture.sprite = Sprite(attribute(tag, "name"));
            picture.isTinted = tag.find(" tint") != tag.npos && attribute(tag, "tint") != "0";
            // This is the index of the picture's look, pushed next. The change() behind it appends
            // the text's own look again, or the following letters would be sprites too.
            letters.push_back({spriteCode, std::uint32_t(looks.size())});
            looks.push_back(picture);
            change();
        } else
            return false;
        return true;
    };
    while (!text.empty()) {
        if (text[0] == '<') {
            const std::size_t end = text.find('>');
            if (end != text.npos && readTag(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
                continue;
            }
        }
        const char32_t code = takeLetter(text);
        if (code != '\r')
            letters.push_back({code, std::uint32_t(looks.size() - 1)});
    }
}

namespace {

struct LineEnd
{
    std::size_t next; // where the next line begins
    float width;      // without the spaces at the end
    bool isInWord = false;
};

/// Of the line that begins there, where `advance` tells the width of a letter.
template <class Advance>
LineEnd findLineEnd(const std::vector<RichText::Letter>& letters, std::size_t begin, float width,
                    const Advance& advance)
{
    float x = 0, inked = 0; // with and without the spaces at the end
    LineEnd last{begin, 0}; // where it may be broken
    for (std::size_t at = begin;; ++at) {
        if (at == letters.size() || letters[at].code == '\n')
            return {at + 1, inked};
        const char32_t code = letters[at].code;
        const float step = advance(letters[at]);
        // The first letter is taken whatever its width, or a narrow box would keep layoutText()
        // from moving on. Spaces may stand out beyond the width.
        if (!isSpace(code) && width > 0 && x + step > width + 0.01f && at > begin)
            return last.next == begin ? LineEnd{at, inked, true} : last; // a word may be as long as the line
        if (isIdeograph(code) && at > begin)
            last = {at, inked};
        x += step;
        if (!isSpace(code))
            inked = x;
        if (isSpace(code) || code == '-' || code == 0x200b)
            last = {at + 1, inked};
    }
}

} // namespace

TextLayout layoutText(const RichText& text, float fontSize, bool isBold, float width, float align)
{
    Fonts& fonts = the<Fonts>();
    TextLayout result;
    const float lineHeight = Fonts::lineHeight * fontSize;
    const float toBaseLine =
        (Fonts::lineHeight + fonts.capHeight()) / 2 * fontSize; // capitals stand in the middle of a line
    const auto advance = [&](const RichText::Letter& letter) {
        const RichText::Look& look = text.looks[letter.look];
        return fontSize * (look.sprite ? spriteSize : fonts.advance(letter.code, isBold || look.isBold));
    };

    struct Line
    {
        std::size_t firstLetter;
        float width;
    };
    std::vector<Line> lines;
    const std::size_t count = text.letters.size();
    if (count == 0)
        return result;
    // Equality counts too: "a" and a line break are two letters, and the second line begins at 2,
    // empty. The end of the text gives count + 1, which ends the loop.
    for (std::size_t begin = 0; begin <= count;) {
        const LineEnd end = findLineEnd(text.letters, begin, width, advance);
        result.isBroken |= end.isInWord;
        // An index into the placed letters, which lack the spaces, not into those of the text.
        lines.push_back({result.letters.size(), end.width});
        const float baseLine = -toBaseLine - lineHeight * float(lines.size() - 1);
        float pen = 0;
        for (std::size_t i = begin; i < std::min(end.next, count); ++i) {
            const RichText::Letter& letter = text.letters[i];
            if (!isSpace(letter.code) && letter.code != '\n' && letter.code != 0x200b)
                result.letters.push_back({letter, {pen, baseLine}});
            pen += letter.code == '\n' ? 0 : advance(letter);
        }
        result.size.x = std::max(result.size.x, end.width);
        begin = end.next;
    }
    result.lines = int(lines.size());
    result.size.y = lineHeight * float(lines.size());
    // Without a width, lines are aligned within the widest of them. In a width of 100, a line of
    // 60 with align 0.5 moves by 20.
    const float whole = width > 0 ? width : result.size.x;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const std::size_t end = i + 1 < lines.size() ? lines[i + 1].firstLetter : result.letters.size();
        for (std::size_t k = lines[i].firstLetter; k < end; ++k)
            result.letters[k].pen.x += (whole - lines[i].width) * align;
    }
    return result;
}

} // namespace engine
