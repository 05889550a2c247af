/*
 * Reads the look of the interface into maps, once, and throws if a part is missing or an icon
 * can't be taken. The order matters: colour names are entered before the styles that may use them,
 * and icons come last, as their names are checked against boxes and frames. Lookups later rely on
 * the entries that the constructor insists on.
 */
#include "engine/ui/styles.h"

#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/ui/fonts.h"

#include <stdexcept>

namespace engine {

void BoxStyle::describe(Description& d)
{
    d.authored(NAMED(radius, color, bottom, ring, ringColor, shadow, shadowColor));
}

void FrameStyle::describe(Description& d)
{
    d.authored(NAMED(picture, left, right, top, bottom));
}

void TextStyle::describe(Description& d)
{
    d.authored(NAMED(size, bold, color));
}

Styles::Styles()
{
    const std::string folder = the<Folders>().shipped + "/ui/", file = folder + "styles.json";
    const Value styles = readJson(file);
    // The type of the target chooses how the part is read. A part has to be in the file even if it
    // holds nothing.
    const auto read = [&](const char* part, auto& into) {
        const Value* value = styles.find(part);
        if (!value)
            throw std::invalid_argument(file + ": expected \"" + part + "\"");
        readValue(typeOf<std::decay_t<decltype(into)>>, &into, *value, file, part);
    };
    std::map<std::string, Color32> colors;
    read("colors", colors);
    for (const auto& [name, color] : colors)
        the<ColorNames>()[name] = color;
    read("texts", texts);
    read("boxes", boxes);
    read("frames", frames);

    // A weight that is not listed reaches the fonts as an empty list.
    std::map<std::string, std::vector<std::string>> fonts;
    read("fonts", fonts);
    the<Fonts>().open(fonts["normal"], fonts["bold"]);

    const std::string iconFile = folder + "icons.json";
    const Value drawn = readJson(iconFile);
    for (const auto& [name, shapes] : drawn.map())
        try {
            // emplace() also refuses a name that an earlier icon has. Sprites find boxes, icons
            // and frames by name alone, so an icon that shared one would hide a frame or be hidden
            // by a box.
            if (boxes.contains(name) || frames.contains(name) || !icons.emplace(name, Icon(shapes.text())).second)
                throw std::invalid_argument("the name is taken");
        } catch (const std::invalid_argument& error) {
            // Puts the file, line and name before the message, also for shapes that Icon refuses
            // with this exception.
            throw std::invalid_argument(iconFile + ":" + std::to_string(shapes.line) + ": " + name + ": " +
                                        error.what());
        }
    // Styles::text() and the sprites dereference these two without a check.
    if (!texts.contains("body") || !icons.contains("missing"))
        throw std::invalid_argument(folder + ": expected the text style \"body\" and the icon \"missing\"");
}

const TextStyle& Styles::text(std::string_view name) const
{
    const auto found = texts.find(name);
    if (found != texts.end())
        return found->second;
    logWarning("there is no text style \"" + std::string(name) + "\"");
    return texts.find("body")->second;
}

} // namespace engine
