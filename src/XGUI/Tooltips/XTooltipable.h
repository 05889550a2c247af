#pragma once

#include "XGUI/Core/XAnimation.h"
#include "XGUI/Tooltips/IXTooltipableProvider.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Tooltips/XTooltipContent.h"

namespace nightlatch {

/// Lets its object have a tooltip, an element of the interface or a thing of the world. In content:
///
///     "XTooltipable": { "tooltipName": "Generic Tooltip", "content": { "labelsText": ["Item.pick", "Item.pick_use"] } }
///
/// Code uses the<XTooltipManager>().Set().
class XTooltipable final : public Component
{
public:
    XTooltipAnchor preferedAnchorLocation = XTooltipAnchor::Auto; // counts where anchorLocation is Auto
    XAnimation punchAnimation{XAnimationType::Punch};
    bool playPunchOnShow = true, playPunchOnHide = true;
    XAction onTooltipShow, onTooltipHide; // also without a tooltip

    /// Listens to what its object has for it, such as a Clickable3D. An element of the interface that has nothing gets
    /// an XTooltipableCanvasProvider.
    void SetTooltipable();
    /// None ends the tooltip, until the next call.
    void SetTooltipable(IXTooltipableProvider* tooltipable);

    /// The content is empty then. A tooltip that is shown keeps what it has.
    XTooltipContent& SetTooltip(XTooltipName tooltipName, XTooltipAnchor anchorLocation = XTooltipAnchor::Auto);
    bool IsTooltipSet() const { return !tooltipName.IsEmpty(); }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDisabled() override;
    void onDestroyed() override { SetTooltipable(nullptr); }
    void onLateUpdate() override;

private:
    void OnIn();
    void OnOut();
    Task<> RequestTooltip();
    void Show(XTooltip& tooltip);
    void Place();

    XTooltipName tooltipName;
    XTooltipAnchor anchorLocation = XTooltipAnchor::Auto;
    XTooltipContent content;

    Ref<XTooltip> _tooltip; // also while it hides
    Ref<IXTooltipableProvider> _tooltipable;
    bool _isIn = false;
    Subscriptions _hover, _untilHidden;
};

} // namespace nightlatch
