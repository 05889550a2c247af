/*
 * Hands out views from one stack per name, so that windows that come and go are not built anew
 * each time. Get takes the last returned view of the name, and spawns one under the canvas of its
 * kind when the stack has none left alive. It keeps no record of what it gave out: the caller
 * brings the view back through Return, under the same name.
 */
#include "XGUI/Internal/XIdleViews.h"

#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateManager.h"
#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/XCanvas.h"

namespace nightlatch {

template <class View>
Task<Ref<View>> XIdleViews<View>::Get(const XInternalDatabase& kinds, std::string name)
{
    auto& pool = _pools[name];
    while (!pool.empty()) {
        const Ref<View> view = pool.back();
        pool.pop_back();
        // A view may have been destroyed while it lay here; such an entry is dropped and the next
        // one tried.
        if (view)
            co_return view;
    }
    const std::string prefab = kinds.PrefabAsset(name);
    Object& canvas = XCanvas::Get(kinds.targetCanvas).object();
    const Ref<View> view = co_await EnginePrefabSpawner::Instance()->Spawn<View>(prefab, &canvas);
    if (!view)
        throw std::runtime_error(name + " was not made: " + prefab + " is no view of its kind");
    GameStateManager::Instance()->EndWithState(view->object());
    view->OnLateAwake();
    co_return view;
}

template <class View>
void XIdleViews<View>::Return(const std::string& name, View& view)
{
    auto& pool = _pools[name];
    // A view that was returned twice would otherwise be given to two callers at once.
    if (std::find(pool.begin(), pool.end(), &view) == pool.end())
        pool.push_back(&view);
}

template class XIdleViews<XNametag>;
template class XIdleViews<XTooltip>;

} // namespace nightlatch
