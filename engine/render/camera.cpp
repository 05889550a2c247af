/*
 * Moves the main eye once a frame to the virtual camera that wins by priority, and blends when the
 * winner changes. Virtual cameras enter and leave the main camera's row as they are enabled and
 * disabled, and update() picks from that row. The eye itself is the shared state: it is both the
 * result of one frame and the start of the next blend.
 */
#include "engine/render/camera.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/layers.h"
#include "engine/window/window.h"

namespace engine {

void Lens::describe(Description& d)
{
    d.authored(NAMED(fieldOfView, near, far));
}

void VirtualCamera::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(priority, lookAt, lens));
}

void VirtualCamera::onEnabled()
{
    the<Camera>().cameras.push_back(this);
}
void VirtualCamera::onDisabled()
{
    std::erase(the<Camera>().cameras, this);
}

Camera::Camera()
{
    eye.handLayers = maskOf(handLayer);
    the<Frame>().on(Phase::Cameras, *this, [this] { update(); });
}

// With `current` forgotten, update() finds that nobody looked before and sets the eye without a
// blend.
void Camera::cut()
{
    current = nullptr;
    update();
}

Vec2 Camera::directionTo(Vec3 place) const
{
    const Vec3 nearest = position() + forward() * dot(forward(), place - position()); // of the line through the middle
    const Vec3 from = toScreen(position() + forward());
    const Vec3 to = toScreen(position() + forward() + normalized(nearest - place));
    return normalized(Vec2{to.x - from.x, to.y - from.y});
}

void Camera::update()
{
    if (the<Window>().isOpen())
        eye.size = the<Window>().size();
    eye.size = {std::max(eye.size.x, 1), std::max(eye.size.y, 1)}; // a window that is just coming up has none

    VirtualCamera* best = nullptr;
    // Because of >=, the later of two equals wins, which relies on the row being in the order of
    // enabling.
    for (VirtualCamera* camera : cameras)
        if (!best || camera->priority >= best->priority)
            best = camera;
    if (!best)
        return;
    if (current != best) {
        // Copied before the eye is changed below, so a blend that interrupts another starts from
        // the view in between.
        from = eye;
        blended = current ? 0 : 1; // nobody looked before: no blend
        current = best;
    }

    const Object& object = best->object();
    eye.position = object.position();
    eye.rotation = object.rotation();
    // A target at the camera's own place gives no direction, so the object's rotation stays.
    if (best->lookAt)
        if (const Vec3 ahead = best->lookAt->position() - eye.position; length(ahead) > 0.001f)
            eye.rotation = Quat::look(ahead);
    eye.fieldOfView = best->lens.fieldOfView;
    eye.near = best->lens.near;
    eye.far = best->lens.far;
    if (blended < 1) {
        blended = std::min(1.f, blended + the<Frame>().realSeconds() / std::max(blendSeconds, 0.001f));
        // Slow at both ends: a quarter of the time gives about 0.16 of the way, half gives 0.5.
        const float share = blended * blended * (3 - 2 * blended);
        eye.position = lerp(from.position, eye.position, share);
        eye.rotation = slerp(from.rotation, eye.rotation, share);
        eye.fieldOfView = lerp(from.fieldOfView, eye.fieldOfView, share);
        eye.near = lerp(from.near, eye.near, share);
        eye.far = lerp(from.far, eye.far, share);
    }
}

} // namespace engine
