#include "XGUI/Tooltips/XTooltipManager.h"

#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateManager.h"
#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Tooltips/XTooltipable.h"
#include "XGUI/XCanvas.h"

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

void XTooltipManager::Clear(const Object& object)
{
    if (XTooltipable* const tooltipable = object.find<XTooltipable>())
        tooltipable->SetTooltipable(nullptr);
}

Task<Ref<XTooltip>> XTooltipManager::GetTooltip(XTooltipName tooltipName)
{
    auto& pool = _tooltipPools[tooltipName.Name()];
    while (!pool.empty()) {
        const Ref<XTooltip> tooltip = pool.back();
        pool.pop_back();
        if (tooltip)
            co_return tooltip;
    }
    const XTooltipInternalDatabase& database = the<XTooltipInternalDatabase>();
    const std::string prefab = database.PrefabAsset(tooltipName);
    Object& canvas = XCanvas::Get(database.targetCanvas).object();
    const Ref<XTooltip> tooltip = co_await EnginePrefabSpawner::Instance()->Spawn<XTooltip>(prefab, &canvas);
    if (!tooltip)
        throw std::runtime_error("Tooltip " + tooltipName.Name() + " was not made: " + prefab + " needs an XTooltip");
    GameStateManager::Instance()->EndWithState(tooltip->object());
    tooltip->OnLateAwake();
    tooltip->tooltipName = tooltipName;
    co_return tooltip;
}

void XTooltipManager::ReturnTooltip(XTooltip& tooltip)
{
    auto& pool = _tooltipPools[tooltip.tooltipName.Name()];
    if (std::find(pool.begin(), pool.end(), &tooltip) == pool.end())
        pool.push_back(&tooltip);
}

} // namespace nightlatch
