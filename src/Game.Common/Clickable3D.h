#pragma once

#include "Game.Common/Interfaces/IPointerMonitor.h"
#include "XGUI/Tooltips/IXTooltipableProvider.h"
#include "engine/core/inject.h"
#include "engine/scene/component.h"

namespace engine {
class Collider;
}

namespace nightlatch {

/// A thing of the world that can be hovered, pressed and clicked like a button. Its object needs a collider that is no
/// trigger.
class Clickable3D : public Component, public IXTooltipableProvider
{
public:
    Clickable3D() { requireConstantTooltipUpdate = true; }

    AuthoredEvent onPressedIn, onPressedOut, onClick, onClickSecondary; // beside onHoverIn and onHoverOut

    bool isHovered() const { return _isHovered; }
    bool isPressed() const { return _isPressed; }

    /// Of its colliders: whether any is enabled.
    bool isClickEnabled() const;
    void SetClickEnabled(bool enabled);

    // For who watches the pointer. The first four do nothing when it is so already.
    void DoHoverIn();
    void DoHoverOut();
    void DoPressIn();
    void DoPressOut();
    void DoClick() { onClick.invoke(); }
    void DoClickSecondary() { onClickSecondary.invoke(); }

    /// A small square around the pointer.
    Rect GetScreenBounds() const override;
    Object& GetObject() const override { return object(); }

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    Inject<IPointerMonitor> _pointerMonitor;
    std::vector<Ref<Collider>> _colliders;
    bool _isHovered = false, _isPressed = false;
};

} // namespace nightlatch
