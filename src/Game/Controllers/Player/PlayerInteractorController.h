#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Player/IPlayerInteractorController.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/physics/queries.h"

#include <map>

namespace nightlatch {

class IInput;
class IInteractionManager;
class WorldConfiguration;
struct PlayerInteractorStateChange;

/// Looks along the player's eyes, a few times a second, for something that he can use.
class PlayerInteractorController final : public ArchitectureBehaviour,
                                         public IPlayerInteractorController,
                                         public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    Vec3 RefreshLatestHit() override;

    /// To whatever he aims at, in metres: 999 when there is nothing in reach.
    const ReadOnlyProperty<float>& DistanceToObject() const { return _currentDistanceToObject; }

    PlayerInteractorState State() const override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void OnStateChange(const PlayerInteractorStateChange& signal);
    Hit LookAhead() const;
    void Forget();
    void GatherInteractions();

    Inject<IInput> _input;
    Inject<IInteractionManager> _interactionManager;
    Inject<WorldConfiguration> _worldConfiguration;

    Ref<Object> playerTransform; // the eyes
    float interactionGatherUpdateTime = 0.2f;
    float _elapsedTime = 0;

    std::map<std::string, PlayerInteractorState> _states; // by who asked for it
    Ref<Collider> _lastHit;                               // what he aims at
    bool _wasEnabled = false;                             // and whether he could use it
    Vec3 _latestPoint;
    Property<float> _currentDistanceToObject = 999;
};

} // namespace nightlatch
