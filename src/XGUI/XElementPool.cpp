/*
 * Keeps a stock of objects built from one template, hands out inactive ones and makes more when
 * all are in use. Requests wait in a queue that one coroutine, Spawn(), works off element by
 * element, so an element reaches its user by callback, at once or some frames later. Nothing is
 * spawned before Load() has the template; earlier requests stay queued until then. Whether an
 * element is rented is stored only in its object's active flag, so deactivating the object gives
 * it back.
 */
#include "XGUI/XElementPool.h"

#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameException.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/scene/object_template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace nightlatch {

void ElementPool::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(prefabReference, container, startCount, maxCount, startElements));
}

void ElementPool::onStarted()
{
    // Objects without the component are left out, because the typed callbacks dereference
    // find<T>() without a check.
    for (const Ref<Object>& element : startElements)
        if (element && element->find(elementType))
            _pool.push_back(element);
        else if (element)
            logError(element->name + " is no element of this pool", object().name);
    Load().detach();
}

Task<> ElementPool::Load()
{
    try {
        co_await ObjectTemplate::load(*this, prefabReference);
    } catch (const std::exception& error) {
        GameException(9, "[ElementPool] Unable to load asset: " + prefabReference + " (" + error.what() + ')');
        co_return;
    }
    _isSpawnReady = true;
    // Serves what was queued during loading. With an empty queue it still marks the pool as
    // initialized.
    Spawn().detach();
}

// ------------------------------------------------------------------------------------------------------------- making

void ElementPool::CreateObject(const Owner& owner, OnElement onComplete)
{
    _createQueue.push_back({owner.life(), std::move(onComplete)});
    Spawn().detach();
}

Task<> ElementPool::Spawn()
{
    // Only one loop runs at a time. A call that comes while it waits has already queued its
    // request, and the loop looks at the queue again on each turn.
    if (!_isSpawnReady || _isSpawning)
        co_return;
    _isSpawning = true;
    while (!_createQueue.empty()) {
        const Ref<Object> element = co_await SpawnOne();
        if (element)
            Add(*element);
        else
            logError("Unable to spawn new View for prefab: " + prefabReference, object().name);

        // Hide() may have dropped the request. One that failed is not tried again.
        if (_createQueue.empty())
            break;
        // Taken off before its callback runs, since the callback may rent again or call Hide(),
        // and both change the queue.
        const Request request = std::move(_createQueue.front());
        _createQueue.pop_front();
        // If the one who asked is gone, the element simply stays in the pool, inactive, for the
        // next rental.
        if (element && request.owner && request.onComplete)
            try {
                // An exception must not leave the loop: _isSpawning would stay true and block each
                // later call.
                request.onComplete(*element);
            } catch (...) {
                logException(object().name);
            }
    }
    _isSpawning = false;
    // Add() has moved the finished elements to the container, so they do not go down with the
    // workshop.
    if (_workshop)
        _workshop->destroy();
    _workshop = nullptr;
    // The flag is set before the event is raised, so a listener that calls WaitForInitialization()
    // again is answered directly. Later runs do not raise it.
    if (!std::exchange(_initialized, true)) {
        _onInitialized.raise();
        _onInitialized.clear();
    }
}

/// None if the template has no such element, or the state ends meanwhile.
Task<Ref<Object>> ElementPool::SpawnOne()
{
    Ref<Object> element;
    try {
        element = co_await EnginePrefabSpawner::Instance()->Spawn(prefabReference, &Workshop());
    } catch (const std::exception&) { // the spawner has logged it
    }
    // The wait stands here and not in the handler above, because C++ allows no co_await inside a
    // catch block.
    if (!element)
        co_await nextFrame(); // when the spawner is ready for more
    else if (!element->find(elementType)) {
        element->destroy();
        element = nullptr;
    }
    co_return element;
}

/// New elements come alive part by part, over some frames. Here nobody sees that.
Object& ElementPool::Workshop()
{
    if (!_workshop) {
        Object& place = Object::create("Workshop", &Container(), false);
        auto& rect = place.add<RectTransform>();
        // Anchors at opposite corners and no extra size make it fill the container, so elements
        // come alive in a space as large as their later one.
        rect.setAnchors({0, 0}, {1, 1});
        rect.setSizeDelta({0, 0});
        place.add<LayoutElement>().ignoresLayout = true;
        auto& group = place.add<CanvasGroup>();
        group.alpha = 0;
        group.blocksPointer = false;
        place.setActive(true);
        _workshop = &place;
    }
    return *_workshop;
}

void ElementPool::Add(Object& element)
{
    element.name += ' ' + std::to_string(_pool.size() + 1);
    // Deactivated before the move, so that it does not show up in the visible container until it
    // is rented.
    element.setActive(false);
    element.setParent(&Container(), Object::Keep::Local);
    _pool.push_back(&element);
}

// ------------------------------------------------------------------------------------------------------------- renting

void ElementPool::Activate(Object& element)
{
    element.setActive(true);
    element.setSiblingIndex(std::size_t(-1));
}

void ElementPool::RentObject(const Owner& owner, OnElement onRent)
{
    const std::vector<Object*> elements = Elements();
    for (Object* const element : elements)
        if (!element->isActive()) {
            // Active before the callback runs; otherwise a Rent() from within it would get the
            // same element.
            Activate(*element);
            if (onRent)
                onRent(*element);
            return;
        }
    if (int(elements.size()) >= maxCount)
        Logger::Log(Channel::UI, "Reaching maximum viewsCount on " + type().name + " view pool.");
    // The wrapper is there even without onRent, as it does the activating. Spawn() skips it if the
    // owner is gone.
    CreateObject(owner, [onRent = std::move(onRent)](Object& element) {
        Activate(element);
        if (onRent)
            onRent(element);
    });
}

std::vector<Object*> ElementPool::Elements() const
{
    std::vector<Object*> elements;
    for (const Ref<Object>& element : _pool)
        if (element)
            elements.push_back(element.get());
    return elements;
}

void ElementPool::WaitForInitialization(const Owner& owner, std::function<void()> callback)
{
    if (_initialized)
        callback();
    else
        _onInitialized.connect(owner, std::move(callback));
}

void ElementPool::Prewarm()
{
    Hide();
    for (int count = int(Elements().size()) + int(_isSpawning); count < startCount; ++count)
        CreateObject(*this, {});
}

void ElementPool::Hide()
{
    for (Object* const element : Elements())
        element->setActive(false);
    // An element being made right now is still added, inactive; Spawn() then finds the queue empty
    // and stops.
    _createQueue.clear();
}

void ElementPool::onDestroyed()
{
    Clear();
    // The workshop hangs below the container, which may be another object and then does not go
    // down with the pool's own.
    if (_workshop)
        _workshop->destroy();
}

void ElementPool::Clear()
{
    for (Object* const element : Elements())
        element->destroy();
    _pool.clear();
    _createQueue.clear();
}

} // namespace nightlatch
