/*
 * Connects objects with tooltips and lends out the tooltip views from pools kept by name. Set
 * makes sure that the object has an XTooltipable, gives it a provider and returns its emptied
 * content for the caller to fill. When the pointer comes, the XTooltipable calls GetTooltip, and
 * the view returns through ReturnTooltip.
 */
#include "XGUI/Tooltips/XTooltipManager.h"

#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Tooltips/XTooltipable.h"

namespace nightlatch {

namespace {

XTooltipable& TooltipableOf(Object& object)
{
    XTooltipable* const present = object.find<XTooltipable>();
    return present ? *present : object.add<XTooltipable>();
}

} // namespace

XTooltipContent& XTooltipManager::Set(Object& object, const XTooltipName& tooltipName, XTooltipAnchor anchor)
{
    XTooltipable& tooltipable = TooltipableOf(object);
    tooltipable.SetTooltipable();
    return tooltipable.SetTooltip(tooltipName, anchor);
}

XTooltipContent& XTooltipManager::Set(IXTooltipableProvider& provider, const XTooltipName& tooltipName,
                                      XTooltipAnchor anchor)
{
    XTooltipable& tooltipable = TooltipableOf(provider.GetObject());
    tooltipable.SetTooltipable(&provider);
    return tooltipable.SetTooltip(tooltipName, anchor);
}

// The component stays on the object without a provider, so a later Set finds it and uses it again.
void XTooltipManager::Clear(const Object& object)
{
    if (XTooltipable* const tooltipable = object.find<XTooltipable>())
        tooltipable->SetTooltipable(nullptr);
}

Task<Ref<XTooltip>> XTooltipManager::GetTooltip(XTooltipName tooltipName)
{
    const Ref<XTooltip> tooltip = co_await _tooltipPools.Get(the<XTooltipInternalDatabase>(), tooltipName);
    // ReturnTooltip takes this name as the key of the pool, so it has to be set before the tooltip
    // is given out.
    tooltip->tooltipName = tooltipName;
    co_return tooltip;
}

void XTooltipManager::ReturnTooltip(XTooltip& tooltip)
{
    _tooltipPools.Return(tooltip.tooltipName, tooltip);
}

} // namespace nightlatch
