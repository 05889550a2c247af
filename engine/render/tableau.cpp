/*
 * Keeps the lists of drawable data in step as things, lamps, rooms and sprites come, change and
 * go. A thing's number is its index in things, spheres and instances alike, and removed numbers
 * are used again. Changes to shadow casters are noted in changedCasters, and lamp changes are
 * reported to the light cells, which also tell each thing's cell.
 */
#include "engine/render/tableau.h"

namespace engine {

namespace {

std::uint8_t byteOf(float share)
{
    return std::uint8_t(clamp(share, 0.f, 1.f) * 255 + 0.5f);
}

} // namespace

Tableau::Id Tableau::addThing(int shape, const Material& material, const Mat4& where, int layer)
{
    Id id;
    if (freeThings.empty()) {
        id = Id(things.size());
        things.emplace_back();
        spheres.emplace_back();
        instances.emplace_back();
    } else {
        id = freeThings.back();
        freeThings.pop_back();
    }
    things[id] = {std::uint16_t(shape), 0, std::uint8_t(layer), false, false};
    // The sphere has to be in place before setMaterial, which reports a new caster with it.
    place(id, where);
    setMaterial(id, material);
    return id;
}

void Tableau::place(Id id, const Mat4& m)
{
    Instance& instance = instances[id];
    for (int row = 0; row < 3; ++row)
        instance.rows[row] = {m.m[row], m.m[4 + row], m.m[8 + row], m.m[12 + row]};
    const Bounds& bounds = catalogue.form(things[id].shape).bounds;
    const Vec3 half = bounds.size() * 0.5f;
    // The lengths of the columns are the scales along the thing's own axes: a box of size 1 scaled
    // by 2 gets a radius of sqrt(3 * 4 * 0.25), about 1.73.
    spheres[id] = {transformPoint(m, bounds.center()), std::sqrt(dot(m.column(0), m.column(0)) * half.x * half.x +
                                                                 dot(m.column(1), m.column(1)) * half.y * half.y +
                                                                 dot(m.column(2), m.column(2)) * half.z * half.z)};
    things[id].cell = cells.at(spheres[id].center);
}

void Tableau::casterChanged(Id id)
{
    if (!things[id].castsShadow)
        return;
    // The one huge sphere stands for changes everywhere, so the list stays short however many
    // follow.
    if (changedCasters.size() == 256) // nobody looks, or too much has changed to tell apart
        changedCasters.assign(1, {{{}, 1e9f}});
    changedCasters.push_back({spheres[id], things[id].hasMoved});
}

void Tableau::moveThing(Id id, const Mat4& where)
{
    // Reported before and after: the shadow has to go from the old place and appear at the new
    // one.
    casterChanged(id);
    things[id].hasMoved = true;
    place(id, where);
    casterChanged(id);
}

void Tableau::setMaterial(Id id, const Material& material)
{
    const int pattern = catalogue.pattern(material.pattern);
    patternsInUse[std::size_t(pattern)] = true;
    Instance& instance = instances[id];
    instance.color = material.color;
    // The root leaves finer steps for weak glow; the shader squares it and multiplies by 8. A glow
    // of 2 gives 0.5, stored as 128.
    instance.glow = byteOf(std::sqrt(clamp(material.glow / 8, 0.f, 1.f)));
    // The top bit marks a picture, which leaves 0 to 127 for the pattern's number.
    instance.pattern = std::uint8_t(pattern | (catalogue.isPicture(pattern) ? 128 : 0));
    instance.strength = pattern ? byteOf(material.strength) : 0;
    instance.edge = byteOf(material.edge / 0.25f);
    things[id].isWet = material.isWet;
    // casterChanged skips things without a shadow, so the flag is true for the call, whether the
    // shadow comes or goes.
    if (things[id].castsShadow != material.castsShadow) {
        things[id].castsShadow = true;
        casterChanged(id);
        things[id].castsShadow = material.castsShadow;
    }
}

void Tableau::removeThing(Id id)
{
    // Has to come before the thing is wiped, as it reads the shadow flag and the sphere.
    casterChanged(id);
    things[id] = {};
    spheres[id].radius = -1;
    freeThings.push_back(id);
}

Bounds Tableau::boundsOf(Id id) const
{
    // Half the box's reach along each world axis; turned things get a larger box than their own.
    const Vec3 half = catalogue.builtForm(things[id].shape).bounds.size() * 0.5f;
    const auto reach = [&](const Vec4& row) {
        return std::abs(row.x) * half.x + std::abs(row.y) * half.y + std::abs(row.z) * half.z;
    };
    const Vec4(&rows)[3] = instances[id].rows;
    const Vec3 size{reach(rows[0]), reach(rows[1]), reach(rows[2])};
    return {spheres[id].center - size, spheres[id].center + size};
}

Tableau::Id Tableau::addLamp(const Lamp& lamp)
{
    cells.lampChanged(lamp);
    return lamps.add(lamp);
}

void Tableau::setLamp(Id id, const Lamp& changed)
{
    // Both the old and the new reach are reported, since light changes in both.
    cells.lampChanged(lamps.all[id]);
    cells.lampChanged(changed);
    lamps.all[id] = changed;
}

void Tableau::removeLamp(Id id)
{
    cells.lampChanged(lamps.all[id]);
    // The slot stays in the list until it is used again, so it holds a black lamp.
    Lamp gone;
    gone.color = {0, 0, 0, 0};
    lamps.remove(id, gone);
}

int Tableau::addRoom(const Mat4& where, bool isDoorway, Color here)
{
    const int room = cells.addRoom(where, isDoorway, here);
    // Any thing may now lie in another cell, so all that are still there are looked up again.
    findCells();
    return room;
}

void Tableau::removeRoom(int room)
{
    cells.removeRoom(room);
    findCells();
}

void Tableau::findCells()
{
    for (std::size_t i = 0; i < things.size(); ++i)
        if (spheres[i].radius >= 0)
            things[i].cell = cells.at(spheres[i].center);
}

void Tableau::removeSprite(Id id)
{
    SoftSprite gone;
    gone.color = {0, 0, 0, 0};
    sprites.remove(id, gone);
}

} // namespace engine
