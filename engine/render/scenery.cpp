/*
 * Keeps the light of the day and has the world drawn with it once in each draw phase. A change of
 * hour or look goes through one blend, which advances in real time. Daylight is the component by
 * which a scene chooses its light; it hands its hour or named look on to Scenery.
 */
#include "engine/render/scenery.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"
#include "engine/window/window.h"

namespace engine {

Scenery::Scenery()
{
    now = tableau.catalogue.lookAtHour(12);
    the<Frame>().on(Phase::Draw, *this, [this] { draw(); });
}

// Starts from what is shown now, even in the middle of another blend, so the light never jumps
// back. Without a duration, blended is 1 at once, which also keeps draw() from dividing by zero.
void Scenery::changeTo(const Look& look, float seconds)
{
    from = now;
    to = look;
    blendSeconds = seconds;
    blended = seconds > 0 ? 0 : 1;
    if (seconds <= 0)
        now = look;
}

void Scenery::setHour(float hour, float seconds)
{
    changeTo(tableau.catalogue.lookAtHour(hour), seconds);
}
void Scenery::setLook(const std::string& name, float seconds)
{
    changeTo(tableau.catalogue.look(name), seconds);
}

void Scenery::draw()
{
    if (blended < 1) {
        blended = std::min(1.f, blended + the<Frame>().realSeconds() / blendSeconds);
        now = lerp(from, to, blended);
    }
    // Follows the components even when nothing is drawn, so the tableau is up to date when the
    // window shows again.
    drawn.follow(tableau);
    if (!the<Window>().isOpen() || !the<Window>().isWatched || isCovered)
        return;
    for (Outline* outline : outlines)
        outline->collect(tableau);
    // A copy, so that the nearer fog does not leak into later blends. A fogEnd of 44 limits the
    // distance to 10.
    Look shown = now;
    if (fogEnd > 0)
        shown.fogDistance = std::min(shown.fogDistance, fogEnd / 4.4f); // where 95 of 100 parts are lost
    renderer.draw(tableau, the<Camera>().eye, shown);
}

void Daylight::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(look, hour));
    d.operation<&Daylight::setHour>();
    d.operation<&Daylight::setLook>();
}

void Daylight::onEnabled()
{
    if (look.empty())
        setHour(hour);
    else
        setLook(look);
}

void Daylight::setHour(float value)
{
    // A name left here would win over the hour the next time this is enabled.
    look.clear();
    hour = value;
    the<Scenery>().setHour(hour);
}

void Daylight::setLook(const std::string& name)
{
    look = name;
    the<Scenery>().setLook(name);
}

void registerRenderTypes(Types& types)
{
    types.add<MeshRenderer, Light, LightRoom, LightBeam, SoftSpots, Outline, VirtualCamera, Daylight>();
}

} // namespace engine
