#pragma once

#include "engine/core/enums.h"
#include "engine/core/owner.h"

#include <cstddef>
#include <memory>
#include <type_traits>
#include <typeinfo>

/// What kinds of value a field may hold, and how to handle them without knowing their C++ types.
namespace engine {

class Class;
class Description;
class Observable;
class Value;

/// A callable lent for the length of one call.
template <class... Args>
class Callback
{
public:
    template <class F>
    Callback(const F& f) : function(&f), run([](const void* f, Args... args) { (*static_cast<const F*>(f))(args...); })
    {
    }
    void operator()(Args... args) const { run(function, args...); }

private:
    const void* function;
    void (*run)(const void*, Args...);
};

/// Identity of a class, which may be only declared. Equal pointers mean equal classes.
using TypeId = const struct TypeName*;
struct TypeName
{
    std::string text;
};

TypeId idOf(const std::type_info& pointerToClass);
TypeId idOfClass(const std::type_info& type); // of an object's own class: idOfClass(typeid(object))

template <class T>
TypeId idOf()
{
    static const TypeId id = idOf(typeid(T*));
    return id;
}

template <class T>
const Class& classOf();

enum class Kind : std::uint8_t { Boolean, Integer, Real, Text, Enumeration, Record, Reference, List, Map, Observable };

/// Whoever reads or writes fields walks over these few kinds in plain code; a new format or tool costs no template.
struct Type
{
    using Look = Callback<const void* /*key*/, const void* /*element*/>;
    using Fill = Callback<std::size_t /*index*/, void* /*key*/, void* /*element*/>;

    Kind kind;
    bool isSigned;
    std::uint32_t size;
    const Enumeration& (*enumeration)();
    const Class& (*record)();

    // Some records have a short form, such as "#ffcc88" for a colour: see ShortForm.
    void (*fromText)(void* to, std::string_view text);
    std::string (*toText)(const void* from);
    void (*assign)(void* to, const void* from);

    // Lists, maps and observables hold values of another type; only maps have keys. `each` shows nothing for a handle
    // that is none, and `replace` gives it a value of its own.
    const Type* key;
    const Type* element;
    void (*each)(const void* whole, Look look);
    void (*replace)(void* whole, std::size_t count, Fill fill);
    Observable& (*observable)(void* value);

    // References point to an object of the target class. A Ref can be pointed to another without knowing its type.
    TypeId (*target)();
    AnyRef& (*ref)(void* value);

    // Other references that know their object: show it as a value; take it from one, and answer whether it fits.
    void (*lookAt)(const void* reference, Value& object);
    bool (*pointAt)(void* reference, const Value& object);

    // For references and for handles on shared values (Property, PropertyList): makes `to` refer to the same as `from`.
    void (*share)(void* to, const void* from);

    // For handles: gives one a copy of the value for itself; tells what its copies share, none if it is none; and makes
    // it one of those copies.
    void (*separate)(void* handle);
    std::shared_ptr<void> (*shared)(const void* handle);
    void (*join)(void* handle, std::shared_ptr<void> shared);

    // A record without fields that takes any value as it is.
    bool isValue;
};

template <class T>
constexpr Type makeType();

template <class T>
inline constexpr Type typeOf = makeType<T>();

// ----------------------------------------------------------------------------------------- from C++ type to Type

template <class T>
concept ReferenceType = requires
{
    typename T::Target;
};
template <class T>
concept MapType = requires
{
    typename T::mapped_type;
};
template <class T>
concept ListType = std::is_same_v<decltype(std::declval<T&>()[0]), typename T::value_type&>; // no vector<bool>
template <class T>
concept HandleType = requires(T& value)
{
    T::none();
    value.clone();
    value.join(value.shared());
};
/// A class describes itself; for one that can't, such as a vector, a function beside it does.
template <class T>
concept RecordType = requires(T& value, Description& d)
{
    value.describe(d);
}
|| requires(T& value, Description& d)
{
    describe(value, d);
};
/// Functions beside a kind of reference that is no Ref, so that graphs see its object: showTarget(reference, value),
/// and setTarget(reference, value) if it can be pointed at another.
template <class T>
concept ShowsTarget = requires(const T& reference, Value& value)
{
    showTarget(reference, value);
};
template <class T>
concept TakesTarget = requires(T& reference, const Value& value)
{
    setTarget(reference, value);
};
/// Two functions beside a class that a text can stand for: readShort(value, text), which throws std::invalid_argument
/// for a wrong one, and shortOf(value).
template <class T>
concept ShortForm = requires(T& value, std::string_view text)
{
    readShort(value, text);
    std::string(shortOf(value));
};

template <class T>
constexpr void makeObservable(Type& type)
{
    type.kind = Kind::Observable;
    type.element = &typeOf<typename T::Value>;
    type.each = [](const void* value, Type::Look look) {
        if (const T& property = *static_cast<const T*>(value))
            look(nullptr, &property.get());
    };
    if constexpr (HandleType<T>) // else it can only be read
        type.replace = [](void* value, std::size_t, Type::Fill fill) {
            T& property = *static_cast<T*>(value);
            auto element = property ? property.get() : typename T::Value();
            fill(0, nullptr, &element);
            if (property)
                property.set(std::move(element));
            else
                property = T(std::move(element));
        };
    type.observable = [](void* value) -> Observable& { return *static_cast<T*>(value); };
}

template <class T>
constexpr void makeMap(Type& type)
{
    type.kind = Kind::Map;
    type.key = &typeOf<typename T::key_type>;
    type.element = &typeOf<typename T::mapped_type>;
    type.each = [](const void* map, Type::Look look) {
        for (const auto& [key, element] : *static_cast<const T*>(map))
            look(&key, &element);
    };
    type.replace = [](void* map, std::size_t count, Type::Fill fill) {
        T result;
        for (std::size_t i = 0; i < count; ++i) {
            typename T::key_type key{};
            typename T::mapped_type element{};
            fill(i, &key, &element);
            result.insert({std::move(key), std::move(element)});
        }
        static_cast<T*>(map)->swap(result);
    };
}

template <class T>
constexpr void makeList(Type& type)
{
    type.kind = Kind::List;
    type.element = &typeOf<typename T::value_type>;
    type.each = [](const void* list, Type::Look look) {
        for (const auto& element : *static_cast<const T*>(list))
            look(nullptr, &element);
    };
    type.replace = [](void* list, std::size_t count, Type::Fill fill) {
        T result(count);
        for (std::size_t i = 0; i < count; ++i)
            fill(i, nullptr, &result[i]);
        static_cast<T*>(list)->swap(result);
    };
}

template <class T>
constexpr void makeObservableList(Type& type)
{
    type.kind = Kind::List;
    type.element = &typeOf<typename T::value_type>;
    type.each = [](const void* value, Type::Look look) {
        if (const T& list = *static_cast<const T*>(value))
            for (const auto& element : list)
                look(nullptr, &element);
    };
    type.replace = [](void* value, std::size_t count, Type::Fill fill) {
        std::vector<typename T::value_type> result(count);
        for (std::size_t i = 0; i < count; ++i)
            fill(i, nullptr, &result[i]);
        T& list = *static_cast<T*>(value);
        if (list)
            list.assign(std::move(result));
        else
            list = T(std::move(result));
    };
}

template <class T>
constexpr Type makeType()
{
    Type type{};
    type.size = sizeof(T);
    type.isSigned = std::is_signed_v<T>;
    if constexpr (std::is_same_v<T, bool>)
        type.kind = Kind::Boolean;
    else if constexpr (std::is_integral_v<T>)
        type.kind = Kind::Integer;
    else if constexpr (std::is_floating_point_v<T>)
        type.kind = Kind::Real;
    else if constexpr (std::is_same_v<T, std::string>)
        type.kind = Kind::Text;
    else if constexpr (std::is_enum_v<T>) {
        type.kind = Kind::Enumeration;
        type.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
        type.enumeration = &enumerationOf<T>;
    } else if constexpr (ReferenceType<T>) {
        type.kind = Kind::Reference;
        type.target = &idOf<typename T::Target>;
        if constexpr (std::is_base_of_v<AnyRef, T>)
            type.ref = [](void* value) -> AnyRef& { return *static_cast<T*>(value); };
    } else if constexpr (std::is_base_of_v<Observable, T>)
        makeObservable<T>(type);
    else if constexpr (HandleType<T>)
        makeObservableList<T>(type);
    else if constexpr (MapType<T>)
        makeMap<T>(type);
    else if constexpr (ListType<T>)
        makeList<T>(type);
    else {
        static_assert(RecordType<T>, "a field is a number, text, enum class, list, map, Property, Ref "
                                     "or a class with describe()");
        type.kind = Kind::Record;
        type.record = &classOf<T>;
    }
    type.isValue = std::is_same_v<T, Value>;
    if constexpr (ReferenceType<T> || HandleType<T> || std::is_same_v<T, Value>)
        type.share = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (HandleType<T>) {
        type.separate = [](void* handle) { *static_cast<T*>(handle) = static_cast<T*>(handle)->clone(); };
        type.shared = [](const void* handle) { return static_cast<const T*>(handle)->shared(); };
        type.join = [](void* handle, std::shared_ptr<void> shared) {
            static_cast<T*>(handle)->join(std::move(shared));
        };
    }
    if constexpr (ShowsTarget<T>)
        type.lookAt = [](const void* reference, Value& object) {
            showTarget(*static_cast<const T*>(reference), object);
        };
    if constexpr (TakesTarget<T>)
        type.pointAt = [](void* reference, const Value& object) {
            return setTarget(*static_cast<T*>(reference), object);
        };
    if constexpr (ShortForm<T>) {
        type.fromText = [](void* to, std::string_view text) { readShort(*static_cast<T*>(to), text); };
        type.toText = [](const void* from) { return std::string(shortOf(*static_cast<const T*>(from))); };
    }
    if constexpr (std::is_copy_assignable_v<T> && !std::is_base_of_v<Owner, T>)
        type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return type;
}

} // namespace engine
