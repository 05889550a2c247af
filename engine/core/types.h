#pragma once

#include "engine/core/describe.h"

#include <map>
#include <memory>

/// The table of types, for whoever looks things up in it.
namespace engine {

/// What subsystems attached to a class or a field: after d.mark(Price{5}), mark<Price>() gives it back.
class Marks
{
public:
    /// The last one, which is the class's own where its bases have some too; none when there is none.
    template <class M>
    const M* mark() const
    {
        for (std::size_t i = marks.size(); i-- > 0;)
            if (marks[i].first == idOf<M>())
                return static_cast<const M*>(marks[i].second);
        return nullptr;
    }

    template <class M>
    std::vector<const M*> allMarks() const
    {
        std::vector<const M*> found;
        for (const auto& [type, mark] : marks)
            if (type == idOf<M>())
                found.push_back(static_cast<const M*>(mark));
        return found;
    }

    int order() const { return mark<Order>() ? mark<Order>()->value : 0; }

private:
    friend Description;
    std::vector<std::pair<TypeId, const void*>> marks;
};

struct Field : Marks
{
    std::string_view name;
    const Type* type;
    FieldKind kind;
    std::size_t offset;
    void (*compute)(const void* object, Callback<const void*> look) = nullptr;

    /// Shows the value. A computed one lives as long as the call.
    void look(const void* object, Callback<const void*> look) const;
};

struct Operation
{
    std::string_view name;
    std::vector<const Type*> arguments;
    const Type* result; // none if it gives none
    std::size_t offset; // of the base class that has the method
    void (*call)(void* object, Callback<std::size_t /*index*/, void*> fillArgument, Callback<const void*> lookAtResult);
};

struct Handler
{
    TypeId signal;
    int order;
    std::size_t offset;
    void (*receive)(void* object, const void* signal);
};

/// An injected member.
struct Need
{
    enum Count : std::uint8_t { One, OneOrNone, All };
    TypeId type;
    Count count;
    std::size_t offset;
};

/// A class, a base or an interface that an object can be seen as.
struct SeenAs
{
    TypeId type;
    std::size_t offset;
};

/// All there is to know about a class whose objects can be made. It never changes.
class Class : public Marks
{
public:
    TypeId id = nullptr;
    std::string name; // in content: without its namespace, unless it says otherwise
    std::size_t size = 0;
    void* (*make)() = nullptr;
    void (*destroy)(void* object) = nullptr;
    std::shared_ptr<void> (*copy)(const void* object) = nullptr; // none for owners and what else has no copies

    std::vector<SeenAs> views; // the class itself first
    std::vector<Field> fields; // by order, then those of its bases first
    std::vector<Operation> operations;
    std::vector<Handler> handlers;
    std::vector<Need> needs;

    /// These give none when there is none.
    const Field* field(std::string_view name) const;
    const Operation* operation(std::string_view name) const;
    /// What gives this member a new value where more than the field changes: setHour or SetHour for "hour".
    const Operation* setter(std::string_view member) const;
    const SeenAs* view(TypeId type) const;
};

/// The class of an object that may be seen through one of its bases. Throws std::logic_error for one never described.
const Class& classOf(const std::type_info& type);
const Class& classOf(TypeId type);
/// None for one never described.
const Class* knownClass(TypeId type);

template <class T>
const Class& classOfObject(const T& object)
{
    if constexpr (RecordType<T> && std::is_default_constructible_v<T>)
        if (typeid(object) == typeid(T))
            return classOf<T>();
    return classOf(typeid(object));
}

/// Any described object, for functions that serve them all. Made from a pointer: copyFields(&draft, &player, ...).
struct ConstDescribed
{
    const void* start;
    const Class& type;

    ConstDescribed(const void* start, const Class& type) : start(start), type(type) {}

    template <class T>
    ConstDescribed(const T* object) : ConstDescribed(object, classOf<T>())
    {
    }

    template <class T>
    requires std::is_polymorphic_v<T> ConstDescribed(const T* object)
        : ConstDescribed(dynamic_cast<const void*>(object), classOfObject(*object))
    {
    }

    const void* at(std::size_t offset) const { return static_cast<const char*>(start) + offset; }
};

struct Described : ConstDescribed
{
    template <class T>
    requires(!std::is_const_v<T>) Described(T* object) : ConstDescribed(object) {}
    Described(void* start, const Class& type) : ConstDescribed(start, type) {}

    void* at(std::size_t offset) const { return const_cast<void*>(ConstDescribed::at(offset)); }
};

/// Copies one value of this type. Handles share theirs.
void copyValue(const Type& type, void* to, const void* from);

/// Copies the fields of these kinds that both have, by name and type. Handles then share their value: the copy of a
/// Property is the same property.
void copyFields(ConstDescribed from, Described to, FieldKind kinds);
/// The same, but nothing is shared: the copy of a Property is another one with an equal value.
void cloneFields(ConstDescribed from, Described to, FieldKind kinds);

/// Shows every reference, record, list, map and property in the fields of these kinds, also those inside others.
void visitValues(Described object, FieldKind kinds, Callback<const Type&, void*> visit);

/// The classes of a program, or of a test, each listed by its module: types.add<HouseManager, Door, Window>().
class Types
{
public:
    template <class... T>
    void add()
    {
        (add(classOf<T>()), ...);
    }
    void add(const Class& type);

    /// None when there is none.
    const Class* find(std::string_view name) const;

    /// Everything that is a T, by order, then by name.
    template <class T>
    std::vector<const Class*> allOf() const
    {
        return allOf(idOf<T>());
    }

    /// Makes an object by the name of its class. Throws std::invalid_argument unless that is a T.
    template <class T>
    std::unique_ptr<T> make(std::string_view name) const
    {
        static_assert(std::has_virtual_destructor_v<T>);
        return std::unique_ptr<T>(static_cast<T*>(make(name, idOf<T>())));
    }

private:
    std::vector<const Class*> allOf(TypeId type) const;
    void* make(std::string_view name, TypeId as) const;

    std::map<std::string_view, const Class*> classes;
};

} // namespace engine
