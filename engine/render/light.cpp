/*
 * Puts lamps, rooms, beams and soft spots on the tableau and takes them off again. What the
 * tableau returns in enter, an id or a room's number, is kept in the component, and the later
 * calls use it to reach the same entry. Light and LightBeam build their whole entry anew from
 * their fields, so a move and a new intensity take the same path. A setter reaches the tableau
 * only while the component is active and enabled; otherwise the stored value waits for the next
 * enter.
 */
#include "engine/render/light.h"

#include "engine/core/describe.h"
#include "engine/render/scenery.h"

namespace engine {

// ------------------------------------------------------------------------------------------------------- Light

void Light::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(color, intensity, range, inner, outer, falloff, castsShadow, onlyAtNight, isCarried));
    d.operation<&Light::setIntensity>();
}

Lamp Light::lamp() const
{
    // The range is at least 0.01 m because Lamp::brightnessAt divides by its square. An unlit lamp
    // keeps its entry but turns black, so its brightness is 0 and no cell lists it.
    return {object().position(),
            std::max(range, 0.01f),
            color * (isLit ? intensity : 0),
            object().forward(),
            inner,
            outer,
            falloff,
            castsShadow && intensity > 0,
            onlyAtNight,
            isCarried};
}

void Light::enter(Tableau& tableau)
{
    shown = tableau.addLamp(lamp());
}
void Light::leave(Tableau& tableau)
{
    tableau.removeLamp(shown);
}
void Light::follow(Tableau& tableau)
{
    tableau.setLamp(shown, lamp());
}

void Light::setIntensity(float value)
{
    if (value == intensity)
        return;
    intensity = value;
    if (isActiveAndEnabled())
        follow(the<Scenery>().tableau);
}

// --------------------------------------------------------------------------------------------------- LightRoom

void LightRoom::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(center, size, isDoorway, hasWindow, soft));
}

void LightRoom::enter(Tableau& tableau)
{
    // The unit box is scaled to size, moved to center and only then placed with the object. With
    // size.x 4 and center.x 1 it reaches from -1 to 3 along the object's x.
    room = tableau.addRoom(object().matrix() * Mat4::of({center, {}, size}), isDoorway, here());
}

void LightRoom::leave(Tableau& tableau)
{
    tableau.removeRoom(room);
}

void LightRoom::setSoft(Color value)
{
    if (value == soft)
        return;
    soft = value;
    // Only the colour of the room's cell changes. Its list of lamps can stay, since here() takes
    // alpha from hasWindow and not from soft.
    if (isActiveAndEnabled())
        the<Scenery>().tableau.cells.setHere(room, here());
}

bool LightRoom::contains(Vec3 place) const
{
    // In the object's own space the box is not turned, so half the size is enough to compare with.
    // A place exactly on a wall is outside.
    const Vec3 p = transformPoint(inverse(object().matrix()), place) - center;
    return std::abs(p.x) < size.x / 2 && std::abs(p.y) < size.y / 2 && std::abs(p.z) < size.z / 2;
}

// --------------------------------------------------------------------------------------------------- LightBeam

void LightBeam::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(color, intensity, length, width));
    d.operation<&LightBeam::setIntensity>();
}

SoftSprite LightBeam::sprite() const
{
    SoftSprite beam;
    beam.form = SoftSprite::Form::Cone;
    beam.facing = SoftSprite::Facing::Axis;
    // With a length of 1.3 the center lies 0.65 m ahead and up reaches 0.65 m back from it, so the
    // tip falls on the object.
    beam.center = object().position() + object().forward() * (length / 2);
    beam.right = {width / 2, 0, 0};
    beam.up = object().forward() * (-length / 2); // the cone's tip is at its upper end
    beam.color = color * intensity;
    return beam;
}

void LightBeam::enter(Tableau& tableau)
{
    shown = tableau.addSprite(sprite());
}
void LightBeam::leave(Tableau& tableau)
{
    tableau.removeSprite(shown);
}
void LightBeam::follow(Tableau& tableau)
{
    tableau.setSprite(shown, sprite());
}

void LightBeam::setIntensity(float value)
{
    intensity = value;
    if (isActiveAndEnabled())
        follow(the<Scenery>().tableau);
}

// --------------------------------------------------------------------------------------------------- SoftSpots

void SoftSpots::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(spots));
}

void SoftSpots::enter(Tableau& tableau)
{
    // Without light only the spots that darken are added, so shown can be shorter than spots and
    // their indices need not match.
    for (const SoftSpot& spot : spots)
        if (isLit || spot.darkens)
            shown.push_back(tableau.addSprite(spot.in(object().matrix())));
}

void SoftSpots::leave(Tableau& tableau)
{
    for (const Tableau::Id sprite : shown)
        tableau.removeSprite(sprite);
    // enter appends to this list, so ids left in it would be removed a second time by the next
    // leave.
    shown.clear();
}

} // namespace engine
