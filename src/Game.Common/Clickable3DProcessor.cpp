/*
 * Finds the clickable thing under the pointer in each frame and turns input actions into presses
 * and clicks on it. Initialize subscribes UpdateHover to the frame and HandleAction to two
 * actions, and both work on _hovered and _pressed. A change of hover gives up the press, so a
 * later release finds nothing to click. The second class lets the touch input ask whether a thing
 * is hovered or pressed.
 */
#include "Game.Common/Clickable3DProcessor.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/IMobileInput.h"
#include "Architecture/States/Binding.h"
#include "Game.Common/Clickable3D.h"
#include "Game.Common/Interfaces/ICameraHelper.h"
#include "Game.Common/Interfaces/IPointerMonitor.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"

#include <limits>

namespace nightlatch {

void Clickable3DProcessor::describe(Description& d)
{
    d.mark(RegisterInState(this, everyStateButBoot));
}

Task<> Clickable3DProcessor::Initialize()
{
    // Without a config nothing is subscribed, so the methods that use it unchecked are not
    // reached.
    if (!config) {
        logWarning("Implement IClickable3DProcessorConfig with RegisterInState to enable clickables 3D");
        co_return;
    }
    the<Frame>().on(Phase::Update, _microUpdate, [this] { UpdateHover(); });
    // Hovering is subscribed already and works during this wait; only presses have to wait for the
    // player.
    if (!input->player()) {
        logWarning("Waiting for Player Input initialization.");
        co_await until([this] { return input->player() != nullptr; });
    }
    for (const int action : {config->PrimaryActionInputID(), config->SecondaryActionInputID()}) {
        input->player()->onPressed(action, _microUpdate, [this, action] { HandleAction(action, true).detach(); });
        input->player()->onReleased(action, _microUpdate, [this, action] { HandleAction(action, false).detach(); });
    }
}

void Clickable3DProcessor::Dispose()
{
    _microUpdate.clear();
}

void Clickable3DProcessor::UpdateHover()
{
    Clickable3D* const found = FindHovered();
    if (_hovered == found)
        return;
    if (_hovered)
        _hovered->DoHoverOut();
    _hovered = found;
    if (found)
        found->DoHoverIn();
    // Leaving a thing with the button down and coming back to it before the release therefore
    // gives no click.
    if (_pressed)
        _pressed->DoPressOut();
    _pressed = nullptr;
}

Clickable3D* Clickable3DProcessor::FindHovered() const
{
    const Vec2 pointer = _pointerMonitor->PointerScreenPosition();
    if (the<Input>().isInterfaceAt(pointer))
        return nullptr;
    const Ray ray = cameraHelper->CreateRay(pointer);
    // The first mask with a hit decides, even if that hit has no Clickable3D: a wall in the first
    // mask hides a button in the second, however near the button is.
    for (const LayerMask mask : config->RaycastLayerMasks())
        if (const Hit hit = castRay(ray, anyDistance, mask, Triggers::Ignore))
            return hit.collider->find<Clickable3D>();
    return nullptr;
}

Task<> Clickable3DProcessor::HandleAction(int action, bool isDown)
{
    if (the<Input>().isMobile)
        co_await endOfFrame(); // a finger is nowhere before it comes down, so look first what it is on
    if (isDown) {
        _pressed = _hovered;
        if (_pressed)
            _pressed->DoPressIn();
        co_return;
    }
    // Cleared before the events run, so a handler that asks for Pressed() gets none.
    const Ref<Clickable3D> released = std::exchange(_pressed, nullptr);
    if (released)
        released->DoPressOut();
    if (released && action == config->PrimaryActionInputID())
        released->DoClick();
    else if (released && action == config->SecondaryActionInputID())
        released->DoClickSecondary();
}

void Clickable3DProcessorMobileInputSupport::describe(Description& d)
{
    d.mark(RegisterInState(this, everyStateButBoot));
    d.mark(Order{std::numeric_limits<int>::min() + 1});
}

Task<> Clickable3DProcessorMobileInputSupport::Initialize()
{
    mobileInput->RegisterOverUI(_test, [this] { return processor->Hovered() || processor->Pressed(); });
    return doneTask();
}

} // namespace nightlatch
