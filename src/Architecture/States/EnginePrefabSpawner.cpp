/*
 * Clones prefabs into live objects, either at once or spread over many frames. Both ways go
 * through Make, which clones inactive, builds the local scopes inside and injects the rest, so
 * that nothing wakes before it has its services. SpawnInstant activates the clone directly, while
 * Spawn queues it, after loading it if only a path was given. Work then takes the queue step by
 * step in the Routines phase until the frame's share of time is spent. When a scene's state is
 * disposed, Dispose empties the queue and destroys what is half done.
 */
#include "Architecture/States/EnginePrefabSpawner.h"

#include "Architecture/States/BackgroundLoading.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/Current.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LocalLifetimeScope.h"
#include "Architecture/States/StateScope.h"
#include "engine/core/dates.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/scene/object_template.h"

#include <cmath>
#include <limits>

namespace nightlatch {

void EnginePrefabSpawner::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    d.mark(Order{std::numeric_limits<int>::min()});
}

EnginePrefabSpawner* EnginePrefabSpawner::Instance()
{
    return Current<EnginePrefabSpawner>::Get();
}

Task<> EnginePrefabSpawner::Initialize()
{
    if (Instance())
        throw GameException(1, "Multiple PrefabSpawner -> something didn't clean up properly.");
    Current<EnginePrefabSpawner>::Set(*this);
    // This service belongs to Boot and outlives the scenes, so the event clears the queue for each
    // scene that ends, while Work stays connected for the next one.
    GameStateManager::Instance()->OnStateDisposed.connect(*this, [this] { Dispose(); });
    the<Frame>().on(Phase::Routines, *this, [this] { Work(); });
    return doneTask();
}

void EnginePrefabSpawner::Dispose()
{
    // Work takes a life from these subscriptions before a step and tests it afterwards. Clearing
    // them therefore also reaches the one spawning that is in a step right now and so is missing
    // from the queue.
    _untilStateEnds.clear();
    // Whoever waits for one hears that it is cancelled, and may ask for the next one at once.
    for (const Spawning& half : std::exchange(_spawnings, {}))
        if (half.object)
            half.object->destroy(); // its parent may outlive the scene
}

// --------------------------------------------------------------------------------------------------------- one object

Object& EnginePrefabSpawner::Make(const Object& prefab, Object* parent)
{
    // The clone stays inactive here; the callers decide when it comes alive.
    Object& object = prefab.cloneInactive(parent);
    StateScope& state = GameStateManager::Instance()->CurrentScope();
    // Scopes inside the clone are built on the state's container before any other part is wired.
    for (LocalLifetimeScope* const scope : object.allBelow<LocalLifetimeScope>())
        scope->Build(state.Container(), state.Lifetime());
    if (object.find<LocalLifetimeScope>())
        return object; // all of it belongs to that

    // A clone placed below an object with a local scope gets the services of that scope; without a
    // parent or such a scope, it gets those of the state.
    const LocalLifetimeScope* const around = parent ? parent->findAbove<LocalLifetimeScope>() : nullptr;
    const Scope* const container = around ? around->Container() : &state.Container();
    // The scope around it has no container until it is built. The clone is then returned without
    // injection, and the caller goes on with it.
    if (!container) {
        logError("WTH: " + around->object().name + " was not built?!", object.name);
        return object;
    }
    LocalLifetimeScope::ForEachPart(object, [&](Component& part) { Wire(part, *container); });
    return object;
}

// A part that throws is logged and left, so the other parts of the object are still wired. If the
// injection itself fails, the part's signal attributes are not registered either.
void EnginePrefabSpawner::Wire(Component& part, const Scope& container)
{
    try {
        container.inject(&part);
        GameStateManager::Instance()->CurrentScope().Lifetime().RegisterSignalAttributes(part);
    } catch (...) {
        logException(part.object().name);
    }
}

Component& EnginePrefabSpawner::AddComponent(Object& object, const Class& type, const Scope* container)
{
    object.setActive(false); // so that it does not come alive before it has its services
    Component& component = object.add(type);
    // A container that is passed in wins, then the one of the object's own local scope, then that
    // of the state.
    const auto* const local = object.find<LocalLifetimeScope>();
    if (!container && local)
        container = local->Container();
    Wire(component, container ? *container : GameStateManager::Instance()->CurrentScope().Container());
    object.setActive(true);
    return component;
}

Object& EnginePrefabSpawner::SpawnInstant(const Object& prefab, Object* parent)
{
    Object& object = Make(prefab, parent);
    object.setActive(prefab.isActive());
    return object;
}

Object& EnginePrefabSpawner::SpawnInstant(const std::string& prefab, Object* parent)
{
    // The pointer from load lives until the end of this expression, so the template still exists
    // while it is cloned.
    return SpawnInstant(ObjectTemplate::load(prefab)->object(), parent);
}

// --------------------------------------------------------------------------------------------------- over many frames

void EnginePrefabSpawner::Spawn(const Owner& owner, const Object& prefab, OnSpawn onSpawn, Object* parent,
                                OnCancel onCancel)
{
    Queue(owner.life(), prefab, std::move(onSpawn), parent, std::move(onCancel));
}

void EnginePrefabSpawner::Spawn(const Owner& owner, std::string prefab, OnSpawn onSpawn, Object* parent,
                                OnCancel onCancel)
{
    // Detached, so the caller does not wait for the asset and hears of the outcome through onSpawn
    // or onCancel.
    Load(_untilStateEnds, *this, owner.life(), std::move(prefab), std::move(onSpawn), parent, std::move(onCancel))
        .detach();
}

Task<> EnginePrefabSpawner::Load(const Subscriptions& untilStateEnds, EnginePrefabSpawner& spawner, Life owner,
                                 std::string prefab, OnSpawn onSpawn, Object* parent, OnCancel onCancel)
{
    // The parent may be destroyed during the await, and the raw pointer would not show it.
    // Comparing both tells "no parent was wanted" from "the parent is gone"; only the second
    // cancels.
    const Ref<Object> place(parent);
    std::shared_ptr<const ObjectTemplate> loaded;
    try {
        loaded = co_await ObjectTemplate::load(untilStateEnds, prefab);
    } catch (const std::exception& error) {
        logError("Unable to instantiate asset = " + prefab);
        logError(error.what());
    }
    if (loaded && parent && !place) {
        logError("[PrefabSpawner] Unable to instantiate asset: " + prefab);
        loaded.reset();
    }
    // `loaded` has to live until Queue returns, because Queue clones from it. A caller whose life
    // has ended is not called back.
    if (loaded)
        spawner.Queue(std::move(owner), loaded->object(), std::move(onSpawn), place.get(), std::move(onCancel));
    else if (owner && onCancel)
        onCancel();
}

void EnginePrefabSpawner::Queue(Life owner, const Object& prefab, OnSpawn onSpawn, Object* parent, OnCancel onCancel)
{
    Object& object = Make(prefab, parent);
    Spawning spawning{prefab.name, &object, std::move(owner), std::move(onSpawn), std::move(onCancel), {}, {}};
    // Walks from the root down, so parents are activated before their children. The root is taken
    // in any case, since Make left it inactive. With a root, an active child and an inactive
    // child, `parts` holds the first two, and the third stays off.
    const auto gather = [&](const auto& gather, Object& part) -> void {
        if (part.isActive() || &part == &object) {
            part.setActive(false);
            spawning.parts.push_back(&part);
        }
        // Only enabled behaviours are noted, so one that the prefab has switched off is not woken
        // at the end.
        for (const auto& component : part.components())
            if (component->isEnabled() && IsBehaviour(component->type()))
                spawning.behaviours.push_back(component.get());
        for (const auto& child : part.children())
            gather(gather, *child);
    };
    gather(gather, object);
    _spawnings.push_back(std::move(spawning));
}

// Does one step for each call. With two parts, step 0 disables the behaviours, steps 1 and 2
// activate one part each, and step 3 enables the behaviours and calls onSpawn: four calls, of
// which the last returns false.
bool EnginePrefabSpawner::Spawning::Go()
{
    if (!object) {
        logError("[PrefabSpawner] Unable to instantiate prefab: " + source);
        if (owner && onCancel)
            onCancel();
        return false;
    }
    const std::size_t now = step++;
    if (now == 0) {
        for (const Ref<Component>& behaviour : behaviours)
            if (behaviour)
                behaviour->setEnabled(false);
        return true;
    }
    if (now <= parts.size()) {
        // A part destroyed by an earlier step is skipped, but its step still counts.
        if (parts[now - 1])
            parts[now - 1]->setActive(true);
        return true;
    }
    for (const Ref<Component>& behaviour : behaviours)
        if (behaviour)
            behaviour->setEnabled(true);
    // Tested again, because a behaviour that has just woken may have destroyed the object or ended
    // the owner.
    if (object && owner && onSpawn)
        onSpawn(*object);
    return false;
}

void EnginePrefabSpawner::Work()
{
    const double end = the<Clock>().seconds() + GetLeftMSForWork() / 1000.;
    while (!_spawnings.empty()) {
        // The step may spawn more, or end the state.
        Spawning spawning = std::move(_spawnings.front());
        _spawnings.pop_front();
        bool goesOn = false;
        const Life state = _untilStateEnds.life();
        try {
            goesOn = spawning.Go();
        } catch (...) {
            logException("Prefab: " + spawning.source); // its callback failed
        }
        // Back to the front, so one object is finished before the next begins. If the state ended
        // during the step, Dispose could not see this object, so it is destroyed here.
        if (goesOn && state)
            _spawnings.push_front(std::move(spawning));
        else if (goesOn && spawning.object)
            spawning.object->destroy();
        if (the<Clock>().seconds() >= end)
            return;
    }
}

int EnginePrefabSpawner::GetLeftMSForWork() const
{
    int most = 4;
    switch (the<BackgroundLoading>().Priority) {
    case LoadingPriority::BelowNormal:
        most = 6;
        break;
    case LoadingPriority::Normal:
        most = 12;
        break;
    case LoadingPriority::High:
        most = 50;
        break;
    default:
        break;
    }
    const Frame& frame = the<Frame>();
    // The absolute value lets a rate of -1 count as 1000 ms instead of a negative time.
    const float frameTime = std::abs(1000.f / float(frame.targetRate));
    const float lastFrame = frame.realSeconds() * 1000;
    if (lastFrame >= frameTime)
        return 1;
    // At a rate of 60 a frame has 16.67 ms. If the last one took 5 ms, a share of 0.1 gives 1.17,
    // rounded down to 1. After 10 ms it gives 0, and Work still does one step, as it reads the
    // clock only afterwards.
    const float share = std::floor((frameTime - lastFrame) * FrameTimePercentageForSpawn);
    return int(std::min(float(most), share)); // a rate of 0 gives no less than the most
}

} // namespace nightlatch
