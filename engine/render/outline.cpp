/*
 * Keeps the things that a line goes around up to date on the tableau. enter adds an empty entry
 * and puts the outline on the scenery's list, and leave undoes both. collect fills the entry:
 * colours each time, things only if the scenery's count of changes differs from changesSeen.
 */
#include "engine/render/outline.h"

#include "engine/core/describe.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/scenery.h"

namespace engine {

void Outline::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(color, fill, throughWalls, renderers));
}

void Outline::add(const std::vector<Ref<MeshRenderer>>& more)
{
    for (const Ref<MeshRenderer>& renderer : more)
        if (std::ranges::find(added, renderer) == added.end())
            added.push_back(renderer);
    // The count now differs from the scenery's, so the next collect gathers the things anew. At 0
    // it wraps round, which differs as well.
    --changesSeen;
}

std::vector<const MeshRenderer*> Outline::outlined() const
{
    std::vector<const MeshRenderer*> all;
    if (renderers.empty())
        for (const MeshRenderer* renderer : object().allBelow<MeshRenderer>(true))
            all.push_back(renderer);
    // What was added counts whether or not renderers is empty. An empty reference is passed over.
    for (const auto* const list : {&renderers, &added})
        for (const Ref<MeshRenderer>& renderer : *list)
            if (renderer)
                all.push_back(renderer.get());
    return all;
}

void Outline::enter(Tableau& tableau)
{
    shown = tableau.addOutline({});
    // One less than the present count, so that the first collect fills the empty entry.
    changesSeen = the<Scenery>().changes - 1;
    the<Scenery>().outlines.push_back(this);
}

void Outline::leave(Tableau& tableau)
{
    tableau.removeOutline(shown);
    std::erase(the<Scenery>().outlines, this);
}

void Outline::collect(Tableau& tableau)
{
    // The entry is found by the id from enter, so this may only run between enter and leave.
    OutlinedThings& line = tableau.outlines.all[shown];
    line.line = color;
    line.fill = fill;
    line.throughWalls = throughWalls;
    if (changesSeen == the<Scenery>().changes)
        return;
    changesSeen = the<Scenery>().changes;
    line.things.clear();
    for (const MeshRenderer* renderer : outlined())
        line.things.insert(line.things.end(), renderer->things().begin(), renderer->things().end());
}

} // namespace engine
