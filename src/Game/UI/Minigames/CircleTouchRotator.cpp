/*
 * Turns drags around a centre and a horizontal axis into one running angle. The input methods only
 * add to the angle and set a flag; onUpdate() then rotates the object and reports the sum since
 * the last report, so several drags in one frame make one event.
 */
#include "Game/UI/Minigames/CircleTouchRotator.h"

#include "Architecture/Input/InputConsts.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

#include <cmath>

namespace nightlatch {

namespace {

constexpr float keySpeed = 60; // degrees a second
constexpr float trembling = 5; // degrees, of a finger that rests

} // namespace

void CircleTouchRotator::SetAngle(float degrees)
{
    // Moving both values together keeps the jump out of the next reported difference.
    angle = anglePrev = degrees;
    Show();
}

void CircleTouchRotator::onPointerDown(const Pointer& pointer)
{
    change = true;
    isTurned = false;
    pressedAt = angle;
    beginPos = FromCenter(pointer.position);
}

void CircleTouchRotator::onPointerUp(const Pointer& pointer)
{
    Turn(pointer.position);
    OnRelease.raise();
}

void CircleTouchRotator::Turn(Vec2 pointer)
{
    change = true;
    const Vec2 endPos = FromCenter(pointer);
    // Cross and dot product give the signed angle between the last two finger positions, whatever
    // their distance from the middle. From (1, 0) to (0, 1) they are 1 and 0, which makes +90
    // degrees.
    const float across = beginPos.x * endPos.y - beginPos.y * endPos.x;
    const float along = beginPos.x * endPos.x + beginPos.y * endPos.y;
    if (across != 0 || along != 0) // else the finger is in the very middle
        angle += std::atan2(across, along) * 180 / float(M_PI);
    // Once set, this holds until the next press, even if the finger returns to where it began.
    isTurned |= std::abs(angle - pressedAt) > trembling;
    beginPos = endPos;
}

void CircleTouchRotator::TurnWithKeys()
{
    const InputPlayer* const player = the<Actions>().player("MainPlayer");
    const float pull = player ? player->axis(InputConsts::Action::Default::Horizontal) : 0;
    // The angle grows against the clock, so a pull to the right lowers it.
    angle -= pull * keySpeed * the<Frame>().realSeconds();
    change |= pull != 0;
    // True just in the frame in which the pull falls back to zero, so a release is told once.
    if (std::exchange(isTurnedWithKeys, pull != 0) && pull == 0)
        OnRelease.raise();
}

void CircleTouchRotator::onUpdate()
{
    TurnWithKeys();
    if (!std::exchange(change, false))
        return;
    Show();
    // Old minus new makes turns with the clock positive: from 10 to 4 reports 6.
    const float turned = anglePrev - angle;
    anglePrev = angle;
    OnAngleUpdate.raise(turned);
}

Vec2 CircleTouchRotator::FromCenter(Vec2 pointer) const
{
    const Vec3 center = object().position(); // on a canvas, the world is the screen
    return {pointer.x - center.x, pointer.y - center.y};
}

void CircleTouchRotator::Show()
{
    object().setLocalRotation(Quat::euler({0, 0, angle}));
}

} // namespace nightlatch
