/*
 * Keeps a vector in a state shared by all copies of the handle and raises an event for each kind
 * of change. A changing method checks its indices, alters the vector and only then raises events,
 * so listeners find the list already changed. The specific event comes first, then countChanged
 * where items were added, removed or assigned. Observers belong to the shared state, not to the
 * handle they connected through.
 */
#pragma once

#include "engine/core/event.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace engine {

/// A list that tells each kind of change. A handle like Property: copies share the list, clone() makes an independent
/// one, and it can be none.
template <class T>
class PropertyList
{
public:
    using value_type = T;

    // Even an empty list gets a state, which sets it apart from none().
    PropertyList(std::vector<T> items = {}) : state(std::make_shared<State>()) { state->items = std::move(items); }
    // Only the bool test, shared(), join(), clone() and copying suit such a list; the rest
    // dereferences the state.
    static PropertyList none()
    {
        PropertyList list;
        list.state.reset();
        return list;
    }
    PropertyList clone() const { return *this ? PropertyList(items()) : none(); }
    explicit operator bool() const { return state != nullptr; }
    /// What its copies have in common, and how another list becomes one of them: for stored forms.
    std::shared_ptr<void> shared() const { return state; }
    // The cast is unchecked: `shared` must come from a list of the same T. Observers of the former
    // state stay with that one.
    void join(std::shared_ptr<void> shared) { state = std::static_pointer_cast<State>(std::move(shared)); }

    // Reading. Whoever calls out to others while walking takes a copy of items() first.
    const std::vector<T>& items() const { return state->items; }
    std::size_t size() const { return items().size(); }
    bool isEmpty() const { return items().empty(); }
    const T& operator[](std::size_t index) const { return items()[index]; }
    auto begin() const { return items().begin(); }
    auto end() const { return items().end(); }
    /// size() when it is not there.
    std::size_t indexOf(const T& item) const { return std::size_t(std::find(begin(), end(), item) - begin()); }
    bool contains(const T& item) const { return indexOf(item) < size(); }

    // Changing. An index out of range throws std::out_of_range.
    void add(T item) const { insert(size(), std::move(item)); }
    // `item` is taken by value, so it may come from this very list, and listeners get a reference
    // that a further change can't move.
    void insert(std::size_t index, T item) const
    {
        // One more than the size, because inserting at the end is allowed.
        check(index, size() + 1);
        // A callback may drop or join this handle; the state has to last until both events are
        // raised.
        const auto keep = state;
        state->items.insert(state->items.begin() + std::ptrdiff_t(index), item);
        keep->added.raise(index, item);
        keep->countChanged.raise(keep->items.size());
    }
    bool remove(const T& item) const
    {
        const std::size_t index = indexOf(item);
        if (index == size())
            return false;
        removeAt(index);
        return true;
    }
    void removeAt(std::size_t index) const
    {
        check(index, size());
        const auto keep = state;
        // Taken out before erasing, so that listeners can still see what was removed.
        const T item = std::move(state->items[index]);
        state->items.erase(state->items.begin() + std::ptrdiff_t(index));
        keep->removed.raise(index, item);
        keep->countChanged.raise(keep->items.size());
    }
    // Raises the event even when the new item equals the old; the count stays the same, so
    // countChanged is silent.
    void replace(std::size_t index, T item) const
    {
        check(index, size());
        const auto keep = state;
        const T old = std::exchange(state->items[index], item);
        keep->replaced.raise(index, old, item);
    }
    // `to` is the place the item has afterwards: in a, b, c, d, move(0, 2) erases a, inserts it at
    // 2 of b, c, d and gives b, c, a, d.
    void move(std::size_t from, std::size_t to) const
    {
        check(from, size());
        check(to, size());
        const auto keep = state;
        const T item = std::move(state->items[from]);
        state->items.erase(state->items.begin() + std::ptrdiff_t(from));
        state->items.insert(state->items.begin() + std::ptrdiff_t(to), item);
        keep->moved.raise(from, to, item);
    }
    /// Tells a reset and the new count, but no single changes.
    void assign(std::vector<T> items) const
    {
        const auto keep = state;
        state->items = std::move(items);
        keep->reset.raise();
        keep->countChanged.raise(keep->items.size());
    }
    // A list that is already empty raises nothing, whereas assign({}) would.
    void clear() const
    {
        if (!isEmpty())
            assign({});
    }

    // Observing. Only the first calls back at once.
    /// The items now, and after any change.
    void observe(const Owner& owner, std::function<void(const std::vector<T>&)> callback) const
    {
        const auto keep = state;
        // Holds a plain pointer, since a shared one stored in the state's own events would keep
        // the state alive for ever.
        const auto tell = [callback = std::move(callback), list = keep.get()](const auto&...) {
            callback(list->items);
        };
        // This covers adding, removing and assigning; connecting to those events too would call
        // back twice for one change.
        keep->countChanged.connect(owner, tell);
        keep->replaced.connect(owner, tell);
        keep->moved.connect(owner, tell);
        tell();
    }
    void onAdd(const Owner& owner, std::function<void(std::size_t index, const T&)> callback) const
    {
        state->added.connect(owner, std::move(callback));
    }
    void onRemove(const Owner& owner, std::function<void(std::size_t index, const T&)> callback) const
    {
        state->removed.connect(owner, std::move(callback));
    }
    void onReplace(const Owner& owner,
                   std::function<void(std::size_t index, const T& old, const T& now)> callback) const
    {
        state->replaced.connect(owner, std::move(callback));
    }
    void onMove(const Owner& owner, std::function<void(std::size_t from, std::size_t to, const T&)> callback) const
    {
        state->moved.connect(owner, std::move(callback));
    }
    void onReset(const Owner& owner, std::function<void()> callback) const
    {
        state->reset.connect(owner, std::move(callback));
    }
    void onCountChange(const Owner& owner, std::function<void(std::size_t count)> callback) const
    {
        state->countChanged.connect(owner, std::move(callback));
    }

private:
    struct State
    {
        std::vector<T> items;
        Event<std::size_t, const T&> added, removed;
        Event<std::size_t, const T&, const T&> replaced;
        Event<std::size_t, std::size_t, const T&> moved;
        Event<> reset;
        Event<std::size_t> countChanged;
    };
    static void check(std::size_t index, std::size_t end)
    {
        if (index >= end)
            throw std::out_of_range("no place " + std::to_string(index) + " in a list of " + std::to_string(end));
    }
    std::shared_ptr<State> state;
};

} // namespace engine
