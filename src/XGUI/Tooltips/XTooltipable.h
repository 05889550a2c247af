#pragma once

#include "XGUI/Core/XAnimation.h"
#include "XGUI/Tooltips/IXTooltipableProvider.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Tooltips/XTooltipContent.h"

namespace nightlatch {

class XTooltipManager;

/// Lets its object have a tooltip, an element of the interface or a thing of the world. In content:
///
///     "XTooltipable": { "tooltipName": "Generic Tooltip", "content": { "labelsText": ["Item.pick", "Item.pick_use"] } }
///
/// Binders beside it fill it from what a view shows, with "targetMember": "title" and "description". Code uses
/// the<XTooltipManager>().Set().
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
    void SetTitle(std::string text) { SetLabel(0, std::move(text)); }
    void SetDescription(std::string text) { SetLabel(1, std::move(text)); }
    bool IsTooltipSet() const { return !tooltipName.IsEmpty(); }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDisabled() override;
    void onLateUpdate() override;

private:
    void SetLabel(std::size_t label, std::string text);
    void OnIn();
    void OnOut();
    static Task<> RequestTooltip(XTooltipManager& manager, Ref<XTooltipable> asker);
    void Show(XTooltip& tooltip);
    void Place();

    XTooltipName tooltipName;
    XTooltipAnchor anchorLocation = XTooltipAnchor::Auto;
    XTooltipContent content;

    Ref<XTooltip> _tooltip; // also while it hides
    Ref<IXTooltipableProvider> _tooltipable;
    bool _isIn = false;
    Subscriptions _hover{*this}, _untilHidden{*this};
};

} // namespace nightlatch
