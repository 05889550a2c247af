/*
 * Drives a first-person character from the input actions, once a frame: first the pointer lock or
 * the hands, then the look, then the steps. The body turns only sideways and the head only up and
 * down, so walking stays level wherever he looks. Crouching changes the height of the controller,
 * and the eyes glide after it.
 */
#include "engine/walker/walker.h"

#include "engine/core/frame.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/queries.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"
#include "engine/walker/footsteps.h"
#include "engine/walker/stroller.h"
#include "engine/walker/usables.h"

namespace engine {

namespace {

// As content/input/actions.json numbers them.
enum Action {
    Horizontal = 0, Vertical = 1, Sprint = 2, Crouch = 3, Cancel = 7, TurnX = 8, TurnY = 9, Interact = 10, ToggleLight = 18
};

constexpr float crouchingHeight = 1.15f; // metres
constexpr float eyesBelowTop = 0.12f;
constexpr float steepest = 85; // degrees up and down

} // namespace

void Walker::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(head, flashlight, walkSpeed, runSpeed, crouchSpeed, degreesPerPixel, reach));
    d.authored(NAMED(touchControls, keyHints));
    d.runtime(NAMED(yaw, pitch, isCrouching));
}

void Walker::onStarted()
{
    body = find<CharacterController>();
    if (!body || !head)
        throw std::logic_error("a Walker needs a CharacterController beside it, and a head");
    // Kept because crouching overwrites the height of the controller, and standing up needs it
    // back.
    standingHeight = body->height();
    // Taken over from the scene, or the first look() would turn him to 0.
    yaw = eulerOf(object().rotation()).y;
    outline = &object().add<Outline>();
    outline->setEnabled(false);
    const bool hasFingers = the<Input>().isMobile;
    if (touchControls)
        touchControls->setActive(hasFingers);
    if (keyHints)
        keyHints->setActive(!hasFingers);
    if (!hasFingers)
        the<Input>().lockPointer(true);
}

void Walker::onDisabled()
{
    // Otherwise the pointer would stay caught with no update left to free it.
    the<Input>().lockPointer(false);
}

void Walker::onUpdate()
{
    const InputPlayer* const player = the<Actions>().player("MainPlayer");
    if (!player || !body || !head)
        return;
    Input& input = the<Input>();
    // Read before the lock may change below, so one frame either frees the pointer, catches it, or
    // uses the hands.
    const bool isMouseFree = !input.isMobile && !input.isPointerLocked();
    if (player->wentDown(Cancel))
        input.lockPointer(false);
    else if (isMouseFree && input.wentDown(MouseButton::Left) && !input.isTaken(MouseButton::Left))
        input.lockPointer(true); // and this click does nothing else
    else
        useHands(*player);
    look(*player);
    walk(*player);
}

void Walker::look(const InputPlayer& player)
{
    if (!the<Input>().isMobile && !the<Input>().isPointerLocked())
        return;
    // The axes count in a 60th of a second.
    const float share = the<Frame>().realSeconds() * 60 * degreesPerPixel;
    // fmod keeps the sign of its first argument, so 360 is added first: from 2 degrees, a turn of
    // -5 gives 357.
    yaw = std::fmod(yaw + player.axis(TurnX) * share + 360, 360.f);
    pitch = clamp(pitch + player.axis(TurnY) * share, -steepest, steepest);
    object().setRotation(Quat::euler({0, yaw, 0}));
    head->setLocalRotation(Quat::euler({pitch, 0, 0}));
}

void Walker::walk(const InputPlayer& player)
{
    // Without room above, the press is dropped and he stays down.
    if (player.wentDown(Crouch) && (!isCrouching || canStand())) {
        isCrouching = !isCrouching;
        const float height = isCrouching ? crouchingHeight : standingHeight;
        body->setHeight(height);
        // Half the height keeps the feet at the object's origin: 0.575 when crouching.
        body->setCenter({0, height / 2, 0});
    }
    Vec3 way{player.axis(Horizontal), 0, player.axis(Vertical)};
    // Both axes at full would give a length of 1.41 and a faster diagonal; shorter ways stay as
    // they are, for slow steps.
    if (length(way) > 1)
        way = normalized(way);
    const float speed = isCrouching ? crouchSpeed : player.isHeld(Sprint) ? runSpeed : walkSpeed;
    body->simpleMove(object().rotation() * way * speed);

    Vec3 eyes = head->localPosition();
    // Covers a share of what is left, about a sixth at 60 frames a second. The limit of 1 keeps a
    // frame longer than 0.1 seconds from overshooting.
    eyes.y = lerp(eyes.y, body->height() - eyesBelowTop, std::min(the<Frame>().seconds() * 10, 1.f));
    head->setLocalPosition(eyes);
}

bool Walker::canStand() const
{
    // The middle of the upper sphere of the crouching capsule; from there it sweeps up by the
    // height to be gained. The sphere is a little thinner than the body, so that walls he brushes
    // against do not count as a ceiling.
    const Vec3 from = object().position() + Vec3::up * (crouchingHeight - body->radius());
    const float growth = standingHeight - crouchingHeight;
    return !castSphere({from, Vec3::up}, body->radius() * 0.9f, growth, rayLayers, Triggers::Ignore);
}

void Walker::useHands(const InputPlayer& player)
{
    if (player.wentDown(ToggleLight) && flashlight)
        flashlight->setActive(!flashlight->isActive());

    const Hit hit = castRay({head->position(), head->forward()}, reach);
    Object* seen = hit ? &hit.collider->object() : nullptr;
    // The collider may sit on a child of what can be used, so this climbs until it finds one or
    // runs out of parents.
    while (seen && !seen->find<Usable>())
        seen = seen->parent();
    // The outline is gathered anew only when the target changes, not in each frame.
    if (seen != target.get()) {
        target = seen;
        outline->renderers.clear();
        if (seen)
            for (MeshRenderer* const renderer : seen->allBelow<MeshRenderer>())
                outline->renderers.push_back(renderer);
        outline->setEnabled(seen);
        outline->refresh();
    }
    const Input& input = the<Input>();
    if (seen && (player.wentDown(Interact) || (input.isPointerLocked() && input.wentDown(MouseButton::Left))))
        seen->find<Usable>()->use();
}

void registerWalkerTypes(Types& types)
{
    types.add<Footsteps, Ground, Handle, Radio, Stroller, SwingDoor, Walker>();
}

} // namespace engine
