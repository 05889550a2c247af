/*
 * Fills the container of a state in two steps. Configure() runs the installers, those passed in
 * before those in the scene, and then creates the services; CompleteContainer() tells the same
 * installers that all is offered. Derived scopes can offer more between the two calls.
 */
#include "Architecture/States/StateScope.h"

#include "Utils/Logger.h"
#include "engine/core/types.h"
#include "engine/scene/object.h"

namespace nightlatch {

StateScope::StateScope() = default;
StateScope::~StateScope() = default;

void StateScope::Configure(GameState state, const Scope* outer, std::vector<std::unique_ptr<IInstaller>> installers)
{
    _container = std::make_unique<Scope>(textOf(state), outer);
    _container->addAs(*_container); // for services that make others
    _ownInstallers = std::move(installers);
    for (const auto& installer : _ownInstallers)
        _installers.push_back(installer.get());
    for (IInstaller* const installer : object().allBelow<IInstaller>())
        _installers.push_back(installer);
    for (IInstaller* const installer : _installers) {
        Logger::Log(Channel::Architecture, "{0} runs {1}", {_container->name, classOfObject(*installer).name});
        installer->Install(*_container);
    }
    _lifetimeBinder.CreateServices(state, *_container);
}

void StateScope::CompleteContainer()
{
    // The list is emptied here, so a second call would notify nobody.
    for (IInstaller* const installer : std::exchange(_installers, {}))
        installer->OnContainerBuilt(*_container);
}

} // namespace nightlatch
