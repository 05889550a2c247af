#include "Game/Map/InSight.h"

#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float cornerOfTheEye = 60; // degrees from straight ahead: a little more than the screen shows

} // namespace

bool IsInSight(Vec3 place)
{
    const Camera& camera = the<Camera>();
    if (!camera.active() || angleBetween(camera.forward(), place - camera.position()) > cornerOfTheEye)
        return false;
    std::vector<Hit> hits;
    castLine(camera.position(), place, hits, LayerHelper::NPCPlayerLinecasttMask, Triggers::Ignore);
    return std::ranges::all_of(hits, [](const Hit& hit) { // one looks out of cars, and over them
        return !hit.collider || hit.collider->object().findAbove<ICarController>();
    });
}

} // namespace nightlatch
