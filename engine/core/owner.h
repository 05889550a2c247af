#pragma once

#include <cstdint>
#include <utility>

/// Who owns what: everything that others may refer to or run callbacks for is an Owner. References and callbacks hold
/// its Life, a small counted mark that says for ever whether the owner still exists.
///
/// All of it belongs to the main thread.
namespace engine {

class Owner;

class Life
{
public:
    Life() = default;
    Life(const Life& other);
    Life(Life&& other) noexcept : mark(std::exchange(other.mark, nullptr)) {}
    Life& operator=(Life other) noexcept { return std::swap(mark, other.mark), *this; }
    ~Life();

    /// True while the owner exists and has not ended its callbacks since this Life was taken.
    explicit operator bool() const;
    bool operator==(const Life&) const = default;
    /// Whose it is; none once that has ended.
    const Owner* owner() const;

private:
    friend class Owner;
    struct Mark;
    explicit Life(Mark* mark) : mark(mark) {}
    Mark* mark = nullptr;
};

struct Life::Mark
{
    std::uint32_t holders;
    bool lasts;
    const Owner* owner;
    Life whole; // of what the owner is a part, if any
};

inline Life::Life(const Life& other) : mark(other.mark)
{
    if (mark)
        ++mark->holders;
}
inline Life::~Life()
{
    if (mark && --mark->holders == 0)
        delete mark;
}
inline Life::operator bool() const
{
    return mark && mark->lasts && (!mark->whole.mark || mark->whole);
}
inline const Owner* Life::owner() const
{
    return *this ? mark->owner : nullptr;
}

/// Somebody on whose behalf callbacks run and to whom references point. Both end with it. Copies are owners of their
/// own.
class Owner
{
public:
    Owner() = default;
    Owner(const Owner&) noexcept {}
    Owner& operator=(const Owner&) noexcept { return *this; }
    virtual ~Owner() { endLife(); }

    const Life& life() const
    {
        if (!own)
            own = newLife();
        return own;
    }

protected:
    /// Drops every callback and reference taken until now; later ones count again.
    void endLife();

private:
    virtual Life newLife() const { return newLife({}); }
    Life newLife(Life whole) const { return Life(new Life::Mark{1, true, this, std::move(whole)}); }
    friend class Subscriptions;
    mutable Life own;
};

/// Callbacks that can end together earlier than the object that holds them, and never end later:
///
///     Subscriptions whileOpen{*this};
///
///     health.observe(whileOpen, [this](int value) { ... });
///     whileOpen.clear();
class Subscriptions : public Owner
{
public:
    explicit Subscriptions(const Owner& holder) : holder(holder) {}
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;

    void clear() { endLife(); }

private:
    Life newLife() const override { return Owner::newLife(holder.life()); }
    const Owner& holder;
};

inline const Life& lifeOf(const Owner& owner)
{
    return owner.life();
}

/// Of the object behind an interface; throws std::bad_cast when that is no Owner.
template <class Interface>
requires(!std::is_base_of_v<Owner, Interface>) const Life& lifeOf(const Interface& object)
{
    return dynamic_cast<const Owner&>(object).life();
}

template <class T>
class Ref;

/// Any Ref, for those who do not know the type of its target.
class AnyRef
{
public:
    /// Where the target is seen as what the reference wants; none once it is destroyed.
    void* get() const { return life ? target : nullptr; }
    void point(void* at, const Life& itsLife) { target = at, life = itsLife; }
    /// The object whose part or whole the target is.
    const Owner* owner() const { return target ? life.owner() : nullptr; }

private:
    template <class T>
    friend class Ref;
    AnyRef() = default;
    AnyRef(const void* target, Life life) : target(const_cast<void*>(target)), life(std::move(life)) {}
    void* target = nullptr;
    Life life;
};

/// A reference that does not own: it reads as none once its target is destroyed.
template <class T>
class Ref : public AnyRef
{
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    /// An interface does: the object behind it is the owner.
    Ref(T* target) : AnyRef(target, target ? lifeOf(*target) : Life()) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : AnyRef(static_cast<T*>(other.get()), other.life)
    {
    }

    T* get() const { return static_cast<T*>(AnyRef::get()); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }
};

} // namespace engine
