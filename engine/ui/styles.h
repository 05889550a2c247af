#pragma once

#include "engine/core/values.h"
#include "engine/ui/icon.h"

#include <map>

namespace engine {

/// A rounded box of the interface: a shadow, the box itself, and a ring around it. Lengths are in units of the canvas.
struct BoxStyle
{
    float radius = 0; // as round as can be when it is larger than the box
    Color color{1, 1, 1, 1};
    Color bottom{0, 0, 0, -1}; // runs down to this colour; without one it is `color` all over
    float ring = 0;            // stands outside of the box
    Color ringColor{1, 1, 1, 1};
    float shadow = 0; // how far it reaches; it falls down a little
    Color shadowColor{0, 0, 0, 0.44f};

    void describe(Description& d);
};

/// A picture whose edges keep their width while its middle stretches with the element.
struct FrameStyle
{
    std::string picture;                            // its address
    float left = 0, right = 0, top = 0, bottom = 0; // in pixels of the picture, and in units of the canvas

    void describe(Description& d);
};

struct TextStyle
{
    float size = 17;
    bool bold = true;
    Color color{1, 1, 1, 1};

    void describe(Description& d);
};

/// The look of the whole interface, as content/ui/styles.json and icons.json have it: colours, texts, boxes and frames
/// by name. A change there changes it everywhere. Colours go by these names in all content: see ColorNames.
class Styles
{
public:
    Styles(); // reads the files
    /// The style "body" for a name that there is none of, with a warning.
    const TextStyle& text(std::string_view name) const;

    std::map<std::string, TextStyle, std::less<>> texts;
    std::map<std::string, BoxStyle, std::less<>> boxes;
    std::map<std::string, FrameStyle, std::less<>> frames;
    std::map<std::string, Icon, std::less<>> icons;
};

} // namespace engine
