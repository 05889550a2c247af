#pragma once

#include "Architecture/States/ILifetime.h"
#include "Architecture/States/IPrefabSpawner.h"

#include <deque>

namespace nightlatch {

class StateScope;

/// The spawner of the game, in a share of the time that each frame has left.
class EnginePrefabSpawner final : public Owner, public IPrefabSpawner, public ILifetime
{
public:
    /// For code that nothing can be injected into; none before Boot has started.
    static EnginePrefabSpawner* Instance();

    using IPrefabSpawner::AddComponent;
    using IPrefabSpawner::Spawn;
    Object& SpawnInstant(const Object& prefab, Object* parent = nullptr) override;
    Object& SpawnInstant(const std::string& prefab, Object* parent = nullptr) override;
    void Spawn(const Owner& owner, const Object& prefab, OnSpawn onSpawn, Object* parent = nullptr,
               OnCancel onCancel = {}) override;
    void Spawn(const Owner& owner, std::string prefab, OnSpawn onSpawn, Object* parent = nullptr,
               OnCancel onCancel = {}) override;
    Component& AddComponent(Object& object, const Class& type, const Scope* container = nullptr) override;

    /// How much of the time that a frame leaves over may go into spawning.
    float FrameTimePercentageForSpawn = 0.1f;
    /// Milliseconds for this frame. One step is done in each frame, however little it is.
    int GetLeftMSForWork() const;

    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description& d);

private:
    /// An object that comes alive step by step: first its behaviours are held back, then its parts are activated one
    /// after the other, and at last the behaviours wake up.
    struct Spawning
    {
        std::string source;
        Ref<Object> object;
        Life owner;
        OnSpawn onSpawn;
        OnCancel onCancel;
        std::vector<Ref<Object>> parts;
        std::vector<Ref<Component>> behaviours; // those that are to wake up
        std::size_t step = 0;

        bool Go(); // false when it was the last step
    };

    static Object& Make(const Object& prefab, Object* parent);
    static void Wire(Component& part, const Scope& container);
    void Queue(Life owner, const Object& prefab, OnSpawn onSpawn, Object* parent, OnCancel onCancel);
    static Task<> Load(const Subscriptions& untilStateEnds, EnginePrefabSpawner& spawner, Life owner,
                       std::string prefab, OnSpawn onSpawn, Object* parent, OnCancel onCancel);
    void Work();

    std::deque<Spawning> _spawnings;
    Subscriptions _untilStateEnds{*this};
};

} // namespace nightlatch
