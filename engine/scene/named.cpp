/*
 * Finds objects and components by the paths that content and scripts use, and tells which of them
 * has a member. findNamed tries the whole path as an object and then splits off a component name;
 * findObject searches outwards from a starting object, and findPath searches downwards through
 * children.
 */
#include "engine/scene/named.h"

#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"

#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

using Objects = std::vector<std::unique_ptr<Object>>;

// "Door/Lid" among the objects; names may themselves have a slash.
Object* findPath(std::string_view path, const Objects& objects)
{
    // A match on the first part is not final: for "Door/Lid", a "Door" without a "Lid" is passed
    // over, and a later object that is itself named "Door/Lid" can still be found.
    for (const auto& object : objects) {
        if (!path.starts_with(object->name))
            continue;
        if (path.size() == object->name.size())
            return object.get();
        // The path is longer than the name here, so the index is in range. "Door" does not match
        // "Doorway", and an unnamed object does not swallow a leading slash.
        if (path[object->name.size()] == '/' && !object->name.empty())
            if (Object* const found = findPath(path.substr(object->name.size() + 1), object->children()))
                return found;
    }
    return nullptr;
}

Object* findObject(std::string_view path, const Object* from)
{
    if (path == "." && from)
        return const_cast<Object*>(from);
    const Scene* home = nullptr;
    // The nearest match wins, and at each level the children come before the object itself. After
    // the loop, home is the scene of the topmost object.
    for (const Object* object = from; object; object = object->parent()) {
        home = object->scene();
        if (Object* const found = findPath(path, object->children()))
            return found;
        if (object->name == path)
            return const_cast<Object*>(object);
    }
    if (!from)
        return the<Scenes>().findPath(path);
    if (!home)
        return nullptr;                                    // a template knows only itself
    Object* const found = findPath(path, home->objects()); // it may be a scene that is just being made
    return found ? found : findPath(path, the<Scenes>().surviving().objects());
}

} // namespace

Object* Scenes::findPath(std::string_view path) const
{
    Object* const found = engine::findPath(path, present->top);
    return found ? found : engine::findPath(path, lasting->top);
}

std::string_view classNameIn(std::string_view name)
{
    return name.substr(0, name.find(' '));
}

Component* componentNamed(const Object& object, std::string_view name)
{
    int place = 1;
    const std::string_view type = classNameIn(name);
    // Without a readable number, place stays 1 and the first of the class is meant.
    if (type != name)
        std::from_chars(name.data() + type.size() + 1, name.data() + name.size(), place);
    for (const auto& component : object.components())
        if (component->type().name == type && --place == 0)
            return component.get();
    return nullptr;
}

Named findNamed(std::string_view path, const Object* from)
{
    if (Object* const object = findObject(path, from))
        return {object, nullptr};
    // Object names may have dots too, so the last one separates the component. A path such as
    // ".Openable" means a component of the starting object.
    const auto dot = path.rfind('.');
    if (dot == path.npos)
        return {};
    Object* const object = findObject(dot == 0 ? "." : path.substr(0, dot), from);
    Component* const component = object ? componentNamed(*object, path.substr(dot + 1)) : nullptr;
    return component ? Named{object, component} : Named{};
}

// Needs a named object, because without a component it is dereferenced.
Described whoHas(const Named& named, std::string_view name)
{
    const auto has = [&](const Class& type) { return type.field(name) || type.operation(name); };
    const auto whole = [](Component& component) {
        return Described(dynamic_cast<void*>(&component), component.type());
    };
    if (named.component && has(named.component->type()))
        return whole(*named.component);
    // Members that all components share are described by the base class, so here the pointer is
    // passed as a Component and not as the complete object.
    if (named.component && has(classOf<Component>()))
        return {named.component, classOf<Component>()};
    if (!named.component && has(classOf<Object>()))
        return named.object;
    if (!named.component)
        for (const auto& component : named.object->components())
            if (has(component->type()))
                return whole(*component);
    throw std::invalid_argument((named.component ? named.component->type().name : named.object->name) + " has no " +
                                std::string(name));
}

} // namespace engine
