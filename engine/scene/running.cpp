/*
 * Keeps objects and components in step with their flags, calls the hooks that follow and runs the
 * regular turns. After a change, turnOver() first switches the objects concerned; then settle()
 * creates, enables or disables their components and puts them in or out of the queues that run()
 * walks. Hooks may change the tree on the way, so a Visit holds Refs, and what has ended is moved
 * aside until endDoomed() finds no hook at work and frees it.
 */
#include "engine/scene/running.h"

#include "engine/core/runtime.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

// ------------------------------------------------------------------------------------------------------------ visits

Scenes::Running::Visit::Visit(Running& running) : running(running)
{
    if (!running.spareLists.empty()) {
        components = std::move(running.spareLists.back());
        running.spareLists.pop_back();
    }
}

Scenes::Running::Visit::~Visit()
{
    components.clear();
    running.spareLists.push_back(std::move(components));
}

void Scenes::Running::Visit::collect(Object& object)
{
    for (const auto& component : object.parts)
        components.emplace_back(component.get());
}

void Scenes::Running::Visit::collectAll(Object& object)
{
    collect(object);
    for (const auto& child : object.below)
        collectAll(*child);
}

// -------------------------------------------------------------------------------------------------------- on and off

bool Scenes::Running::isOutdated(const Object& object)
{
    // Looks only one step up, so those above must have been switched before.
    const bool isOn = object.active && !object.isEnding &&
                      (object.above ? object.above->isOn : object.home && !object.home->isEnding);
    return isOn != object.isOn;
}

void Scenes::Running::Visit::turnOver(Object& object)
{
    object.isOn = !object.isOn;
    collect(object);
    for (const auto& child : object.below)
        if (isOutdated(*child))
            turnOver(*child);
}

void Scenes::Running::Visit::settle()
{
    for (const Ref<Component>& component : components)
        if (component)
            running.settle(*component);
}

void Scenes::Running::Visit::sort()
{
    // Reads the Refs unchecked, so it has to run before the first hook. Being stable, the sort
    // keeps parents ahead of children among equal orders: 0, 0, -5 becomes -5, 0, 0 with the two
    // zeros as they were.
    const auto isBefore = [](const Ref<Component>& a, const Ref<Component>& b) { return a->order < b->order; };
    if (!std::is_sorted(components.begin(), components.end(), isBefore))
        std::stable_sort(components.begin(), components.end(), isBefore);
}

// First all objects change, so that hooks find them as they are going to be.
void Scenes::Running::settle(Object& object)
{
    if (!isOutdated(object))
        return;
    Visit visit(*this);
    visit.turnOver(object);
    // Turning on goes by execution order; turning off stays in the order of the tree, parents
    // first.
    if (object.isOn)
        visit.sort();
    visit.settle();
}

void Scenes::Running::begin(Scene& scene)
{
    Visit visit(*this);
    for (const auto& object : scene.top)
        if (isOutdated(*object))
            visit.turnOver(*object);
    visit.sort();
    visit.settle();
}

void Scenes::Running::settle(Component& component)
{
    if (component.stage == Component::Stage::BeingCreated)
        return; // whoever creates it goes on afterwards
    const Call call(*this, component);
    if (component.stage == Component::Stage::New && component.owner->isOn) {
        component.stage = Component::Stage::BeingCreated;
        call([](Component& component) { component.onCreated(); });
        // onCreated() may have destroyed the component; then the stage is Ended and has to stay
        // so, which also keeps it from being enabled below.
        if (component.stage == Component::Stage::BeingCreated)
            component.stage = Component::Stage::Created;
    }
    const bool isOn = component.enabled && component.owner->isOn && component.stage == Component::Stage::Created;
    if (isOn == component.isOn)
        return;
    // Flag and queues change before the hook. If onEnabled() leads to another settle() that is to
    // turn the component off, that one finds it on, takes it out of the queue and calls
    // onDisabled().
    component.isOn = isOn;
    if (isOn) {
        enlist(component);
        call([](Component& component) { component.onEnabled(); });
    } else {
        delist(component);
        call([](Component& component) { component.onDisabled(); });
    }
}

// --------------------------------------------------------------------------------------------------------- hierarchy

void Scenes::Running::settleIn(Object& object, Scene* home)
{
    object.home = home;
    for (const auto& child : object.below)
        settleIn(*child, home);
}

Object& Scenes::Running::adopt(std::unique_ptr<Object> made, Object* parent)
{
    Object& object = *made;
    Scene* const home = parent ? parent->home : &the<Scenes>().current();
    (parent ? parent->below : home->top).push_back(std::move(made));
    object.above = parent;
    settleIn(object, home);
    settle(object);
    return object;
}

void Scenes::Running::move(Object& object, Object* parent, Scene* home, Object::Keep keep)
{
    if (object.above == parent && object.home == home)
        return;
    if (object.isEnding || (parent && parent->isEnding)) {
        logError("cannot move: it or its new parent is being destroyed", object.name);
        return;
    }
    // Read before the object is detached, since both depend on the old parents. Reading the matrix
    // also makes it known; otherwise placeChanged() below would return at once and tell nobody.
    const Mat4 matrix = object.matrix();
    const Quat rotation = object.rotation();
    std::unique_ptr<Object> self = object.detach();
    if (!self)
        throw std::logic_error(object.name + " is a template and stays where it is");
    (parent ? parent->below : home->top).push_back(std::move(self));
    object.above = parent;
    if (object.home != home)
        settleIn(object, home);
    // Needed for Keep::Local, where the pose stays the same and setLocalPose() is not called.
    object.placeChanged();
    if (keep == Object::Keep::World)
        object.placeInWorld(matrix, rotation);

    Visit visit(*this);
    // Gathered before settle(), whose hooks may change the tree. Components first created by that
    // settle() are at stage Created too, so they hear onParentChanged() after onCreated().
    visit.collectAll(object);
    settle(object);
    for (const Ref<Component>& component : visit.components)
        if (component && component->stage == Component::Stage::Created)
            Call(*this, *component)([](Component& component) { component.onParentChanged(); });
}

// --------------------------------------------------------------------------------------------------------------- end

void Scenes::Running::end(Component& component)
{
    if (component.stage == Component::Stage::Ended)
        return;
    const Call call(*this, component);
    // A component destroyed from within its own onCreated() counts as created and still gets
    // onDestroyed(). The stage changes before the hooks, so that a hook that ends the component
    // again returns at once.
    const bool wasCreated = component.stage != Component::Stage::New;
    component.stage = Component::Stage::Ended;
    if (component.isOn) {
        component.isOn = false;
        delist(component);
        call([](Component& component) { component.onDisabled(); });
    }
    if (wasCreated)
        call([](Component& component) { component.onDestroyed(); });
}

void Scenes::Running::end(std::vector<Object*> objects)
{
    std::erase_if(objects, [](const Object* object) { return object->isEnding; });
    Visit visit(*this);
    const auto mark = [&](const auto& mark, Object& object) -> void {
        object.isEnding = true;
        object.isOn = false;
        visit.collect(object);
        for (const auto& child : object.below)
            mark(mark, *child);
    };
    for (Object* object : objects)
        mark(mark, *object);

    // All owners are off by now, so this calls onDisabled() on the components that were on.
    // onDestroyed() follows in a second pass; one that was never created hears neither.
    visit.settle();
    for (const Ref<Component>& component : visit.components)
        if (component)
            end(*component);

    // From now on, nobody reaches any of them.
    const auto endLives = [](const auto& endLives, Object& object) -> void {
        object.endLife();
        for (const auto& component : object.parts)
            component->endLife();
        for (const auto& child : object.below)
            endLives(endLives, *child);
    };
    for (Object* object : objects)
        endLives(endLives, *object);
    for (std::size_t i = objects.size(); i-- > 0;) // the last first: it is found at once
        if (std::unique_ptr<Object> object = objects[i]->detach())
            remains.push_back(std::move(object));
}

void Scenes::Running::end(Scene& scene)
{
    // Set first: what a hook puts at the top of this scene from here on stays off.
    scene.isEnding = true;
    std::vector<Object*> objects;
    for (const auto& object : scene.top)
        objects.push_back(object.get());
    end(std::move(objects));
    scene.top.clear(); // what the last hooks have left there
}

void Scenes::Running::endDoomed()
{
    // The hooks may doom more.
    for (std::size_t i = 0; i < doomedComponents.size(); ++i)
        if (Component* component = doomedComponents[i].get()) {
            end(*component);
            component->endLife();
            auto& parts = component->owner->parts;
            const auto at =
                std::find_if(parts.begin(), parts.end(), [&](auto& part) { return part.get() == component; });
            remainingComponents.push_back(std::move(*at));
            parts.erase(at);
        }
    doomedComponents.clear();
    // Goes by index, as a hook may append and so move the vector. An object doomed twice reads as
    // none the second time. Components doomed by hooks in this loop wait for the next call.
    for (std::size_t i = 0; i < doomed.size(); ++i)
        if (Object* object = doomed[i].get())
            end({object});
    doomed.clear();
    // An open Call means that a hook has yet to return into its component, so the memory waits for
    // a later endDoomed().
    if (atWork.empty()) {
        remains.clear();
        remainingComponents.clear();
    }
}

// ------------------------------------------------------------------------------------------------------------- turns

void Scenes::Running::prepare(Component& component)
{
    auto found = behaviours.find(component.ownType);
    if (found == behaviours.end()) {
        const auto* order = component.ownType->mark<ExecutionOrder>();
        // 255 sets every bit, so a new class is first asked for all turns. When run() clears
        // LateUpdate, which is 1 << 1 or 2, 253 is left, and later components of the class start
        // with that.
        found = behaviours.emplace(component.ownType, Behaviour{order ? order->value : 0, 255}).first;
    }
    component.order = found->second.order;
    component.wants = found->second.wants;
}

void Scenes::Running::enlist(Component& component)
{
    component.number = ++lastNumber;
    if (!component.isStarted)
        queues[Start].add(component);
    else
        for (const Turn turn : {Update, LateUpdate, PhysicsStep})
            if (component.wants & 1 << turn)
                queues[turn].add(component);
}

void Scenes::Running::delist(Component& component)
{
    for (Queue& queue : queues)
        queue.remove(component);
}

void Scenes::Running::run(Turn turn)
{
    static constexpr void (*hooks[])(Component&) = {
        [](Component& component) { component.onUpdate(); },
        [](Component& component) { component.onLateUpdate(); },
        [](Component& component) { component.onPhysicsStep(); },
        [](Component& component) {
            // Set before the hook: a component disabled and enabled again within onStarted() goes
            // to its update lists, not back to Start.
            component.isStarted = true;
            component.onStarted();
        },
    };
    // This way a component hears onStarted() before its first update in the same turn. Unstarted
    // ones that these hooks enable stand in `added` until the next run().
    if (turn != Start)
        run(Start);
    Queue& queue = queues[turn];
    queue.sort();
    for (std::size_t i = 0; i < queue.entries.size(); ++i) { // it does not grow meanwhile
        Component* component = queue.entries[i].component;
        if (!component)
            continue;
        const Call call(*this, *component);
        call(hooks[turn]);
        if (queue.entries[i].component != component) // it was disabled
            continue;
        if (turn == Start) {
            // Emptied before enlist() gives a new number, with which remove() could no longer find
            // this entry.
            queue.entries[i].component = nullptr;
            enlist(*component);
        } else if (!(component->wants & 1 << turn)) {
            queue.remove(*component);
            behaviours.at(component->ownType).wants &= std::uint8_t(~(1 << turn)); // nor will another of its class
        }
    }
    if (turn == Start)
        queue.entries.clear();
}

void Scenes::Running::Queue::remove(const Component& component)
{
    // Gaps keep their order and number, so the binary search still works. `added` is sorted by
    // number alone: order 5, number 7 may stand before order 0, number 8. The component must still
    // have the number it was added with.
    const Entry wanted{component.order, component.number, nullptr};
    if (const auto at = std::lower_bound(entries.begin(), entries.end(), wanted);
        at != entries.end() && at->component == &component) {
        at->component = nullptr;
        hasGaps = true;
    }
    const auto isEarlier = [](const Entry& a, const Entry& b) { return a.number < b.number; };
    if (const auto at = std::lower_bound(added.begin(), added.end(), wanted, isEarlier);
        at != added.end() && at->component == &component)
        at->component = nullptr;
}

void Scenes::Running::Queue::sort()
{
    const auto isGap = [](const Entry& entry) { return !entry.component; };
    if (hasGaps)
        std::erase_if(entries, isGap);
    hasGaps = false;
    if (added.empty())
        return;
    std::erase_if(added, isGap);
    std::sort(added.begin(), added.end());
    // A count, since insert() may move the vector. The old part is sorted already, so merging is
    // enough: (0, 1), (0, 4) and the new (-10, 5), (0, 6) give (-10, 5), (0, 1), (0, 4), (0, 6).
    const auto old = std::ptrdiff_t(entries.size());
    entries.insert(entries.end(), added.begin(), added.end());
    std::inplace_merge(entries.begin(), entries.begin() + old, entries.end());
    added.clear();
}

} // namespace engine
