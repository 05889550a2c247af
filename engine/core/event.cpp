/*
 * Keeps an event's callbacks and passes over those whose owner has ended. Ending a life only
 * clears a shared mark; the entry stays until a sweep, which waits until no visit is under way,
 * because visits walk the list by index.
 */
#include "engine/core/event.h"

#include <algorithm>

namespace engine {

void Owner::endLife()
{
    if (own.mark)
        own.mark->lasts = false;
    own = {};
}

namespace detail {

struct CallbackList
{
    std::vector<std::unique_ptr<Callbacks::Entry>> entries;
    std::size_t sweepAt = 8;
    int visits = 0;

    void sweep()
    {
        std::erase_if(entries, [](const auto& entry) { return !entry->owner; });
        // With 20 survivors, add() sweeps again at 40 entries, so its sweeps grow rarer as the
        // list grows.
        sweepAt = std::max<std::size_t>(8, 2 * entries.size());
    }
};

void Callbacks::add(std::unique_ptr<Entry> entry)
{
    if (!list)
        list = std::make_shared<CallbackList>();
    if (list->visits == 0 && list->entries.size() >= list->sweepAt) // it may never be raised
        list->sweep();
    list->entries.push_back(std::move(entry));
}

void Callbacks::clear()
{
    if (!list)
        return;
    // A visit under way shares this list, so the entries are disowned to make next() skip them.
    for (const auto& entry : list->entries)
        entry->owner = {};
    list.reset();
}

Callbacks::Visit::Visit(const Callbacks& callbacks) : list(callbacks.list), count(list->entries.size())
{
    ++list->visits;
}

Callbacks::Visit::~Visit()
{
    if (--list->visits == 0)
        list->sweep();
}

Callbacks::Entry* Callbacks::Visit::next()
{
    while (at < count) {
        Entry& entry = *list->entries[at++];
        if (entry.owner)
            return &entry;
    }
    return nullptr;
}

} // namespace detail

} // namespace engine
