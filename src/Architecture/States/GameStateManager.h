#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Architecture/States/GameState.h"
#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"

namespace engine {
class Scope;
}

namespace nightlatch {

class GameException;
class SignalBus;
class StateScope;

/// A running state. The scene is the one that was changed to, or empty for Boot and the first scene.
struct StateInfo
{
    GameState State = GameState::None;
    Ref<StateScope> Scope;
    std::string SceneAsset;
};
struct StatePushSignal : StateInfo, ISignal
{
    StatePushSignal() = default;
    explicit StatePushSignal(const StateInfo& info) : StateInfo(info) {}
    void describe(Description& d);
};
struct StatePopSignal : StateInfo, ISignal
{
    StatePopSignal() = default;
    explicit StatePopSignal(const StateInfo& info) : StateInfo(info) {}
    void describe(Description& d);
};

struct DownloadStatus
{
    std::int64_t TotalBytes = 0, DownloadedBytes = 0;
    bool IsDone = true;
};

/// Knows which states run, and changes from one scene's state to the next behind the loading screen. It lives as long
/// as the program does.
class GameStateManager final : public Component
{
public:
    /// None before the program has started.
    static GameStateManager* Instance();

    // ---------------------------------------------------------------------------------------------- what runs
    /// Of the scene, once it has one; else Boot.
    GameState CurrentState() const { return Top().State; }
    StateScope& CurrentScope() const { return *Top().Scope; }
    const std::string& CurrentSceneAsset() const { return Top().SceneAsset; }
    /// Where services are found by code that nothing is injected into; none before Boot.
    const Scope* CurrentContainer() const;
    /// A service of the running states by the name of its class, for tools; or none.
    Owner* FindService(std::string_view className) const;

    /// The services of Boot have started.
    bool IsInstalled() const { return _isInstalled; }
    Event<> InstallationComplete;
    /// A scene's state has started; its loading screen is about to go.
    Event<> OnStateInitialized;
    /// A scene's state was stopped for another one.
    Event<> OnStateDisposed;
    /// For what stands outside of the scene, such as a popup, and was given services of the state that runs now: it is
    /// destroyed when they end.
    void EndWithState(Object& object);

    // ----------------------------------------------------------------------------------------- change of scene
    /// Shows the loading screen, stops the present state, then loads the scene, such as "scenes/hideout". Throws
    /// std::logic_error "Already changing scene!" until the last change is over.
    void ChangeScene(std::string scene);
    /// The same, but without `dispose` the present state goes on until the new scene takes its place.
    void ChangeScene(std::string scene, bool dispose);
    /// Begins the present scene anew.
    void ReloadCurrentScene();
    /// Stops the present state. Whatever that throws is logged.
    void DisposeCurrentState();
    /// From the call until the new scene is loaded, also while the old state is being stopped.
    bool IsChangingScene() const { return _isChangingScene; }
    float GetSceneLoadingProgress() const;
    /// Of the scene that is being loaded. All scenes are shipped with the game, so this never has anything to tell.
    DownloadStatus GetDownloadStatus() const { return {}; }
    bool IsSceneDownloading() const { return !GetDownloadStatus().IsDone; }

    /// The last failure that the player should see, or none.
    Property<std::shared_ptr<const GameException>> CurrentException;
    /// Lifetimes started so far, and those known of, since the last change of scene.
    int initializationCount = 0, initializationTotal = 0;
    /// Tasks belong to the frame loop, so nothing starts elsewhere.
    static constexpr bool IsLifetimeInitializationOnMainThread() { return true; }

    // -------------------------------------------------------------------------------------------- for the scopes
    void Initialize(SignalBus& signalBus, StateScope& root);
    void OnInstallationComplete();
    void PushState(GameState state, StateScope& scope);
    /// Nothing happens unless the scope's state is the last one.
    void PopState(const StateScope& scope);

    static constexpr const char* LOADING_KEY = "_State_Loading";
    static constexpr const char* RELOADING_KEY = "_State_ReLoading";
    static std::string LoadingKeyOf(GameState state);

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    const StateInfo& Top() const;
    void BeginChange(const std::string& scene, bool dispose);
    Task<> Load();

    Ref<SignalBus> _signalBus;
    std::vector<StateInfo> _stack;
    std::string _changingScene;
    bool _isChangingScene = false, _isInstalled = false;
};

} // namespace nightlatch
