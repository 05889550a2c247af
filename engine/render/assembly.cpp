/*
 * Resolves the names in an assembly's parts to materials and shapes, and places soft spots in the
 * space of a given matrix. The assembly's own paints and shapes come before general ones of the
 * same name.
 */
#include "engine/render/assembly.h"

#include "engine/core/describe.h"

namespace engine {

void Part::describe(Description& d)
{
    d.authored(NAMED(shape, material, color, glow, edge, position, rotation, size, copies, step));
}
void Assembly::describe(Description& d)
{
    d.authored(NAMED(parts, paints, shapes));
}
void SoftSpot::describe(Description& d)
{
    d.authored(NAMED(form, facing, darkens, position, rotation, size, forward, color, onlyAtNight));
}

Material Assembly::materialOf(const Part& part, const Catalogue& catalogue) const
{
    Material material = catalogue.material(part.material);
    // A paint's name wins, other text is read as a colour, and none keeps the material's.
    if (const auto paint = paints.find(part.color); paint != paints.end())
        material.color = paint->second;
    else if (!part.color.empty())
        readShort(material.color, part.color);
    // 0 is a value of its own here and puts a glowing material out.
    if (part.glow >= 0)
        material.glow = part.glow;
    if (part.edge >= 0)
        material.edge = part.edge;
    return material;
}

int Assembly::shapeOf(const Part& part, Catalogue& catalogue) const
{
    const auto own = shapes.find(part.shape);
    return own == shapes.end() ? catalogue.shape(part.shape) : catalogue.addShape(own->second);
}

SoftSprite SoftSpot::in(const Mat4& place) const
{
    const Quat turned = Quat::euler(rotation);
    SoftSprite sprite{form, facing, darkens, transformPoint(place, position), {}, {}, forward, color, onlyAtNight};
    sprite.right = transformDirection(place, turned * Vec3{size.x / 2, 0, 0});
    // `right` and `up` reach from the middle to the rim, hence the halves: a size.y of 2 gives 1.
    // A puddle gets the full 2.
    sprite.up =
        transformDirection(place, turned * Vec3{0, facing == SoftSprite::Facing::Puddle ? size.y : size.y / 2, 0});
    return sprite;
}

} // namespace engine
