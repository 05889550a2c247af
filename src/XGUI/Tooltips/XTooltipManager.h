#pragma once

#include "XGUI/Internal/XIdleViews.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "engine/core/task.h"

namespace nightlatch {

class IXTooltipableProvider;
class XTooltipContent;

/// Gives elements and things of the world a tooltip, and keeps the tooltips that are not in use until the state ends.
/// Content lists their kinds in ui/windows/tooltips.json.
///
///     the<XTooltipManager>().Set(icon, XTooltipNames::GenericTooltip).SetLabelsTexts({"Lockpick", "Opens doors"});
class XTooltipManager : public Owner
{
public:
    /// From now on the object shows one while the pointer is on it or it is selected. What it tells is to be filled in.
    XTooltipContent& Set(Object& object, const XTooltipName& tooltipName, XTooltipAnchor anchor = XTooltipAnchor::Auto);
    XTooltipContent& Set(IXTooltipableProvider& provider, const XTooltipName& tooltipName,
                         XTooltipAnchor anchor = XTooltipAnchor::Auto);
    void Clear(const Object& object);

    /// One that is not in use, or a new one. Throws std::out_of_range "Cannot find tooltip: NAME".
    Task<Ref<XTooltip>> GetTooltip(XTooltipName tooltipName);
    /// One that hides comes back by itself.
    void ReturnTooltip(XTooltip& tooltip);

private:
    XIdleViews<XTooltip> _tooltipPools;
};

} // namespace nightlatch
