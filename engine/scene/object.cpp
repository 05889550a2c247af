/*
 * Builds objects, ties them into the tree of a scene and works out where they stand in the world.
 * The local pose is what is stored; world matrices are worked out on demand, kept, and dropped for
 * a whole branch when something above changes. Activity, destruction and new parents are handed to
 * the running part of Scenes, which changes the flags and lists kept here and calls the hooks.
 */
#include "engine/scene/object.h"

#include "engine/core/runtime.h"
#include "engine/scene/running.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

// What stretches the matrix along the axes of the rotation.
Vec3 scaleOf(const Mat4& matrix, Quat rotation)
{
    // Turning a column back leaves its stretch on its own axis. With a quarter turn about z and a
    // scale of (2, 3, 1), column 0 is (0, 2, 0), which turns back to (2, 0, 0) and gives 2. What
    // shear leaves on the other axes is dropped.
    const Quat back = inverse(rotation);
    return {(back * matrix.column(0)).x, (back * matrix.column(1)).y, (back * matrix.column(2)).z};
}

} // namespace

Object::~Object() = default;

Object& Object::create(std::string name, Object* parent, bool isActive)
{
    auto made = std::make_unique<Object>(std::move(name));
    // Set before adopt(), which settles the object at once: an inactive one then gets no hooks.
    made->active = isActive;
    return the<Scenes>().running->adopt(std::move(made), parent);
}

void Object::describe(Description& d)
{
    d.runtime(NAMED(name, tag, layer));
    d.computed<&Object::isActive>();
    d.computed<&Object::isActiveInHierarchy>();
    d.computed<&Object::position>();
    d.computed<&Object::localPosition>();
    d.computed<&Object::scale>();
    d.operation<&Object::setActive>();
    d.operation<&Object::setPosition>();
    d.operation<&Object::setLocalPosition>();
    d.operation<&Object::destroy>();
}

// -------------------------------------------------------------------------------------------------------------- life

void Object::setActive(bool isActive)
{
    if (active == isActive)
        return;
    active = isActive;
    the<Scenes>().running->settle(*this);
}

void Object::destroy()
{
    the<Scenes>().running->doomed.emplace_back(this);
}

void Object::destroyNow()
{
    // The memory outlives the call: end() moves the object to a list that endDoomed() empties, so
    // a hook of this very object can still return.
    the<Scenes>().running->end({this});
}

void Object::surviveSceneLoads()
{
    the<Scenes>().running->move(*this, nullptr, &the<Scenes>().surviving(), Keep::World);
}

bool Object::survivesSceneLoads() const
{
    return home == &the<Scenes>().surviving();
}

Scene* Object::scene() const
{
    return home;
}

// --------------------------------------------------------------------------------------------------------- hierarchy

std::vector<std::unique_ptr<Object>>* Object::siblings() const
{
    return above ? &above->below : home ? &home->top : nullptr;
}

std::unique_ptr<Object> Object::detach()
{
    auto* const list = siblings();
    if (!list)
        return nullptr;
    // The last ones come and go most.
    const auto last = std::find_if(list->rbegin(), list->rend(), [&](const auto& each) { return each.get() == this; });
    // The object must still be in the list; end() and move() turn away objects that are ending
    // before they come here. `above` and `home` stay as they were, for the caller to change.
    std::unique_ptr<Object> self = std::move(*last);
    list->erase(last.base() - 1);
    return self;
}

void Object::setParent(Object* parent, Keep keep)
{
    // isBelow() is true for the object itself too, so it cannot become its own parent either. In a
    // loop, walks upwards would not end.
    if (parent && parent->isBelow(*this))
        throw std::logic_error(name + " cannot be moved below " + parent->name + ", which is a part of it");
    the<Scenes>().running->move(*this, parent, parent ? parent->home : home, keep);
}

std::size_t Object::siblingIndex() const
{
    const auto* const list = siblings();
    if (!list)
        return 0;
    const auto found = std::ranges::find(*list, this, [](const auto& each) { return each.get(); });
    return std::size_t(found - list->begin());
}

void Object::setSiblingIndex(std::size_t index)
{
    auto* const list = siblings();
    if (!list || siblingIndex() == list->size()) // it has been destroyed
        return;
    const auto from = list->begin() + std::ptrdiff_t(siblingIndex());
    const auto to = list->begin() + std::ptrdiff_t(std::min(index, list->size() - 1));
    // Both cases shift only the siblings in between. In a, b, c, d, moving a to 2 gives b, c, a,
    // d; moving d to 1 gives a, d, b, c.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

bool Object::isBelow(const Object& other) const
{
    const Object* object = this;
    while (object && object != &other)
        object = object->above;
    return object != nullptr;
}

// ------------------------------------------------------------------------------------------------------------- place

void Object::placeChanged()
{
    // Ten changes between two readings of the matrix thus cost one walk through the branch and
    // raise the version once.
    if (!isWorldKnown)
        return;
    isWorldKnown = false;
    ++version;
    if (isWatched)
        for (const auto& component : parts)
            component->onMoved();
    for (const auto& child : below)
        child->placeChanged();
}

const Mat4& Object::findWorld() const
{
    world = above ? above->matrix() * Mat4::of(local) : Mat4::of(local);
    isWorldKnown = true;
    return world;
}

void Object::setLocalPose(const Pose& pose)
{
    if (local == pose)
        return;
    local = pose;
    placeChanged();
}

void Object::setLocalPosition(Vec3 position)
{
    setLocalPose({position, local.rotation, local.scale});
}

void Object::setLocalRotation(Quat rotation)
{
    setLocalPose({local.position, rotation, local.scale});
}

void Object::setLocalScale(Vec3 scale)
{
    setLocalPose({local.position, local.rotation, scale});
}

void Object::setPosition(Vec3 position)
{
    setLocalPosition(above ? transformPoint(inverse(above->matrix()), position) : position);
}

Quat Object::rotation() const
{
    Quat rotation = local.rotation;
    for (const Object* object = above; object; object = object->above)
        rotation = object->local.rotation * rotation;
    return rotation;
}

void Object::setRotation(Quat rotation)
{
    setLocalRotation(above ? normalized(inverse(above->rotation()) * rotation) : rotation);
}

Vec3 Object::scale() const
{
    return above ? scaleOf(matrix(), rotation()) : local.scale;
}

void Object::placeInWorld(const Mat4& matrix, Quat rotation)
{
    // Needs `above` to be the new parent already. All three parts go in through one
    // setLocalPose(), so the place changes once. An object of scale 1 that comes below a parent of
    // scale 2 gets a local scale of 0.5.
    const Mat4 inside = above ? inverse(above->matrix()) * matrix : matrix;
    const Quat turn = above ? normalized(inverse(above->rotation()) * rotation) : rotation;
    setLocalPose({inside.column(3), turn, scaleOf(inside, turn)});
}

// -------------------------------------------------------------------------------------------------------- components

Component& Object::add(const Class& type)
{
    const SeenAs* const view = type.view(idOf<Component>());
    if (!view)
        throw std::invalid_argument(type.name + " is no component");
    // make() gives the start of the whole object, and the Component part may lie further in, so
    // the offset is added before the pointer is taken as a Component.
    std::unique_ptr<Component> made(
        static_cast<Component*>(static_cast<void*>(static_cast<char*>(type.make()) + view->offset)));
    Component& component = *made;
    component.owner = this;
    component.ownType = &type;
    the<Scenes>().running->prepare(component);
    // In the list before any hook runs, so that onCreated() can find it. On an object that is off
    // it waits here until turnOver() collects it.
    parts.push_back(std::move(made));
    if (isOn)
        the<Scenes>().running->settle(component);
    return component;
}

void Object::remove(Component& component)
{
    the<Scenes>().running->doomedComponents.emplace_back(&component);
}

void* Object::as(const Component& component, TypeId type)
{
    const SeenAs* const view = component.ownType->view(type);
    return view ? static_cast<char*>(dynamic_cast<void*>(const_cast<Component*>(&component))) + view->offset : nullptr;
}

void* Object::find(TypeId type) const
{
    for (const auto& component : parts)
        if (void* const found = as(*component, type))
            return found;
    return nullptr;
}

void* Object::findAbove(TypeId type) const
{
    for (const Object* object = this; object; object = object->above)
        if (void* const found = object->find(type))
            return found;
    return nullptr;
}

void* Object::findBelow(TypeId type, bool onlyActive) const
{
    if (onlyActive && !isOn)
        return nullptr;
    void* found = find(type);
    for (std::size_t i = 0; !found && i < below.size(); ++i)
        found = below[i]->findBelow(type, onlyActive);
    return found;
}

void Object::visitBelow(TypeId type, bool onlyActive, Callback<void*> visit) const
{
    if (onlyActive && !isOn)
        return;
    // The loops hold iterators into both lists, so visit must not add or remove components or
    // children.
    for (const auto& component : parts)
        if (void* const found = as(*component, type))
            visit(found);
    for (const auto& child : below)
        child->visitBelow(type, onlyActive, visit);
}

} // namespace engine
