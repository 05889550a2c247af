/*
 * Keeps a stack of running states, with Boot at the bottom and the scene's state above it, and
 * leads from one scene to the next. Initialize has to come first, as it provides the signal bus
 * that pushing, popping and changing use. A change claims _isChangingScene and fires a
 * ShowLoadingSignal, whose callback disposes the old state and loads the new scene. The scope in
 * that scene then pushes its own state.
 */
#include "Architecture/States/GameStateManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Current.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Architecture/States/LoadingSignals.h"
#include "Architecture/States/StateScope.h"
#include "Utils/Logger.h"
#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/scene/scenes.h"

#include <stdexcept>

namespace nightlatch {

void StatePushSignal::describe(Description& d)
{
    d.runtime(NAMED(State, SceneAsset));
}

void StatePopSignal::describe(Description& d)
{
    d.runtime(NAMED(State, SceneAsset));
}

GameStateManager* GameStateManager::Instance()
{
    return Current<GameStateManager>::Get();
}

void GameStateManager::describe(Description& d)
{
    Component::describe(d);
    d.computed<&GameStateManager::CurrentState>();
    // ChangeScene is overloaded; the signature picks the one that takes just the scene.
    d.operation<method<void(std::string)>(&GameStateManager::ChangeScene)>();
}

void GameStateManager::onCreated()
{
    Current<GameStateManager>::Set(*this);
}

// --------------------------------------------------------------------------------------------------------- what runs

const StateInfo& GameStateManager::Top() const
{
    // CurrentState, CurrentScope and CurrentSceneAsset go through here and so throw before Boot is
    // pushed. CurrentContainer gives null instead.
    if (_stack.empty())
        throw std::logic_error("no state runs yet");
    return _stack.back();
}

const Scope* GameStateManager::CurrentContainer() const
{
    return _stack.empty() ? nullptr : &CurrentScope().Container();
}

Owner* GameStateManager::FindService(std::string_view className) const
{
    if (className == type().name)
        return const_cast<GameStateManager*>(this);
    // Searches from Boot upwards, so a service of Boot wins over one of the same class name in the
    // scene.
    for (const StateInfo& state : _stack)
        if (Owner* const service = state.Scope->FindService(className))
            return service;
    return nullptr;
}

std::string GameStateManager::LoadingKeyOf(GameState state)
{
    return (state == GameState::Boot ? "BOOT" : textOf(state)) + "__State_Loading";
}

void GameStateManager::Initialize(SignalBus& signalBus, StateScope& root)
{
    _signalBus = &signalBus;
    auto* const screen = object().findBelow<LoadingScreenBehaviour>();
    if (!screen)
        throw std::logic_error("there is no loading screen below the GameStateManager");
    // The screen has to be active and installed before the first ShowLoadingSignal, or it would
    // miss it.
    screen->object().setActive(true);
    screen->Install(signalBus);
    signalBus.Fire(ShowLoadingSignal(LoadingKeyOf(GameState::Boot)));
    PushState(GameState::Boot, root);
}

void GameStateManager::OnInstallationComplete()
{
    // Set before the event, so a scene scope created by a listener starts directly instead of
    // waiting for an event that is already being raised.
    _isInstalled = true;
    _signalBus->Fire(HideLoadingSignal(LoadingKeyOf(GameState::Boot)));
    InstallationComplete.raise();
}

void GameStateManager::PushState(GameState state, StateScope& scope)
{
    // Pushed before the signal, so listeners already find the new state on top. _changingScene is
    // still empty for Boot and the first scene.
    _stack.push_back({state, &scope, _changingScene});
    _signalBus->Fire(StatePushSignal(StateInfo(_stack.back())));
}

void GameStateManager::PopState(const StateScope& scope)
{
    // A scope that failed before its push is not on top, so disposing it must not take Boot off
    // the stack.
    if (_stack.empty() || !(_stack.back().Scope == &scope))
        return;
    const StateInfo last = std::move(_stack.back());
    // Popped before the signal, so listeners see the state beneath as the current one.
    _stack.pop_back();
    try {
        _signalBus->Fire(StatePopSignal(last));
    } catch (...) {
        logException("leaving " + textOf(last.State)); // the rest of the state has to end all the same
    }
}

// --------------------------------------------------------------------------------------------------- change of scene

void GameStateManager::BeginChange(const std::string& scene, bool dispose)
{
    // The flag covers the time until the scene is loaded, and the key the time until its state
    // runs and hides it. Together they refuse a second change for the whole way.
    if (_isChangingScene || LoadingScreenBehaviour::Instance()->IsKeyShown(LOADING_KEY))
        throw std::logic_error("Already changing scene!");
    // With Boot on top, disposing would end the services that every scene builds upon.
    if (dispose && CurrentState() == GameState::Boot)
        throw std::logic_error("Unable to change to " + scene + ": the first scene has not started yet.");
    _isChangingScene = true;
}

void GameStateManager::ChangeScene(std::string scene)
{
    ChangeScene(std::move(scene), true);
}

void GameStateManager::ChangeScene(std::string scene, bool dispose)
{
    BeginChange(scene, dispose);
    Logger::Log(Channel::Architecture, "Scene {0} is next", {scene});
    _changingScene = std::move(scene);
    initializationTotal = initializationCount = 0;
    // The old state is ended only in the callback that the signal carries, not before the loading
    // screen has been asked for.
    _signalBus->Fire(ShowLoadingSignal(LOADING_KEY, [this, dispose] {
        if (dispose)
            DisposeCurrentState();
        Load().detach();
    }));
}

void GameStateManager::DisposeCurrentState()
{
    try {
        // The scope pops itself from the stack while it is disposed, so listeners of
        // OnStateDisposed find the state beneath.
        CurrentScope().Dispose();
        OnStateDisposed.raise();
    } catch (...) {
        logException(object().name); // whoever failed to hear of it does not keep the player here
    }
}

void GameStateManager::EndWithState(Object& object)
{
    OnStateDisposed.connect(object, [&object] { object.destroyNow(); });
}

void GameStateManager::ReloadCurrentScene()
{
    // Copied, because the name is needed after the scene's state has been disposed.
    const std::string scene = the<Scenes>().current().name;
    BeginChange(scene, true);
    _signalBus->Fire(ShowLoadingSignal(RELOADING_KEY, [this, scene] {
        DisposeCurrentState();
        // ChangeScene claims the flag itself and would throw if it were still set. It gets `false`
        // because the state is already disposed and Boot may be on top.
        _isChangingScene = false;
        ChangeScene(scene, false);
        // Hidden only after ChangeScene has asked for LOADING_KEY, so one of the two keys is
        // requested throughout.
        _signalBus->Fire(HideLoadingSignal(RELOADING_KEY));
    }));
}

Task<> GameStateManager::Load()
{
    try {
        co_await the<Scenes>().load(_changingScene);
    } catch (...) {
        ReportFailure(); // the old state has ended, so the loading screen stays and shows the code
    }
    // Cleared after a failure too, but LOADING_KEY is then still shown, so BeginChange goes on
    // refusing.
    _isChangingScene = false;
}

float GameStateManager::GetSceneLoadingProgress() const
{
    return the<Scenes>().progress();
}

} // namespace nightlatch
