#pragma once

#include "Game.Common/Interfaces/ICameraHelper.h"
#include "Game.Common/Interfaces/IPointerMonitor.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Where an element of the interface belongs that follows something.
class IUIAttacher
{
public:
    virtual ~IUIAttacher() = default;
    /// The point of the element that stands there; (0.5, 0.5) is its middle.
    virtual Vec2 Anchor() const = 0;
    /// In units of the interface from the top left.
    virtual Vec2 GetUIScreenPosition() const = 0;
};

/// Lets an element follow this object on the screen. While the object cannot be seen, the element shows its direction.
class UIAttacher3D : public Component, public IUIAttacher
{
public:
    Vec2 Anchor() const override { return anchor; }
    Vec2 GetUIScreenPosition() const override { return _lastUIScreenPosition; }
    ReadOnlyProperty<bool> RecentVisibility() const { return _recentVisibility; }

    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    Inject<IPointerMonitor> _pointerMonitor;
    Inject<ICameraHelper> cameraHelper;
    Vec2 anchor{0.5f, 0.5f};
    Property<bool> _recentVisibility;
    Vec2 _lastUIScreenPosition;
};

} // namespace nightlatch
