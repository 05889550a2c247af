/*
 * Keeps drawn components and the tableau in step. Enabling enters a component and puts it into the
 * list, disabling undoes both, and the list's follow() passes on only changes of place or layer.
 * `changes` in the scenery counts what comes, goes, is refreshed or gets another parent, but not
 * mere movement.
 */
#include "engine/render/drawn.h"

#include "engine/render/scenery.h"

namespace engine {

void Drawn::onEnabled()
{
    enter(the<Scenery>().tableau);
    the<Scenery>().drawn.add(*this);
    ++the<Scenery>().changes;
}

void Drawn::onDisabled()
{
    the<Scenery>().drawn.remove(*this);
    ++the<Scenery>().changes;
    leave(the<Scenery>().tableau);
}

void Drawn::onParentChanged()
{
    ++the<Scenery>().changes;
}

void Drawn::refresh()
{
    if (!isActiveAndEnabled())
        return;
    leave(the<Scenery>().tableau);
    enter(the<Scenery>().tableau);
    ++the<Scenery>().changes;
}

// While disabled, the value is only kept, since refresh() then does nothing.
void Drawn::setLit(bool value)
{
    if (value == isLit)
        return;
    isLit = value;
    refresh();
}

void DrawnList::add(Drawn& drawn)
{
    const Object& object = drawn.object();
    drawn.place = entries.size();
    entries.push_back({&drawn, &object, object.placeVersion(), object.layer});
}

void DrawnList::remove(Drawn& drawn)
{
    const std::size_t place = drawn.place;
    if (place >= entries.size() || entries[place].drawn != &drawn)
        return; // it never came in
    // The last entry fills the gap, so removal takes the same time for any length but changes the
    // order. Its component must learn the new place, or its own removal would miss.
    entries[place] = entries.back();
    entries[place].drawn->place = place;
    entries.pop_back();
}

void DrawnList::follow(Tableau& tableau)
{
    for (std::size_t i = 0; i < entries.size(); ++i) {
        Entry& entry = entries[i];
        if (entry.version == entry.object->placeVersion() && entry.layer == entry.object->layer)
            continue;
        entry.version = entry.object->placeVersion();
        entry.layer = entry.object->layer;
        entry.drawn->follow(tableau);
    }
}

} // namespace engine
