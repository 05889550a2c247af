/*
 * Fills the Text on the same object from its key, once on creation and again whenever the Texts
 * report a change.
 */
#include "engine/ui/local_text.h"

#include "engine/core/describe.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"
#include "engine/ui/text.h"

namespace engine {

void LocalText::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(key));
}

void LocalText::onCreated()
{
    write();
    the<Texts>().changed.connect(*this, [this] { write(); });
}

void LocalText::write()
{
    // Only the first dot splits: "Menu.play.now" asks table "Menu" for "play.now".
    const auto dot = key.find('.');
    if (Text* const text = find<Text>())
        text->text = dot == key.npos ? key
                                     : the<Texts>().get(std::string_view(key).substr(0, dot),
                                                        std::string_view(key).substr(dot + 1));
}

} // namespace engine
