#pragma once

#include "engine/core/inject.h"
#include "engine/core/types.h"
#include "engine/core/value.h"

#include <unordered_map>

namespace engine {

/// The services at hand in one part of the game: what a scope lacks it takes from the one around it. It owns none of
/// them; but what it gave to others ends with it.
class Scope : public Owner
{
public:
    /// As what an object is offered.
    enum class As : std::uint8_t { Interfaces, InterfacesAndSelf, Self };

    /// If the scope around it ends first, only that one's objects are lacking.
    explicit Scope(std::string name, const Scope* outer = nullptr) : name(std::move(name)), outer(outer) {}
    Scope(const Scope&) = delete;

    /// Offers an object for as long as the scope lasts, or `owner` if that ends earlier.
    void add(Described object, As as, const Owner& owner);
    void add(Described object, As as = As::InterfacesAndSelf) { add(object, as, *this); }
    /// The same, where `self` is not the object's own class but one that it derives from.
    void add(Described object, As as, const Owner& owner, TypeId self);
    /// Offers it under one class or interface only.
    template <class T>
    void addAs(T& object)
    {
        offers[idOf<T>()].push_back({{&object, life()}});
    }

    /// The nearest T, of several in one scope the last added; none when there is none.
    template <class T>
    T* find() const
    {
        return static_cast<T*>(find(idOf<T>()).object);
    }
    /// The same, but throws std::runtime_error when there is none.
    template <class T>
    T& get() const
    {
        return *static_cast<T*>(get(idOf<T>()).object);
    }

    /// The nearest object of this class or one derived from it, whatever it is offered as; or none.
    Value find(const Class& type) const;

    /// Fills the injected members of the object, also for a second time. Throws std::runtime_error when it needs
    /// something that is not at hand: "Doorbell needs House, which City lacks".
    void inject(Described object) const;

    const std::string name;

private:
    using Injected = detail::Injected;
    struct Offer : Injected
    {
        void* whole = nullptr;
        const Class* type = nullptr; // none for one that is only known as what it is offered as
    };
    Injected find(TypeId type) const;
    Injected get(TypeId type) const;
    const Ref<const Scope> outer;
    std::unordered_map<TypeId, std::vector<Offer>> offers;
};

} // namespace engine
