#pragma once

#include "engine/core/log.h"
#include "engine/scene/scenes.h"

namespace engine {

/// Calls the hooks. Which objects and components are on follows from their flags; settle() brings that up to date after
/// a change, and may be called at any time, also from a hook that the last change led to.
struct Scenes::Running
{
    void settle(Object& object);
    void settle(Component& component);
    /// All of a new scene.
    void begin(Scene& scene);

    /// Puts a new object, with all below it, at its place; without a parent at the top of the present scene.
    Object& adopt(std::unique_ptr<Object> object, Object* parent);
    void move(Object& object, Object* parent, Scene* home, Object::Keep keep);

    /// Ends the objects with all below them.
    void end(std::vector<Object*> objects);
    void end(Component& component);
    void end(Scene& scene);
    /// Ends those whose destroy() was called.
    void endDoomed();

    // What update lists there are, and the bits of Component::wants that stand for them. The last holds those to be
    // started.
    enum Turn { Update, LateUpdate, PhysicsStep, Start };
    void run(Turn turn);

    std::vector<Ref<Object>> doomed;
    std::vector<Ref<Component>> doomedComponents;
    bool isReplacing = false; // a scene ends to make room for the next one

    /// A component at work. It keeps its memory until the hook is over, even if it is destroyed meanwhile.
    struct Call
    {
        Call(Running& running, Component& component) : running(running), component(component)
        {
            running.atWork.push_back(&component);
        }
        Call(const Call&) = delete;
        ~Call() { running.atWork.pop_back(); }

        template <class Hook>
        void operator()(Hook hook) const
        {
            try {
                hook(component);
            } catch (...) {
                logException(component.owner->name);
            }
        }

        Running& running;
        Component& component;
    };

    void prepare(Component& component);

    /// With all below it. The copy stands in no scene yet.
    static std::unique_ptr<Object> copy(const Object& original);

    friend struct SceneHooks;
    static void settleIn(Object& object, Scene* home);

private:
    static bool isOutdated(const Object& object); // whether it is on though it should be off, or the other way round

    /// Those who wait for a turn, sorted. They come and go while it runs: the new ones stand aside, the old ones leave
    /// a gap.
    struct Queue
    {
        struct Entry
        {
            int order;
            std::uint32_t number;
            Component* component;
            bool operator<(const Entry& other) const
            {
                return order != other.order ? order < other.order : number < other.number;
            }
        };
        void add(Component& component) { added.push_back({component.order, component.number, &component}); }
        void remove(const Component& component);
        void sort();

        std::vector<Entry> entries, added;
        bool hasGaps = false;
    };

    void enlist(Component& component);
    void delist(Component& component);

    /// Components to visit while anything may happen to them. The lists are used again and again.
    struct Visit
    {
        explicit Visit(Running& running);
        Visit(const Visit&) = delete;
        ~Visit();
        void turnOver(Object& object); // on or off, with what follows it
        void sort();                   // by order of execution
        void settle();
        void collect(Object& object);
        void collectAll(Object& object); // and all below
        Running& running;
        std::vector<Ref<Component>> components;
    };
    std::vector<std::vector<Ref<Component>>> spareLists;

    struct Behaviour
    {
        int order;
        std::uint8_t wants; // less what its base class answered for it
    };
    std::unordered_map<const Class*, Behaviour> behaviours;

    Queue queues[4];
    std::uint32_t lastNumber = 0;
    std::vector<const Component*> atWork;         // the innermost last
    std::vector<std::unique_ptr<Object>> remains; // freed later: their hooks and tasks may still run
    std::vector<std::unique_ptr<Component>> remainingComponents;
};

} // namespace engine
