#pragma once

#include "engine/core/owner.h"

#include <cstddef>
#include <typeinfo>
#include <vector>

/// Members that a scope fills before their object starts. They need no line in the class's description, and the type
/// they ask for may be a mere declaration:
///
///     class House;
///     class Doorbell { Inject<House> house; };
///
/// An object may outlive the scope that it was served from. What it got then has ended, and is never touched again.
namespace engine {

class Scope;

namespace detail {

struct Injected
{
    void* object = nullptr;
    Life life;
};

class InjectedOne
{
protected:
    InjectedOne(const std::type_info& pointerToWanted, bool required);
    void* present() const { return injected.life ? injected.object : nullptr; }
    void* required(const std::type_info& pointerToWanted) const
    {
        return injected.life ? injected.object : fail(pointerToWanted);
    }

private:
    friend Scope;
    [[noreturn]] void* fail(const std::type_info& pointerToWanted) const;
    Injected injected;
    const char* asker = nullptr; // the name of its class
};

class InjectedAll
{
protected:
    explicit InjectedAll(const std::type_info& pointerToWanted);
    std::vector<Injected> objects;
    friend Scope;
};

} // namespace detail

/// The nearest T. Without one, the object that asks cannot start. Using one that has ended throws std::logic_error:
/// "Doorbell uses House, which has ended".
template <class T>
class Inject : detail::InjectedOne
{
public:
    Inject() : InjectedOne(typeid(T*), true) {}
    T* get() const { return static_cast<T*>(required(typeid(T*))); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
};

/// The nearest T, or none where the running state has none, or no longer.
template <class T>
class InjectOptional : detail::InjectedOne
{
public:
    InjectOptional() : InjectedOne(typeid(T*), false) {}
    T* get() const { return static_cast<T*>(present()); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    explicit operator bool() const { return present() != nullptr; }
};

/// Every T of the scope and those around it, the nearest first: for (ParkingSpot* spot : spots) ...
template <class T>
class InjectAll : detail::InjectedAll
{
public:
    InjectAll() : InjectedAll(typeid(T*)) {}

    class Iterator
    {
    public:
        Iterator(const detail::Injected* at, const detail::Injected* end) : at(at), end(end) { skipEnded(); }
        T* operator*() const { return static_cast<T*>(at->object); }
        Iterator& operator++() { return ++at, skipEnded(), *this; }
        bool operator==(const Iterator&) const = default;

    private:
        void skipEnded()
        {
            while (at != end && !at->life)
                ++at;
        }
        const detail::Injected *at, *end;
    };
    Iterator begin() const { return {objects.data(), objects.data() + objects.size()}; }
    Iterator end() const { return {objects.data() + objects.size(), objects.data() + objects.size()}; }
    bool isEmpty() const { return begin() == end(); }
};

} // namespace engine
