#pragma once

#include "engine/core/types.h"
#include "engine/core/value.h"

#include <span>

/// Described objects to and from values, whole or member by member. Whatever does not fit is a std::invalid_argument
/// that says where and what was expected.
namespace engine {

/// Points a reference at the thing of this name; false if there is none of the wanted class.
using Refer = std::function<bool(const Value& name, TypeId wanted, void* reference)>;

/// A second look at each value that was read: whatever std::invalid_argument it throws is told with the value's place.
using Check = std::function<void(const Type& type, const void* value)>;
/// Looks at what records, tuning values, scenes and templates hold, and once all fields are read at each component.
/// Only programs that check content set them: the game has no time to look for every file that is named.
struct ContentChecks
{
    Check value;
    std::function<void(const Owner& component)> component;
};

/// Fills the fields that the map has; the others keep their values. Errors read "house.json:12: Front
/// door.Door.locks[1]: expected ...", with `file` and `place` as given and the line that the wrong value came from.
///
/// A record is written as a map of its fields, as the list of their values in order, or in its short form if it has
/// one.
void readFields(Described object, const Value& fields, const std::string& file, const std::string& place,
                const Refer& refer = {}, const Check& check = {});
/// The same for a single value of any type.
void readValue(const Type& type, void* to, const Value& value, const std::string& file, const std::string& place,
               const Refer& refer = {});

Value writeFields(ConstDescribed object, FieldKind kinds);
Value writeValue(const Type& type, const void* from);
/// The same for those who go on working with it: objects and records stay what they are.
Value liveValue(const Type& type, const void* from);
/// What a value holds, for the functions below. Throws std::invalid_argument if it holds no object, or no longer.
Described objectIn(const Value& value);

/// An observable gives and takes its value.
Value getMember(ConstDescribed object, std::string_view name);
Value liveMember(ConstDescribed object, std::string_view name);
/// By its setter, if it has one.
void setMember(Described object, std::string_view name, const Value& value);

/// Of operations with the same name, the one that takes an argument if there is one to give. It is ignored if none
/// does.
void callOperation(Described object, std::string_view name, const Value& argument = {});
/// With as many arguments as it takes. Answers its result, or none.
Value callOperation(Described object, std::string_view name, std::span<const Value> arguments);

} // namespace engine
