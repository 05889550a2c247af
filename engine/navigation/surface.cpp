/*
 * Ties walkable surfaces and the boxes cut out of them to the one Navigation. Both components
 * enter themselves when enabled and leave when disabled. A cutter also describes its box in the
 * world, as four corners with a bottom and a top, and notes in `isChanged` that it was enabled or
 * moved.
 */
#include "engine/navigation/surface.h"

#include "engine/core/runtime.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/hooks.h"

namespace engine {

NavigationSurface::NavigationSurface() = default;
NavigationSurface::~NavigationSurface() = default;

void NavigationSurface::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(layers));
}

void NavigationSurface::onEnabled()
{
    the<Navigation>().add(*this);
}

void NavigationSurface::onDisabled()
{
    if (running)
        the<Navigation>().remove(*this);
}

bool NavigationSurface::isReady() const
{
    return running && the<Navigation>().isReady(*this);
}

void NavigationCutter::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(center, size));
}

void NavigationCutter::onEnabled()
{
    SceneHooks::watchPlace(object());
    isChanged = true;
    the<Navigation>().add(*this);
}

void NavigationCutter::onDisabled()
{
    // remove() clears `world`, so leaving twice does no harm.
    if (world)
        world->remove(*this);
}

void NavigationCutter::onMoved()
{
    isChanged = true;
}

Cut NavigationCutter::cut() const
{
    const Mat4& place = object().matrix();
    const Vec3 half = size * 0.5f;
    Cut cut;
    // The corners go round in order: -x -z, +x -z, +x +z, -x +z. Each is transformed by itself, so
    // the box turns with its object.
    for (int i = 0; i < 4; ++i) // around it
        cut.corners[i] =
            transformPoint(place, center + Vec3{i == 0 || i == 3 ? -half.x : half.x, 0, i < 2 ? -half.z : half.z});
    // Height follows scale but not tilt: a size of 2 at a scale of 1.5 reaches 1.5 up and down
    // from the middle.
    const float middle = transformPoint(place, center).y, high = std::abs(half.y * object().scale().y);
    cut.bottom = middle - high;
    cut.top = middle + high;
    return cut;
}

Bounds NavigationCutter::bounds() const
{
    const Cut box = cut();
    Bounds bounds{box.corners[0], box.corners[0]};
    for (const Vec3 corner : box.corners) {
        bounds.min = {std::min(bounds.min.x, corner.x), box.bottom, std::min(bounds.min.z, corner.z)};
        bounds.max = {std::max(bounds.max.x, corner.x), box.top, std::max(bounds.max.z, corner.z)};
    }
    return bounds;
}

void Navigation::add(NavigationCutter& cutter)
{
    cutters.push_back(&cutter);
    cutter.world = this;
}

void Navigation::remove(NavigationCutter& cutter)
{
    std::erase(cutters, &cutter);
    // The place where it has cut, not where it stands now, since the object may have moved
    // meanwhile. It must be passed on before `known` is cleared.
    dirty(cutter.known);
    cutter.known = {};
    cutter.world = nullptr;
}

std::optional<Vec3> nearestWalkable(Vec3 position, float within)
{
    return the<Navigation>().nearest(position, within);
}

} // namespace engine
