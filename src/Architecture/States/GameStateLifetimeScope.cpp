/*
 * Takes a scene from its creation to a running state and ends it again. onCreated holds the scene
 * back, then Initialize, at once or when Boot is installed, fills the container, injects and
 * pushes the state. Start awaits the lifetimes, and GoLive lets the scene run. Callbacks and
 * awaits in between may dispose the state or destroy behaviours, which is why later steps keep
 * testing _wasDisposed and the Refs.
 */
#include "Architecture/States/GameStateLifetimeScope.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/ILifetime.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Architecture/States/LoadingSignals.h"
#include "Architecture/States/LocalLifetimeScope.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/scene/scenes.h"

#include <bit>
#include <stdexcept>

namespace nightlatch {

namespace {

/// The others are the business of their local scope alone.
bool TakesPart(const Class& type)
{
    // A type marked AutoSceneBind takes part even if it is no behaviour or is marked for local
    // scopes as well.
    return type.mark<AutoSceneBind>() || (IsBehaviour(type) && !type.mark<AutoLocalSceneBind>());
}

int ExecutionOrderOf(const Component& component)
{
    const ExecutionOrder* const order = component.type().mark<ExecutionOrder>();
    // Without a mark the order is 0, so a negative value sorts before unmarked behaviours and a
    // positive one after them.
    return order ? order->value : 0;
}

} // namespace

void GameStateLifetimeScope::describe(Description& d)
{
    StateScope::describe(d);
    d.authored(NAMED(targetGameState, autoSceneBind));
    d.mark(ExecutionOrder{-2147483608}); // before the behaviours of its scene
}

void GameStateLifetimeScope::onCreated()
{
    // Counts the bits as unsigned, since All is -1 and has 32 of them. None has 0 and
    // walkingStates (4 | 8 | 16) has 3, so these are refused; City, being 4, has one and passes.
    if (std::popcount(std::uint32_t(targetGameState)) != 1)
        throw std::logic_error(
            "You need to make sure that GameStateLifetimeScope has only ONE state selected. Currently = " +
            textOf(targetGameState) + " Objet Name: " + object().name);
    HoldBack();
    GameStateManager& manager = *GameStateManager::Instance();
    // The first scene can be created while the services of Boot are still starting; it then waits
    // for the event.
    if (manager.IsInstalled())
        Initialize();
    else
        manager.InstallationComplete.connect(*this, [this] { Initialize(); });
}

void GameStateLifetimeScope::HoldBack()
{
    for (const auto& top : object().scene()->objects())
        for (Component* const component : top->allBelow<Component>()) {
            if (auto* const scope = dynamic_cast<LocalLifetimeScope*>(component)) {
                // The flag is noted before the object is switched off, because GoLive restores it.
                _localScopes.push_back({scope, scope->object().isActive()});
                scope->object().setActive(false);
            } else if (component != this && TakesPart(component->type())) {
                // Behaviours below a local scope are only listed and not disabled, since the
                // scope's inactive object holds them back already.
                const bool isLocal = component->object().findAbove<LocalLifetimeScope>();
                (isLocal ? _localBehaviours : _behaviours).push_back(component);
            }
        }
    // Stable, so behaviours of equal order keep their order in the scene.
    std::stable_sort(_behaviours.begin(), _behaviours.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
        return ExecutionOrderOf(*a) < ExecutionOrderOf(*b);
    });
    for (const Ref<Component>& behaviour : _behaviours)
        if (behaviour->isEnabled())
            behaviour->setEnabled(false);
        else
            _switchedOff.push_back(behaviour);
}

void GameStateLifetimeScope::Initialize()
{
    GameStateManager& manager = *GameStateManager::Instance();
    // Read before the push, while the top of the stack is still the state that this one builds
    // upon.
    const Scope& outer = *manager.CurrentContainer();
    const std::size_t count = _behaviours.size() + _localBehaviours.size();
    Logger::Log(Channel::Architecture, "{0} takes over {1} with {2} behaviours",
                {textOf(targetGameState), object().scene()->name, std::to_string(count)});
    // These are the keys that HideLoading has to take back. A change of scene has already shown
    // LOADING_KEY, so this state hides it together with its own.
    _loadingKeys = {GameStateManager::LoadingKeyOf(targetGameState)};
    if (LoadingScreenBehaviour::Instance()->IsKeyShown(GameStateManager::LOADING_KEY)) // but not for the first scene
        _loadingKeys.push_back(GameStateManager::LOADING_KEY);
    outer.get<SignalBus>().Fire(ShowLoadingSignal(_loadingKeys[0]));
    // Behaviours are offered before the container is completed, and injection needs it complete.
    // The push comes last, so a failure before it leaves the stack as it was.
    try {
        Configure(targetGameState, &outer);
        OfferBehaviours();
        CompleteContainer();
        Inject();
        manager.PushState(targetGameState, *this);
    } catch (...) {
        ReportFailure(); // and the loading screen stays
        return;
    }
    // The short switching on lets them be created with their services injected but before the
    // lifetimes start. Those that the scene had switched off go through it too.
    for (const Ref<Component>& behaviour : _behaviours)
        if (behaviour && !_wasDisposed) { // one of them may leave the scene
            behaviour->setEnabled(true);
            behaviour->setEnabled(false);
        }
    Start().detach();
}

void GameStateLifetimeScope::OfferBehaviours()
{
    for (const auto* const behaviours : {&_behaviours, &_localBehaviours})
        for (const Ref<Component>& behaviour : *behaviours) {
            if (!behaviour)
                continue;
            if (auto* const lifetime = dynamic_cast<ILifetime*>(behaviour.get()))
                _lifetimeState.Add(*lifetime);
            const AutoSceneBind* const binding = behaviour->type().mark<AutoSceneBind>();
            // The mark may come from a base class. It counts only where the type itself declares
            // it, so a subclass is not offered through its parent's mark. Switching autoSceneBind
            // off stops the offering, but lifetimes are still added.
            if (binding && binding->declaringClass == behaviour->type().id && autoSceneBind)
                _container->add(behaviour.get(), Scope::As(binding->BindingMode), *behaviour);
            if (behaviours == &_behaviours)
                _lifetimeState.RegisterSignalAttributes(*behaviour);
        }
}

void GameStateLifetimeScope::Inject()
{
    _lifetimeBinder.InjectServices(*_container);
    for (const Ref<Component>& behaviour : _behaviours)
        if (behaviour)
            _container->inject(behaviour.get());
    // Only a std::runtime_error is passed over here; anything else reaches Initialize and fails
    // the state.
    for (const Ref<Component>& behaviour : _localBehaviours)
        if (behaviour)
            try {
                _container->inject(behaviour.get());
            } catch (const std::runtime_error&) {
                // It needs something of its local scope, and gets everything from there.
            }
}

Task<> GameStateLifetimeScope::Start()
{
    const std::string name = textOf(targetGameState);
    SignalBus& signalBus = _container->get<SignalBus>();
    // The lifetimes among the behaviours start after the services, so they can rely on services
    // that already run.
    co_await _lifetimeBinder.Initialize(name, signalBus);
    co_await _lifetimeState.Initialize("The scene of " + name, signalBus);
    co_await nextFrame(); // services may be that quick that graphs and the like are not awake yet
    if (!_wasDisposed)
        GoLive();
}

void GameStateLifetimeScope::GoLive()
{
    // Local scopes come first, so behaviours enabled below meet them already built. A scope whose
    // Build returns false stays inactive. The list is moved out because activating an object may
    // end the state.
    for (const auto& [scope, wasActive] : std::exchange(_localScopes, {}))
        if (scope && !_wasDisposed && scope->Build(*_container, _lifetimeState))
            scope->object().setActive(wasActive);
    for (const Ref<Component>& behaviour : _behaviours)
        if (behaviour && !_wasDisposed && std::ranges::find(_switchedOff, behaviour) == _switchedOff.end())
            behaviour->setEnabled(true);
    // Dispose has hidden the loading screen by then, and nobody should hear that an ended state
    // runs.
    if (_wasDisposed)
        return;

    Logger::Log(Channel::Architecture, "{0} runs", {textOf(targetGameState)});
    // A listener that throws is logged, so the loading screen goes all the same.
    try {
        GameStateManager::Instance()->OnStateInitialized.raise();
    } catch (...) {
        logException(textOf(targetGameState));
    }
    HideLoading();
}

void GameStateLifetimeScope::HideLoading()
{
    // Taking the keys out lets both GoLive and Dispose call this, while each key is hidden once.
    for (const std::string& key : std::exchange(_loadingKeys, {}))
        _container->get<SignalBus>().Fire(HideLoadingSignal(key));
}

void GameStateLifetimeScope::Dispose()
{
    // A change of scene disposes the state, and onDestroyed calls again later. The flag is set
    // first, so a call from within the steps below returns at once too.
    if (std::exchange(_wasDisposed, true))
        return;
    // The reverse of Start: the behaviours stop while the services they use still run.
    _lifetimeState.Dispose();
    _lifetimeBinder.Dispose();
    if (GameStateManager* const manager = GameStateManager::Instance())
        manager->PopState(*this);
    // A scene left before Initialize has no container, and no keys to hide either.
    if (_container)
        HideLoading(); // it was left before it ran
}

} // namespace nightlatch
