/*
 * Turns the calls of whoever watches the pointer into authored events of one object. onCreated
 * gathers the colliders through which clicking is later switched on and off. Hover and press each
 * have a flag, so their events fire on a change only.
 */
#include "Game.Common/Clickable3D.h"

#include "engine/core/log.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void Clickable3D::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(onHoverIn, onHoverOut, onPressedIn, onPressedOut, onClick, onClickSecondary,
                     requireConstantTooltipUpdate));
}

void Clickable3D::onCreated()
{
    // Gathered once: a collider that is added later is neither counted nor switched.
    for (const auto& component : object().components())
        if (auto* collider = static_cast<Collider*>(Object::as(*component, idOf<Collider>()));
            collider && !collider->isTrigger())
            _colliders.push_back(collider);
    if (_colliders.empty())
        logError("Invalid Clickable3D configuration for " + object().name + "! Isn't your collider a trigger?",
                 object().name);
}

bool Clickable3D::isClickEnabled() const
{
    return std::any_of(_colliders.begin(), _colliders.end(),
                       [](const Ref<Collider>& collider) { return collider && collider->isEnabled(); });
}

void Clickable3D::SetClickEnabled(bool enabled)
{
    // This switches the colliders themselves, so whatever else relies on them is affected too.
    for (const Ref<Collider>& collider : _colliders)
        if (collider)
            collider->setEnabled(enabled);
}

void Clickable3D::DoHoverIn()
{
    // The flag changes before the event, so a handler already sees the new state.
    if (!std::exchange(_isHovered, true))
        onHoverIn.invoke();
}

void Clickable3D::DoHoverOut()
{
    if (std::exchange(_isHovered, false))
        onHoverOut.invoke();
}

void Clickable3D::DoPressIn()
{
    if (!std::exchange(_isPressed, true))
        onPressedIn.invoke();
}

void Clickable3D::DoPressOut()
{
    if (std::exchange(_isPressed, false))
        onPressedOut.invoke();
}

Rect Clickable3D::GetScreenBounds() const
{
    const Vec2 pointer = _pointerMonitor->PointerUIPosition(), screen = _pointerMonitor->UIResolution();
    // Measured from the middle with y upwards: in an interface of 1920 by 1080, a pointer at (960,
    // 270) gives (0, 270).
    const Vec2 fromMiddle{pointer.x - screen.x / 2, screen.y / 2 - pointer.y};
    return {fromMiddle.x - 4, fromMiddle.y - 4, 8, 8};
}

} // namespace nightlatch
