/*
 * Builds the root of the program from its template and brings the services of Boot to life. The
 * order matters: objects below the root are put to sleep, singletons are made, the container is
 * completed, components are injected, and only then do the sleepers wake. Starting the services
 * goes on as a detached task, which reports to the GameStateManager when it is done.
 */
#include "Architecture/Base/ProjectLifetimeScope.h"

#include "Architecture/Base/IInstaller.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Current.h"
#include "Architecture/States/GameStateManager.h"
#include "Utils/Logger.h"
#include "engine/scene/scenes.h"

#include <stdexcept>

namespace nightlatch {

namespace {

Object& Clone(const std::string& prefab, Object* parent, bool isActive)
{
    return createFrom(Value::Map{{"template", prefab}}, ProjectLifetimeScope::ProjectContextName, parent, isActive);
}

} // namespace

void ProjectLifetimeScope::describe(Description& d)
{
    StateScope::describe(d);
    d.authored(NAMED(singletonPrefabs));
}

ProjectLifetimeScope* ProjectLifetimeScope::Instance()
{
    return Current<ProjectLifetimeScope>::Get();
}

void ProjectLifetimeScope::OnRuntimeInitialize()
{
    if (Instance())
        return;
    // Made inactive, so that Initialize() can put the objects below to sleep before the root is
    // switched on.
    Object& root = Clone(PrefabPath, nullptr, false);
    root.name = ProjectContextName;
    root.surviveSceneLoads();
    auto* const scope = root.find<ProjectLifetimeScope>();
    if (!scope)
        throw std::logic_error("Found object doesn't have LifetimeScope component!");
    // Set before Initialize(), so that Instance() already answers for code that runs during it.
    Current<ProjectLifetimeScope>::Set(*scope);
    scope->Initialize();
}

void ProjectLifetimeScope::Initialize()
{
    // What is below the root sleeps until it is injected.
    std::vector<Ref<Object>> sleeping;
    for (const Component* const component : object().allBelow<Component>())
        if (Object& each = component->object(); &each != &object()) {
            // An object with several components is listed several times, which only repeats the
            // same setActive().
            each.setActive(false);
            sleeping.push_back(&each);
        }
    object().setActive(true);
    // Made after the sleepers were gathered, so these are not among them and are active before
    // they are injected.
    for (const std::string& prefab : singletonPrefabs) {
        Logger::Log(Channel::Architecture, "{0} makes {1}", {object().name, prefab});
        Clone(prefab, &object(), true);
    }
    // Has to exist before the installers run: GraphSignalPropagator::Install() uses the instance
    // without asking.
    GameStateManager* const manager = GameStateManager::Instance();
    if (!manager)
        throw std::logic_error("no singleton prefab has a GameStateManager");

    std::vector<std::unique_ptr<IInstaller>> installers;
    for (const Class* const type : the<Types>().allOf<IInstaller>())
        if (type->mark<InstallWithProjectContext>())
            installers.push_back(the<Types>().make<IInstaller>(type->name));
    Configure(GameState::Boot, nullptr, std::move(installers));
    CompleteContainer();

    SignalBus& signalBus = _container->get<SignalBus>();
    manager->Initialize(signalBus, *this);
    // Goes through the tree anew, so the components of the singletons are injected as well.
    for (Component* const component : object().allBelow<Component>())
        _container->inject(component);
    for (Component* const component : object().allBelow<Component>())
        _lifetimeBinder.RegisterSignalAttributes(*component);
    _lifetimeBinder.InjectServices(*_container);
    // A reference is empty if its object has gone in the meantime.
    for (const Ref<Object>& each : sleeping)
        if (each)
            each->setActive(true);
    Start().detach();
}

Task<> ProjectLifetimeScope::Start()
{
    // OnInstallationComplete() must wait for this, as it tells the manager that the services of
    // Boot have started.
    co_await _lifetimeBinder.Initialize("Boot", _container->get<SignalBus>());
    Logger::Log(Channel::Architecture, "Boot runs");
    GameStateManager::Instance()->OnInstallationComplete();
}

} // namespace nightlatch
