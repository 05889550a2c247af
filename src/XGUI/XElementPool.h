#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/scene/object.h"

#include <deque>

namespace nightlatch {

/// What pools have in common, whatever their elements are.
class ElementPool : public ArchitectureBehaviour
{
public:
    /// Calls back when all that was asked for until then is made: at once if the pool is ready.
    void WaitForInitialization(const Owner& owner, std::function<void()> callback);
    bool Initialized() const { return _initialized; }

    /// Makes what is missing to `startCount`, ahead of use. No element is rented afterwards.
    void Prewarm();
    /// All elements are idle again. What was asked for and is not there yet will not come.
    void Hide();
    /// The same, but destroys them.
    void Clear();

    void describe(Description& d);

protected:
    using OnElement = std::function<void(Object&)>;
    explicit ElementPool(TypeId elementType) : elementType(elementType) {}

    void onStarted() override;
    void onDestroyed() override;

    /// Of those that still exist, in the order in which they were made. An element is rented while its object is
    /// active.
    std::vector<Object*> Elements() const;
    void RentObject(const Owner& owner, OnElement onRent);
    void CreateObject(const Owner& owner, OnElement onComplete);
    static void Activate(Object& element);

private:
    struct Request
    {
        Life owner;
        OnElement onComplete;
    };
    Task<> Load();
    Task<> Spawn();
    Task<Ref<Object>> SpawnOne();
    Object& Container() const { return container ? *container : object(); }
    Object& Workshop();
    void Add(Object& element);

    std::string prefabReference;
    Ref<Object> container; // above the elements; the pool's own object if none is named
    int startCount = 0;
    int maxCount = 10; // more are made, but that is worth a line in the log
    std::vector<Ref<Object>> startElements;

    const TypeId elementType;
    std::vector<Ref<Object>> _pool;
    Ref<Object> _workshop;
    std::deque<Request> _createQueue;
    Event<> _onInitialized;
    bool _initialized = false, _isSpawnReady = false, _isSpawning = false;
};

/// Elements of one kind that are used again and again, such as the rows of a list. They are made one after the other,
/// over the next frames, and never destroyed by giving them back:
///
///     rows.Rent(*this, [this](Row& row) { row.Show(offer); });
///     ...
///     rows.Hide();
///
/// T is a component or interface of the template. Derive one class for each kind: a behaviour needs a name in content.
template <class T>
class XElementPool : public ElementPool
{
public:
    /// Activates an idle element, or a new one when that is made, and puts it last among its siblings.
    void Rent(const Owner& owner, std::function<void(T&)> onRent = {}) { RentObject(owner, Typed(std::move(onRent))); }
    virtual void Return(T& element) { dynamic_cast<Component&>(element).object().setActive(false); }

    /// Makes one more, which stays idle.
    void Create(const Owner& owner, std::function<void(T&)> onComplete = {})
    {
        CreateObject(owner, Typed(std::move(onComplete)));
    }

protected:
    XElementPool() : ElementPool(idOf<T>()) {}

private:
    static OnElement Typed(std::function<void(T&)> callback)
    {
        if (!callback)
            return {};
        return [callback = std::move(callback)](Object& element) { callback(*element.find<T>()); };
    }
};

} // namespace nightlatch
