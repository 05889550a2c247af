#pragma once

#include "engine/ui/graphic.h"
#include "engine/ui/rich_text.h"

namespace engine {

/// A label. Its text may hold the tags of RichText. Size, weight and colour come from a style unless they are given.
class Text : public Graphic
{
public:
    Text();

    std::string text;
    std::string style = "body";
    float fontSize = 0;
    bool isBold = false;
    Alignment align{{0, 0.5f}};
    bool wraps = true;

    /// Takes the largest size that fits, up to `maxSize`, or the style's size without one.
    bool isAutoSized = false;
    float minSize = 8, maxSize = 0;

    /// The size that is shown: differs from fontSize where that is found automatically.
    float shownSize() const;
    /// What the text takes at the rectangle's present width.
    Vec2 textSize() const;

    void paint(Painter& painter) const override;
    void prepare() override;
    void sumUp(Checksum& sum) const override;
    void wish(int axis, Wish& wish) const override;
    void describe(Description& d);

private:
    struct Form
    {
        float size, width, align;
        bool isBold;
        bool operator==(const Form&) const = default;
    };
    const RichText& letters() const;
    const TextLayout& layout(const Form& form) const;
    Form form() const;

    mutable std::string read; // what `rich` was made of
    mutable RichText rich;
    mutable TextLayout laidOut;
    mutable Form laidOutAs{-1, 0, 0, false};
    mutable Vec2 fittedInto; // for which `fitted` was found
    mutable float fitted = 0;
    mutable bool isRead = false, isPrepared = false;
};

} // namespace engine
