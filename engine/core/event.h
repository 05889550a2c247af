#pragma once

#include "engine/core/owner.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

namespace detail {

/// The callbacks of one event, in the order they came. They may come and go while it is raised, and the event itself
/// may end: those that come are called from the next time on, those whose owner ends are not called any more.
class Callbacks
{
public:
    struct Entry
    {
        explicit Entry(const Owner& owner) : owner(owner.life()) {}
        virtual ~Entry() = default;
        Life owner;
    };

    Callbacks() = default;
    Callbacks(const Callbacks&) = delete;
    Callbacks& operator=(const Callbacks&) = delete;
    ~Callbacks() { clear(); }

    void add(std::unique_ptr<Entry> entry);
    bool isEmpty() const { return !list; }
    void clear();

    /// Walks over the callbacks and keeps them in place meanwhile.
    class Visit
    {
    public:
        explicit Visit(const Callbacks& callbacks);
        Visit(const Visit&) = delete;
        ~Visit();
        Entry* next(); // none at the end

    private:
        std::shared_ptr<struct CallbackList> list;
        std::size_t count, at = 0;
    };

private:
    std::shared_ptr<struct CallbackList> list;
};

} // namespace detail

/// Something that happens, and those who want to know: opened.connect(*this, [this] { ... }). A callback ends with its
/// owner. Raising it calls them all before it returns; an exception out of one reaches whoever raised it.
template <class... Args>
class Event : detail::Callbacks
{
public:
    using Callback = std::function<void(Args...)>;

    void connect(const Owner& owner, Callback callback) { add(std::make_unique<Call>(owner, std::move(callback))); }

    void raise(Args... args) const
    {
        if (isEmpty())
            return;
        Visit visit(*this);
        while (Entry* entry = visit.next())
            static_cast<Call*>(entry)->callback(args...);
    }

    using Callbacks::clear;
    using Callbacks::isEmpty;

private:
    struct Call : Entry
    {
        Call(const Owner& owner, Callback callback) : Entry(owner), callback(std::move(callback)) {}
        Callback callback;
    };
};

} // namespace engine
