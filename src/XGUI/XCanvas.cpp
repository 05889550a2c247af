/*
 * Keeps a table of canvases by name and fits the content of each into the safe area of the window.
 * onCreated registers a canvas, or destroys it if the name is taken, and Find and Get read the
 * table. ApplySafeArea runs at creation and on each update, and moves the anchors of one container
 * that holds the content.
 */
#include "XGUI/XCanvas.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/ui/canvas.h"
#include "engine/window/window.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr int lastOrderWithSafeArea = 100;

struct Canvases : std::unordered_map<std::string, Ref<XCanvas>>
{
};

} // namespace

void XCanvas::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(canvasName, safeAreaTransform, applySafeArea, dontDestroyOnLoad));
}

XCanvas* XCanvas::Find(const XCanvasName& name)
{
    const auto found = the<Canvases>().find(name);
    return found == the<Canvases>().end() ? nullptr : found->second.get();
}

XCanvas& XCanvas::Get(const XCanvasName& name)
{
    if (XCanvas* const found = Find(name))
        return *found;
    throw std::out_of_range("Couldn't find canvas: " + name.Name());
}

engine::Canvas& XCanvas::canvas() const
{
    return *find<engine::Canvas>();
}

void XCanvas::onCreated()
{
    // A new name gets an empty Ref here. An entry whose canvas has been destroyed is empty as
    // well, so the name can be taken again.
    Ref<XCanvas>& registered = the<Canvases>()[canvasName];
    if (registered) {
        logError("Trying to create duplicate canvas: " + canvasName.Name(), object().name);
        object().setActive(false); // so that nothing on it wakes up
        object().destroy();
        return;
    }
    registered = this;
    if (dontDestroyOnLoad)
        object().surviveSceneLoads();
    ApplySafeArea();
}

void XCanvas::ApplySafeArea()
{
    const Rect safe = the<Window>().safeArea();
    const Vec2i screen = the<Window>().size();
    if (safe == _lastSafeArea || !applySafeArea || screen.x < 1 || screen.y < 1 ||
        canvas().sortOrder > lastOrderWithSafeArea)
        return;
    // Anchors are fractions of the screen: on 1000 x 2000 with a safe area from y 100 and 1800
    // high, they run from (0, 0.05) to (1, 0.95).
    const Vec2 min{safe.x / float(screen.x), safe.y / float(screen.y)};
    const Vec2 max{(safe.x + safe.width) / float(screen.x), (safe.y + safe.height) / float(screen.y)};
    // Written as a negation so that NaN is turned away too. _lastSafeArea stays as it was, so the
    // next update tries again.
    if (!(min.x >= 0 && min.y >= 0 && max.x >= 0 && max.y >= 0))
        return;
    SafeAreaTransform().setAnchors(min, max);
    _lastSafeArea = safe;
}

RectTransform& XCanvas::SafeAreaTransform()
{
    if (safeAreaTransform)
        return *safeAreaTransform;
    logWarning("This canvas has no SafeArea component configured.", object().name);
    // Collected first, because moving children to the container changes the list that is being
    // walked.
    std::vector<Object*> content;
    for (const auto& child : object().children())
        if (child->find<RectTransform>())
            content.push_back(child.get());
    Object& container = Object::create("SafeArea Container", &object(), false);
    auto& rect = container.add<RectTransform>();
    rect.setAnchors({0, 0}, {1, 1});
    rect.setSizeDelta({0, 0});
    container.setActive(true);
    for (Object* const child : content) {
        auto& its = *child->find<RectTransform>();
        // Read before the move and set again after it. The container still fills the whole canvas
        // here, so the content keeps its layout until the anchors are narrowed.
        const Vec2 size = its.sizeDelta(), position = its.anchoredPosition();
        child->setParent(&container, Object::Keep::Local);
        its.setSizeDelta(size);
        its.setAnchoredPosition(position);
    }
    safeAreaTransform = &rect;
    return rect;
}

} // namespace nightlatch
