/*
 * Lays out a label and keeps the results: the letters read from the text, the size that fits, and
 * the lines of one form. Each is made when it is asked for, and a changed text drops all three.
 * prepare() has to come first, as it fills in from the style what was not given.
 */
#include "engine/ui/text.h"

#include "engine/core/runtime.h"
#include "engine/ui/painter.h"

namespace engine {

Text::Text()
{
    color.a = -1; // until it is known
    catchesPointer = false;
}

void Text::describe(Description& d)
{
    Graphic::describe(d);
    d.authored(NAMED(text, style, fontSize, isBold, align, wraps, isAutoSized, minSize, maxSize));
}

// Works once, so a style named later changes nothing. The font size is settled before maxSize,
// which falls back on it: with 20 given and no maximum, both are 20. Bold can be added to a style
// but not taken from it.
void Text::prepare()
{
    if (isPrepared)
        return;
    isPrepared = true;
    const TextStyle& from = the<Styles>().text(style);
    if (color.a < 0)
        color = from.color;
    if (fontSize <= 0)
        fontSize = from.size;
    if (maxSize <= 0)
        maxSize = fontSize;
    isBold = isBold || from.bold;
}

const RichText& Text::letters() const
{
    if (!isRead || read != text) {
        isRead = true;
        read = text;
        rich = RichText(text);
        laidOutAs.size = -1;
        fitted = 0;
    }
    return rich;
}

// Only one layout is kept. The reference holds the lines of this form until another form is asked
// for.
const TextLayout& Text::layout(const Form& form) const
{
    const RichText& text = letters();
    if (!(laidOutAs == form)) {
        laidOut = layoutText(text, form.size, form.isBold, form.width, form.align);
        laidOutAs = form;
    }
    return laidOut;
}

// Halves the range between a size taken as fitting and one that does not. From 8 to 17, where 12
// is the largest that fits, it tries 17, 12, 14 and 13, and keeps 12. minSize itself is not tried,
// so it is the answer even where it is too large.
float Text::shownSize() const
{
    if (!isAutoSized)
        return fontSize;
    const RichText& text = letters();
    const Vec2 room = rect().size();
    if (fitted > 0 && room == fittedInto && fitted <= maxSize)
        return fitted;
    fittedInto = room;
    // By whole steps: the number of sizes in the atlas stays small.
    const auto fits = [&](float size) {
        // Goes past layout(), so that the tries don't replace the lines that are kept.
        const TextLayout tried = layoutText(text, size, isBold, wraps ? room.x : 0, 0);
        return tried.size.x <= room.x + 0.01f && tried.size.y <= room.y + 0.01f && !tried.isBroken;
    };
    float low = minSize, high = std::max(minSize, maxSize);
    if (fits(high))
        return fitted = high;
    while (high - low > 1) {
        const float middle = std::floor((low + high) / 2);
        (fits(middle) ? low : high) = middle;
    }
    return fitted = low;
}

Text::Form Text::form() const
{
    return {shownSize(), wraps ? rect().size().x : 0, align.at.x, isBold};
}

Vec2 Text::textSize() const
{
    return layout(form()).size;
}

void Text::paint(Painter& painter) const
{
    const Form shown = form();
    const TextLayout& lines = layout(shown);
    const Rect r = rect().rect();
    const float left = shown.width > 0 ? r.x : r.x + (r.width - lines.size.x) * align.at.x;
    // With a height of 100, lines of 40 and an alignment of 0.5, the top is at 70, which leaves 30
    // above and 30 below.
    const float top = r.y + r.height - (r.height - lines.size.y) * (1 - align.at.y);
    painter.text(lines, letters(), {left, top}, shown.size, isBold, shownColor());
}

void Text::sumUp(Checksum& sum) const
{
    Graphic::sumUp(sum);
    sum.add(std::string_view(text));
    sum.add(Vec2{fontSize, maxSize});
    sum.add(align.at);
    sum.add(std::uint64_t(isBold) << 2 | std::uint64_t(wraps) << 1 | std::uint64_t(isAutoSized));
    // A picture that finishes loading changes what is shown, though no field of the label does.
    for (const RichText::Look& look : letters().looks)
        if (look.sprite)
            sum.add(std::uint64_t(look.sprite.isLoaded()));
}

// The width is asked for without wrapping, the height at the present width, so widths must be
// settled first. An automatic size asks with maxSize: the shown size follows from the rectangle,
// and a label once shrunk would never ask for more room.
void Text::wish(int axis, Wish& wish) const
{
    const float size = isAutoSized ? maxSize : fontSize;
    if (axis == 0) {
        const float line = std::ceil(layout({size, 0, 0, isBold}).size.x);
        wish.preferred = std::max(wish.preferred, line);
        if (!wraps)
            wish.least = std::max(wish.least, line);
    } else {
        const float height = layout({size, wraps ? rect().size().x : 0, align.at.x, isBold}).size.y;
        wish.preferred = std::max(wish.preferred, height);
        wish.least = std::max(wish.least, height);
    }
}

} // namespace engine
