/*
 * Turns an object's parts into things on the tableau and moves them with the object. enter adds
 * one thing for each copy of a part, with its id in shown and its place within the object at the
 * same index in places. follow relies on that match. Shapes and materials are chosen in enter
 * alone, so coverWith asks for a refresh.
 */
#include "engine/render/mesh_renderer.h"

#include "engine/core/describe.h"
#include "engine/render/scenery.h"

#include <stdexcept>

namespace engine {

void MeshRenderer::describe(Description& d)
{
    Component::describe(d);
    Assembly::describe(d);
}

void MeshRenderer::enter(Tableau& tableau)
{
    places.clear();
    for (const Part& part : parts) {
        if (part.copies < 1 || part.copies > 1000)
            throw std::invalid_argument("a part has 1 to 1000 copies");
        const int shape = shapeOf(part, tableau.catalogue);
        Material material = cover.empty() ? materialOf(part, tableau.catalogue) : tableau.catalogue.material(cover);
        // The material is a copy, so putting out its glow leaves the catalogue's own as it was.
        if (!isLit)
            material.glow = 0;
        for (int i = 0; i < part.copies; ++i) {
            // Copies are a step apart, the first at the part's position: a step of 0.5 along x
            // puts three at 0, 0.5 and 1 from there.
            places.push_back(Mat4::of({part.position + part.step * float(i), Quat::euler(part.rotation), part.size}));
            shown.push_back(tableau.addThing(shape, material, object().matrix() * places.back(), object().layer));
        }
    }
}

void MeshRenderer::leave(Tableau& tableau)
{
    for (const Tableau::Id thing : shown)
        tableau.removeThing(thing);
    shown.clear();
}

void MeshRenderer::follow(Tableau& tableau)
{
    for (std::size_t i = 0; i < shown.size(); ++i) {
        tableau.moveThing(shown[i], object().matrix() * places[i]);
        tableau.setLayer(shown[i], object().layer);
    }
}

void MeshRenderer::coverWith(const std::string& material)
{
    cover = material;
    refresh();
}

Bounds MeshRenderer::bounds() const
{
    if (shown.empty())
        return {};
    // The box starts inside out, so the first thing's box replaces it whole. This needs at least
    // one thing, hence the return above.
    Bounds result{Vec3::one * 1e9f, Vec3::one * -1e9f};
    const Tableau& tableau = the<Scenery>().tableau;
    for (const Tableau::Id thing : shown)
        result = around(result, tableau.boundsOf(thing));
    return result;
}

} // namespace engine
