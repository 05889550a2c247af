/*
 * Turns the touches or the mouse of each frame into pointer events and gestures. Initialize()
 * hooks UpdateInput() into the frame; that first settles whether the pointer is over the
 * interface, so that listeners find this frame's answer in IsOverUI(), and then goes on to the
 * fingers or the mouse. Both compare with the positions of the frame before, which they store as
 * their last step. The getters for the first finger read the input directly and do not depend on
 * that update.
 */
#include "Architecture/Input/MobileInput.h"

#include "Architecture/States/Binding.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <limits>

namespace nightlatch {

using Phase = engine::Touch::Phase;

namespace {

/// The direction from a to b, counter-clockwise from the right, in degrees from 0 to 360.
float Angle(Vec2 a, Vec2 b)
{
    const Vec2 way = b - a;
    // atan2 gives -180 to 180. Straight down is -90 and becomes 270.
    const float angle = toDegrees(std::atan2(way.y, way.x));
    return angle < 0 ? angle + 360 : angle;
}

/// The shorter way round: above -180 up to 180.
float AngleDelta(float from, float to)
{
    // Keeps a turn across zero small: from 350 to 10 is -340, which becomes 20; from 10 to 350 is
    // 340, which becomes -20.
    const float turn = to - from, positive = turn - std::floor(turn / 360) * 360;
    return positive > 180 ? positive - 360 : positive;
}

bool IsHeld(const engine::Touch& touch)
{
    return touch.phase == Phase::Moved || touch.phase == Phase::Stationary;
}

} // namespace

void MobileInput::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::min()});
    d.runtime(NAMED(pcZoomSpeed, pcRotationSpeed));
    d.computed<&MobileInput::IsOverUI>();
    d.computed<&MobileInput::GetPosition>();
    d.computed<&MobileInput::IsDown>();
    d.computed<&MobileInput::GetDown>();
    d.computed<&MobileInput::GetUp>();
    d.computed<&MobileInput::ViewX>();
    d.computed<&MobileInput::ViewY>();
}

Task<> MobileInput::Initialize()
{
    // In each frame, also on a phone: a tap is then told once, however many physics steps there are.
    the<Frame>().on(engine::Phase::Update, _inputUpdate, [this] { UpdateInput(); });
    // The interface is one test among the others, and is asked along with them in UpdateInput().
    RegisterOverUI(*this, [this] { return IsInterfaceTouched(); });
    return doneTask();
}

void MobileInput::Dispose()
{
    _inputUpdate.clear();
}

void MobileInput::RegisterOverUI(const Owner& owner, std::function<bool()> test)
{
    _getOverUIHandlers.push_back({owner.life(), std::move(test)});
}

bool MobileInput::IsInterfaceTouched() const
{
    // A locked mouse pointer is never over the interface. On a touch screen a selection in the
    // interface claims every touch, wherever it is, but counts for nothing while no finger is
    // down.
    const Input& input = the<Input>();
    if (!input.isMobile)
        return !input.isPointerLocked() && input.isInterfaceAt(input.pointerPosition());
    if (input.touches().empty())
        return false;
    if (input.interface && input.interface->hasSelection())
        return true;
    for (const engine::Touch& touch : input.touches())
        if (touch.phase != Phase::Cancelled && input.isInterfaceAt(touch.position))
            return true;
    return false;
}

// ------------------------------------------------------------------------------------------------------------ the frame

void MobileInput::UpdateInput()
{
    // Tests of ended owners go first, as they may refer to what is gone. The rest are asked only
    // until one says yes, so a test must not count on being called in each frame.
    std::erase_if(_getOverUIHandlers, [](const OverUITest& test) { return !test.owner; });
    _isOverUI = std::any_of(_getOverUIHandlers.begin(), _getOverUIHandlers.end(),
                            [](const OverUITest& test) { return test.test(); });

    if (the<Input>().isMobile)
        UpdateFingers();
    else
        UpdateMouse();
}

void MobileInput::UpdateFingers()
{
    // Gestures come before pointer events. Each kind of event then has its own pass over all
    // fingers, so every PointerDown of a frame precedes its first PointerHeld, and so on to
    // PointerUp.
    const std::vector<engine::Touch>& touches = Touch();
    if (touches.size() == 2)
        UpdateTwoFingers(touches[0], touches[1]);
    for (const engine::Touch& touch : touches)
        if (touch.phase == Phase::Began)
            PointerDown.raise(touch.position, touch.finger);
    for (const engine::Touch& touch : touches)
        if (IsHeld(touch))
            PointerHeld.raise(touch.position, touch.finger);
    for (const engine::Touch& touch : touches)
        if (const auto previous = _previousTouchPositions.find(touch.finger);
            touch.phase == Phase::Moved && previous != _previousTouchPositions.end())
            PointerDrag.raise(previous->second, touch.position, touch.finger);
    for (const engine::Touch& touch : touches)
        if (touch.phase == Phase::Ended)
            PointerUp.raise(touch.position, touch.finger);
    // Must stay last: drags and gestures above need the positions of the frame before. Entries
    // outlive their fingers; a new touch with the same number overwrites its entry in its first
    // frame, when its phase is Began and no drag is raised.
    for (const engine::Touch& touch : touches)
        _previousTouchPositions[touch.finger] = touch.position;
}

void MobileInput::UpdateTwoFingers(const engine::Touch& first, const engine::Touch& second)
{
    const float angle = Angle(first.position, second.position), distance = length(first.position - second.position);
    // A finger that has just landed sets the starting values and raises nothing, or the gesture
    // would begin with a jump. Whether it began over the interface then holds until a finger lands
    // again.
    if (first.phase == Phase::Began || second.phase == Phase::Began) {
        previousAngle = angle;
        previousZoom = distance;
        previousOverUI = _isOverUI;
        return;
    }
    if (first.phase != Phase::Moved && second.phase != Phase::Moved)
        return;
    RotateGesture.raise(AngleDelta(previousAngle, angle), previousOverUI);
    ZoomGesture.raise(distance - previousZoom, previousOverUI);

    // The next change starts from the frame before: gestures go on a little after the fingers.
    const auto a = _previousTouchPositions.find(first.finger), b = _previousTouchPositions.find(second.finger);
    if (a == _previousTouchPositions.end() || b == _previousTouchPositions.end())
        return;
    // With distances of 100, 110 and 120 from the first frame on, the second frame raises 10 and
    // keeps 100, the first frame's distance; the third raises 20 and keeps 110.
    previousAngle = Angle(a->second, b->second);
    previousZoom = length(a->second - b->second);
}

void MobileInput::UpdateMouse()
{
    const Input& input = the<Input>();
    const float steps = the<Frame>().seconds() / the<Frame>().fixedStep;
    // The left key wins if both are held. Its sign makes the turn clockwise.
    const float turn = input.isHeld(rotateLeftKey) ? -1.f : input.isHeld(rotateRightKey) ? 1.f : 0.f;
    if (const float angle = turn * pcRotationSpeed * the<Frame>().seconds() * steps; angle != 0)
        RotateGesture.raise(angle, false);
    // Scrolling by a negative amount zooms as fingers moving apart do. Mouse gestures are reported
    // as not begun over the interface, whatever _isOverUI says.
    if (const float zoom = -input.scroll().y * steps * pcZoomSpeed; zoom != 0)
        ZoomGesture.raise(zoom, false);

    const Vec2 position = input.pointerPosition();
    const auto previous = _previousTouchPositions.find(0);
    if (GetDown())
        PointerDown.raise(position, 0);
    if (IsDown())
        PointerHeld.raise(position, 0);
    if (IsDown() && previous != _previousTouchPositions.end() && previous->second != position)
        PointerDrag.raise(previous->second, position, 0);
    if (GetUp())
        PointerUp.raise(position, 0);
    // Also stored while the button is up, so a drag starts from where the pointer was one frame
    // earlier. The mouse uses number 0 in the same map as the fingers.
    _previousTouchPositions[0] = position;
}

// -------------------------------------------------------------------------------------------------- the first finger

const std::vector<engine::Touch>& MobileInput::Touch() const
{
    return the<Input>().touches();
}

Vec2 MobileInput::GetPosition() const
{
    if (!the<Input>().isMobile)
        return the<Input>().pointerPosition();
    // Without a finger this is the bottom left corner, which a real touch could also give: ask
    // Touch() to tell them apart.
    return Touch().empty() ? Vec2() : Touch()[0].position;
}

bool MobileInput::IsDown() const
{
    return the<Input>().isMobile ? !Touch().empty() && IsHeld(Touch()[0]) : the<Input>().isHeld(MouseButton::Left);
}

bool MobileInput::GetDown() const
{
    if (!the<Input>().isMobile)
        return the<Input>().wentDown(MouseButton::Left);
    return !Touch().empty() && Touch()[0].phase == Phase::Began;
}

bool MobileInput::GetUp() const
{
    if (!the<Input>().isMobile)
        return the<Input>().wentUp(MouseButton::Left);
    // Counts Ended and whatever follows it in the order of Phase, whereas PointerUp is raised for
    // Ended alone.
    return Touch().empty() || Touch()[0].phase >= Phase::Ended;
}

Vec2 MobileInput::FixedTouchDelta(const engine::Touch& touch) const
{
    // 10 pixels in 0.01 seconds are 20 for a step of 0.02. A touch with no time behind it keeps
    // its plain delta, which avoids dividing by zero.
    return touch.seconds > 0 ? touch.delta * (the<Frame>().fixedStep / touch.seconds) : touch.delta;
}

Vec2 MobileInput::View() const
{
    if (!the<Input>().isMobile)
        return the<Input>().mouseDelta();
    // A second finger stops the view, so turning or spreading two fingers does not also look
    // around.
    return Touch().size() == 1 ? FixedTouchDelta(Touch()[0]) * the<Frame>().fixedStep : Vec2();
}

} // namespace nightlatch
