/*
 * Turns its object by a mouse drag or a touch and then moves it with the keys, once in each
 * update. The new rotation is written to the object before the step is worked out, so the step
 * already goes the new way.
 */
#include "free_camera.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"

namespace engine {

void FreeCamera::describe(Description& d)
{
    Component::describe(d);
}

void FreeCamera::onUpdate()
{
    const Input& input = the<Input>();
    Vec2 turned;
    if (input.isHeld(MouseButton::Left))
        turned = input.mouseDelta();
    for (const Touch& touch : input.touches())
        turned = touch.delta;
    Vec3 angles = eulerOf(object().rotation());
    // A pitch of 350 becomes -10 here. Otherwise the clamp below would throw it to 85.
    if (angles.x > 180)
        angles.x -= 360;
    angles = {clamp(angles.x - turned.y * 0.2f, -85.f, 85.f), angles.y + turned.x * 0.2f, 0};
    object().setRotation(Quat::euler(angles));

    const auto pull = [&](Key forward, Key back) { return float(input.isHeld(forward)) - float(input.isHeld(back)); };
    const Vec3 way{pull(Key::D, Key::A), pull(Key::E, Key::Q), pull(Key::W, Key::S)};
    const float speed = input.isHeld(Key::LeftShift) ? 8 : 2; // metres a second
    object().setPosition(object().position() + object().rotation() * way * (speed * the<Frame>().realSeconds()));
}

} // namespace engine
