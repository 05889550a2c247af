#pragma once

#include "Architecture/States/GameState.h"
#include "Architecture/States/StateScope.h"

namespace nightlatch {

class LocalLifetimeScope;

/// Turns a scene into a game state: it makes the state's services, gives them to the behaviours of the scene, starts
/// them, and then lets the behaviours run. Each scene of the game holds one. What happens, in this order:
///
///     the behaviours are held back, until the services of Boot run
///     services are made; services and behaviours are injected
///     the state is pushed; the behaviours are created, enabled and disabled again
///     the services start, then the behaviours that are lifetimes
///     local scopes are built, the behaviours are enabled, and the loading screen goes
class GameStateLifetimeScope final : public StateScope
{
public:
    GameState targetGameState = GameState::None; // exactly one
    bool autoSceneBind = true;                   // whether behaviours are offered to others

    StateLifetime& Lifetime() override { return _lifetimeState; }
    void Dispose() override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDestroyed() override { Dispose(); }

private:
    struct LocalScope
    {
        Ref<LocalLifetimeScope> scope;
        bool wasActive;
    };

    void HoldBack();
    void Initialize();
    void OfferBehaviours();
    void Inject();
    Task<> Start();
    void GoLive();
    void HideLoading();

    std::vector<Ref<Component>> _behaviours;      // those below local scopes belong to these
    std::vector<Ref<Component>> _switchedOff;     // of these, by the scene itself
    std::vector<Ref<Component>> _localBehaviours; // but others may need them, or they are lifetimes
    std::vector<LocalScope> _localScopes;         // the outer before the inner
    StateLifetime _lifetimeState;                 // of the behaviours
    std::vector<std::string> _loadingKeys;        // that it has to hide
    bool _wasDisposed = false;
};

} // namespace nightlatch
