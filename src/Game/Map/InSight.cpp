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
constexpr float shoulder = 0.3f;     // metres from the middle of a body

bool IsPointInSight(const Camera& camera, Vec3 point, std::vector<Hit>& hits)
{
    if (angleBetween(camera.forward(), point - camera.position()) > cornerOfTheEye)
        return false;
    castLine(camera.position(), point, hits, LayerHelper::NPCPlayerLinecasttMask, Triggers::Ignore);
    return std::ranges::all_of(hits, [](const Hit& hit) { // one looks out of cars, and over them
        return !hit.collider || hit.collider->object().findAbove<ICarController>();
    });
}

} // namespace

bool IsInSight(Vec3 ground)
{
    const Camera& camera = the<Camera>();
    if (!camera.active())
        return false;
    const Vec3 way = ground - camera.position(), side = normalized(Vec3{way.z, 0, -way.x}) * shoulder;
    std::vector<Hit> hits;
    for (const float height : {0.2f, 1.f, 1.7f})
        for (const Vec3 across : {-side, Vec3(), side})
            if (IsPointInSight(camera, ground + Vec3::up * height + across, hits))
                return true;
    return false;
}

} // namespace nightlatch
