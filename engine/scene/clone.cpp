/*
 * Copies an object with everything below it. The copy function builds the whole new tree first,
 * while Copies notes which memory each new object and component stands for. It then sorts those
 * notes and only after that fills the fields, so a reference from one original to another becomes
 * one between their copies, whichever was built first. The two clone methods hand the finished
 * tree to the running scenes through adopt.
 */
#include "engine/core/runtime.h"
#include "engine/scene/running.h"

#include <algorithm>

namespace engine {

namespace {

constexpr FieldKind clonedFields = FieldKind::Authored | FieldKind::Saved;

/// Knows what was copied from where, and so finds the copy for any pointer into an original.
class Copies
{
public:
    void add(const void* original, std::size_t size, void* copy, const Owner& owner)
    {
        list.push_back({static_cast<const char*>(original), static_cast<const char*>(original) + size,
                        static_cast<char*>(copy), &owner});
    }
    void sort()
    {
        std::sort(list.begin(), list.end(), [](const Copy& a, const Copy& b) { return a.begin < b.begin; });
    }
    // The ranges do not overlap, so once sorted, only the last one that begins at or before the
    // target can hold it. With originals at 100 to 150 and 200 to 260, a target of 210 leads 10
    // bytes into the second copy. A null reference, or one to something outside the copied tree,
    // is left alone.
    void lead(AnyRef& ref) const
    {
        const char* const target = static_cast<const char*>(ref.get());
        const auto next = std::upper_bound(list.begin(), list.end(), target,
                                           [](const char* at, const Copy& copy) { return at < copy.begin; });
        if (target && next != list.begin() && target < next[-1].end)
            ref.point(next[-1].copy + (target - next[-1].begin), next[-1].owner->life());
    }

private:
    struct Copy
    {
        const char *begin, *end;
        char* copy;
        const Owner* owner;
    };
    std::vector<Copy> list;
};

// Pairs the two trees by index, so components and children must stand in the same order in both.
void copyFieldsOf(const Object& from, Object& to, const Copies& copies)
{
    for (std::size_t i = 0; i < from.components().size(); ++i) {
        const Component& original = *from.components()[i];
        // The cast to void gives the start of the complete object, even where Component is not its
        // first base.
        const Described copy(dynamic_cast<void*>(to.components()[i].get()), original.type());
        cloneFields({dynamic_cast<const void*>(&original), original.type()}, copy, clonedFields);
        visitValues(copy, clonedFields, [&](const Type& type, void* value) {
            if (type.ref)
                copies.lead(type.ref(value));
        });
    }
    for (std::size_t i = 0; i < from.children().size(); ++i)
        copyFieldsOf(*from.children()[i], *to.children()[i], copies);
}

} // namespace

std::unique_ptr<Object> Scenes::Running::copy(const Object& original)
{
    Copies copies;
    const auto build = [&](const auto& build, const Object& from) -> std::unique_ptr<Object> {
        auto to = std::make_unique<Object>(from.name);
        to->tag = from.tag;
        to->layer = from.layer;
        to->active = from.active;
        to->local = from.local;
        copies.add(&from, sizeof(Object), to.get(), *to);
        for (const auto& component : from.parts) {
            Component& added = to->add(*component->ownType);
            added.enabled = component->enabled;
            copies.add(dynamic_cast<const void*>(component.get()), component->ownType->size,
                       dynamic_cast<void*>(&added), added);
        }
        for (const auto& child : from.below) {
            to->below.push_back(build(build, *child));
            to->below.back()->above = to.get();
        }
        return to;
    };
    std::unique_ptr<Object> result = build(build, original);
    copies.sort();
    copyFieldsOf(original, *result, copies);
    return result;
}

Object& Object::clone(Object* parent) const
{
    Scenes::Running& running = *the<Scenes>().running;
    return running.adopt(running.copy(*this), parent);
}

Object& Object::cloneInactive(Object* parent) const
{
    Scenes::Running& running = *the<Scenes>().running;
    std::unique_ptr<Object> made = running.copy(*this);
    // Cleared before adopt, so the copy is already inactive when it joins.
    made->active = false;
    return running.adopt(std::move(made), parent);
}

} // namespace engine
