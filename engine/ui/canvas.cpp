/*
 * Ties canvases to the window and to the Interface, and answers what canvas groups and masks mean
 * for the objects below them. A canvas is listed with the Interface while it is enabled, and the
 * topmost one takes its size from the window. Groups work in two directions: a change is told to
 * the listeners below, and these can then ask upwards through the groupsAllow functions.
 */
#include "engine/ui/canvas.h"

#include "engine/core/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/window/window.h"

namespace engine {

Canvas::Canvas() : UiComponent(Role::Canvas)
{
}
Canvas::~Canvas() = default;

void Canvas::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(sortOrder, overridesSorting, catchesPointer, planeDistance));
}

const Canvas& Canvas::root() const
{
    // Relies on the search beginning with this object itself: the list is then never empty, and a
    // canvas without another above it is its own root.
    return *object().allAbove<Canvas>().back();
}

bool Canvas::isDrawnAlone() const
{
    return overridesSorting || &root() == this;
}

float Canvas::scaleFactor() const
{
    return Interface::pixelsPerUnit();
}

void Canvas::fitScreen()
{
    const Vec2i pixels = the<Window>().size();
    const float factor = scaleFactor();
    // With 1920 x 1080 pixels and a factor of 2 the canvas is 960 x 540 units, and the scale of 2
    // brings it back to the full window.
    rect().setSizeDelta(Vec2{float(pixels.x), float(pixels.y)} / factor);
    object().setLocalScale({factor, factor, factor});
    object().setPosition({float(pixels.x) / 2, float(pixels.y) / 2, object().position().z});
}

void Canvas::onCreated()
{
    rect();
    if (&root() == this)
        fitScreen();
}

void Canvas::onEnabled()
{
    the<Interface>().add(*this);
}
void Canvas::onDisabled()
{
    the<Interface>().remove(*this);
}

void Canvas::sumUp(Checksum& sum) const
{
    sum.add(std::uint64_t(overridesSorting));
}

void CanvasGroup::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(alpha, interactable, blocksPointer, ignoresParents));
    d.operation<&CanvasGroup::setInteractable>();
}

void CanvasGroup::sumUp(Checksum& sum) const
{
    sum.addLook(alpha);
    sum.add(std::uint64_t(ignoresParents));
}

void CanvasGroup::setInteractable(bool allowed)
{
    if (interactable == allowed)
        return;
    interactable = allowed;
    // A group that is off doesn't count for those below, so there is nothing to tell; onEnabled()
    // makes up for it later.
    if (isActiveAndEnabled())
        tell();
}

void CanvasGroup::tell() const
{
    // The listeners are collected before any is called, because a callback may destroy others;
    // their references then test as empty and are skipped.
    std::vector<Ref<CanvasGroupListener>> listeners;
    for (CanvasGroupListener* listener : object().allBelow<CanvasGroupListener>())
        listeners.emplace_back(listener);
    for (const auto& listener : listeners)
        if (listener)
            listener->onCanvasGroupChanged();
}

namespace {

template <class Allows>
bool allGroupsAllow(const Object& object, Allows allows)
{
    // Goes from the nearest group upwards. A disabled group is passed over together with its
    // `ignoresParents`. One that ignores its parents still has its own say first, and only then
    // ends the search. Without any group the answer is yes.
    for (const CanvasGroup* group : object.allAbove<CanvasGroup>()) {
        if (!group->isEnabled())
            continue;
        if (!allows(*group))
            return false;
        if (group->ignoresParents)
            return true;
    }
    return true;
}

} // namespace

bool groupsAllowInteraction(const Object& object)
{
    return allGroupsAllow(object, [](const CanvasGroup& group) { return group.isInteractable(); });
}

bool groupsAllowPointer(const Object& object)
{
    return allGroupsAllow(object, [](const CanvasGroup& group) { return group.blocksPointer; });
}

float Mask::radius() const
{
    const Image* const image = find<Image>();
    const Sprite::Source* const source = image ? image->sprite.get() : nullptr;
    // Corners stay square when there is no image, no sprite or no box in its source.
    return source && source->box ? source->box->radius : 0;
}

void Mask::sumUp(Checksum& sum) const
{
    sum.add(radius());
}

} // namespace engine
