#pragma once

#include "XGUI/Core/XBaseView.h"
#include "XGUI/Names/XNames.h"
#include "XGUI/Nametags/IXAttacher3D.h"
#include "engine/ui/layout.h"

namespace nightlatch {

/// When a nametag is seen. Clamped means held at the edge of the screen, as what it follows is elsewhere.
enum class XNametagVisibility { Always, AlwaysClamped, NotClamped, OnlyClamped };

/// A view that stands over a thing of the world, wherever that is on the screen. The XNametagManager gives them out.
class XNametag : public XBaseView
{
public:
    XNametag();

    XNametagVisibility visibility = XNametagVisibility::Always; // Always leaves the screen with its thing
    Padding edge; // how much of the screen's edges belongs to others, if it may be clamped
    bool showClampedArrow = false;
    Ref<CanvasGroup> clampedArrow; // points to the thing from the edge of the screen; drawn pointing up
    bool rotateClampedArrow = true;

    XNametagName nametagName; // set by the manager

    IXAttacher3D* attacher() const { return _attacher.get(); }
    /// Shows the nametag there; none hides it.
    void SetAttacher(IXAttacher3D* attacher);

    const ReadOnlyProperty<bool>& IsClamped() const { return _isClamped; }
    const ReadOnlyProperty<Vec2>& ClampedDirection() const { return _clampedDirection; }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override { _follow.clear(); }

private:
    void Place();
    void ShowArrow(Vec2 direction);
    void HideArrow();

    Ref<IXAttacher3D> _attacher;
    Property<bool> _isClamped;
    Property<Vec2> _clampedDirection;
    Ref<engine::Canvas> canvas; // switched off while it is not to be seen
    Subscriptions _follow{*this};
};

} // namespace nightlatch
