#pragma once

#include "engine/core/content.h"
#include "engine/scene/object.h"

namespace engine {

/// What content and scripts call things in scenes: "Room/Door" is an object, "Room/Door.Openable" a component of it,
/// and "Room/Door.Openable 2" its second one of that class.
struct Named
{
    Object* object = nullptr; // none when there is no such thing
    Component* component = nullptr;
    explicit operator bool() const { return object != nullptr; }
};

/// The path starts at `from` or below it (then "." is `from` itself), else at any object above, else at the top of the
/// scenes.
Named findNamed(std::string_view path, const Object* from = nullptr);

/// Who has this member or operation: the component, or of an object itself and its components the first that has it.
/// Throws std::invalid_argument if nobody does.
Described whoHas(const Named& named, std::string_view memberOrOperation);

/// The component of this name, such as "Openable 2"; none when there is none.
Component* componentNamed(const Object& object, std::string_view name);
/// "Openable" of both "Openable" and "Openable 2".
std::string_view classNameIn(std::string_view componentName);

} // namespace engine
