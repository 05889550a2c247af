#pragma once

#include "engine/core/type.h"

#include <atomic>
#include <initializer_list>
#include <stdexcept>
#include <tuple>
#include <vector>

/// A class tells once what others may find in it, by name or by mark:
///
///     void Door::describe(Description& d)
///     {
///         Openable::describe(d);
///         d.authored(NAMED(locks, hinges));
///         d.saved(NAMED(isOpen));
///         d.computed<&Door::isLocked>();
///         d.operation<&Door::open>();
///         d.on<&Door::onAlarm>();
///     }
///
/// This runs on a sample object, whose constructor may only set defaults. Bases, interfaces and injected members are
/// found without a line here.
namespace engine {

enum class FieldKind : std::uint8_t {
    Authored = 1, // written by a designer
    Saved = 2,    // belongs to the single object and lasts with the player's progress
    Runtime = 4,  // made anew after each load
    Computed = 8, // the answer of a method
};
constexpr FieldKind operator|(FieldKind a, FieldKind b)
{
    return FieldKind(int(a) | int(b));
}
constexpr bool operator&(FieldKind a, FieldKind b)
{
    return int(a) & int(b);
}

/// A mark that sorts classes and fields: lower comes first, and 0 is the place of those without it.
struct Order
{
    int value = 0;
};

/// Members together with their names: d.saved(NAMED(isOpen, health)).
// clang-format off
#define NAMED(...) #__VA_ARGS__, { __VA_ARGS__ }
// clang-format on

struct Member
{
    template <class T>
    Member(T& member) : at(&member), type(&typeOf<T>)
    {
    }
    const void* at;
    const Type* type;
};

/// A class of objects that others own, or their interface.
// clang-format off
template <class T>
concept OwnedClass = std::is_base_of_v<Owner, T> || (std::is_polymorphic_v<T> && !RecordType<T>);
// clang-format on

/// What stands for an argument until its method is called: a copy, or a reference to an object.
template <class A, class T = std::remove_cvref_t<A>>
struct Argument
{
    T value{};
    A pass() { return static_cast<A>(value); }
};
template <class A, OwnedClass T>
struct Argument<A, T>
{
    Ref<T> value;
    A pass() { return value ? *value : throw std::invalid_argument(idOf<T>()->text + " is missing"); }
};
template <class A, class T>
struct Argument<A, T*>
{
    Ref<std::remove_const_t<T>> value;
    A pass() { return value.get(); }
};

/// What others get for the answer of a method: a reference where that is an object.
template <class R>
struct Answer
{
    using Type = R;
    static const R& of(const R& answer) { return answer; }
};
template <OwnedClass R>
struct Answer<R>
{
    using Type = Ref<R>;
    static Type of(const R& answer) { return const_cast<R*>(&answer); }
};
template <class R>
struct Answer<R*>
{
    using Type = Ref<std::remove_const_t<R>>;
    static Type of(R* answer) { return const_cast<std::remove_const_t<R>*>(answer); }
};
template <class R>
struct Answer<std::vector<R*>>
{
    using Type = std::vector<Ref<R>>;
    static Type of(const std::vector<R*>& answer) { return {answer.begin(), answer.end()}; }
};
template <>
struct Answer<void>
{
    using Type = void;
};

/// Calls a method without knowing its class: as an operation, to compute a field, or to receive a signal.
template <class C, class R, class... A>
struct MethodOf
{
    using Owner = std::remove_const_t<C>;
    using Given = Answer<std::remove_cvref_t<R>>;
    using Result = typename Given::Type;
    using First = std::tuple_element_t<0, std::tuple<std::remove_cvref_t<A>..., void>>;

    static std::vector<const Type*> arguments() { return {&typeOf<decltype(Argument<A>::value)>...}; }
    static const Type* result()
    {
        if constexpr (std::is_void_v<R>)
            return nullptr;
        else
            return &typeOf<Result>;
    }

    template <auto M>
    static void call(void* object, Callback<std::size_t, void*> fill, Callback<const void*> look)
    {
        std::tuple<Argument<A>...> arguments;
        const auto callWith = [&](auto&... each) -> decltype(auto) {
            [[maybe_unused]] std::size_t i = 0;
            (fill(i++, &each.value), ...);
            return (static_cast<C*>(object)->*M)(each.pass()...);
        };
        if constexpr (std::is_void_v<R>)
            std::apply(callWith, arguments);
        else {
            const auto& answer = std::apply(callWith, arguments);
            const auto& result = Given::of(answer);
            look(&result);
        }
    }

    template <auto M>
    static void compute(const void* object, Callback<const void*> look)
    {
        const auto& answer = (static_cast<const C*>(object)->*M)();
        const auto& result = Given::of(answer);
        look(&result);
    }

    template <auto M>
    static void receive(void* object, const void* signal)
    {
        if constexpr (sizeof...(A) == 0)
            (static_cast<C*>(object)->*M)();
        else
            (static_cast<C*>(object)->*M)(*static_cast<const First*>(signal));
    }
};

template <class Pointer>
struct MethodType;
template <class C, class R, class... A>
struct MethodType<R (C::*)(A...)> : MethodOf<C, R, A...>
{
};
template <class C, class R, class... A>
struct MethodType<R (C::*)(A...) const> : MethodOf<const C, R, A...>
{
};
template <auto M>
using Method = MethodType<decltype(M)>;

/// One of several methods with one name: method<bool(const Skill&) const>(&Player::HasSkill).
template <class Signature, class C>
constexpr auto method(Signature C::*method)
{
    return method;
}

class Description
{
public:
    using Members = std::initializer_list<Member>;

    /// Attaches a value to the class, for the subsystem that defines M. Classes derived from it have it too.
    template <class M>
    void mark(M mark)
    {
        addMark(typeid(M*), new M(std::move(mark)));
    }

    /// What content calls the class, if not by its own name without namespace. Two classes of one name live in nested
    /// namespaces and say so: d.called<Rewards::DayCard>("Rewards::DayCard"). What derives from them has its own name.
    template <class T>
    void called(const char* name)
    {
        setName(idOf<T>(), name);
    }

    /// The fields just described; few need more than that.
    struct Fields
    {
        template <class M>
        Fields& mark(M mark)
        {
            description.addMark(first, typeid(M*), new M(std::move(mark)));
            return *this;
        }
        Description& description;
        std::size_t first;
    };

    Fields authored(const char* names, Members members) { return addFields(FieldKind::Authored, names, members); }
    Fields saved(const char* names, Members members) { return addFields(FieldKind::Saved, names, members); }
    Fields runtime(const char* names, Members members) { return addFields(FieldKind::Runtime, names, members); }

    /// Methods whose answers are read like fields.
    template <auto... M>
    void computed()
    {
        (addComputed<M>(), ...);
    }

    /// Methods that content may call by name. Objects that they take or give are passed by reference. Of several with
    /// one name, the first one that takes what it is given is called.
    template <auto... M>
    void operation()
    {
        (addOperation<M>(), ...);
    }

    /// A method that receives the signals of its argument's class, the lowest order first.
    template <auto M>
    void on(int order = 0)
    {
        on<typename Method<M>::First, M>(order);
    }

    /// The same for a method that does not look at the signal.
    template <class Signal, auto M>
    void on(int order = 0)
    {
        using Wanted = typename Method<M>::First;
        static_assert(std::is_void_v<Wanted> || std::is_same_v<Wanted, Signal>, "the method takes another signal");
        addHandler(typeid(Signal*), typeid(typename Method<M>::Owner), order, Method<M>::template receive<M>);
    }

private:
    friend struct ClassSource;
    Description(Class& result, const void* sample) : result(result), sample(sample) {}

    void setName(TypeId of, const char* name);
    Fields addFields(FieldKind kind, const char* names, Members members);
    template <auto M>
    void addComputed()
    {
        addComputed(__PRETTY_FUNCTION__, typeid(typename Method<M>::Owner), typeOf<typename Method<M>::Result>,
                    Method<M>::template compute<M>);
    }
    template <auto M>
    void addOperation()
    {
        using Called = Method<M>;
        addOperation(__PRETTY_FUNCTION__, typeid(typename Called::Owner), Called::arguments(), Called::result(),
                     Called::template call<M>);
    }
    void addComputed(const char* spelled, const std::type_info& owner, const Type& type,
                     void (*compute)(const void* object, Callback<const void*> look));
    void addOperation(const char* spelled, const std::type_info& owner, std::vector<const Type*> arguments,
                      const Type* result, void (*call)(void*, Callback<std::size_t, void*>, Callback<const void*>));
    void addHandler(const std::type_info& signal, const std::type_info& owner, int order,
                    void (*receive)(void* object, const void* signal));
    void addMark(const std::type_info& type, const void* mark);
    void addMark(std::size_t firstField, const std::type_info& type, const void* mark);

    std::size_t offsetOf(const void* member) const;
    std::size_t offsetOf(const std::type_info& base) const;

    Class& result;
    const void* sample;
};

/// What the description of a class starts from.
struct ClassSource
{
    const std::type_info& type;
    std::size_t size;
    void* (*make)();
    void (*destroy)(void* object);
    std::shared_ptr<void> (*copy)(const void* object);
    void (*describe)(void* sample, Description& d);

    const Class& describeClass() const;
};

template <class T>
struct ClassSourceOf
{
    static_assert(std::is_default_constructible_v<T>, "a described class can be made, and without arguments");
    static_assert(RecordType<T>, "a described class has a public describe()");

    static void* make() { return new T(); }
    static void destroy(void* object) { delete static_cast<T*>(object); }
    static void describeSample(void* sample, Description& d)
    {
        T& value = *static_cast<T*>(sample);
        if constexpr (requires { value.describe(d); })
            value.describe(d);
        else
            describe(value, d);
    }
    static constexpr auto copier() -> std::shared_ptr<void> (*)(const void*)
    {
        if constexpr (std::is_copy_constructible_v<T> && !std::is_base_of_v<Owner, T>)
            return [](const void* object) -> std::shared_ptr<void> {
                return std::make_shared<T>(*static_cast<const T*>(object));
            };
        else
            return nullptr;
    }
    static constexpr ClassSource source{typeid(T), sizeof(T), make, destroy, copier(), describeSample};
    static inline std::atomic<const Class*> described = nullptr;
};

/// The description of T, made at the first call.
template <class T>
const Class& classOf()
{
    const Class* described = ClassSourceOf<T>::described;
    if (!described)
        ClassSourceOf<T>::described = described = &ClassSourceOf<T>::source.describeClass();
    return *described;
}

} // namespace engine
