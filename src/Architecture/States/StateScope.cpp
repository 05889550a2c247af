#include "Architecture/States/StateScope.h"

#include "engine/core/enums.h"
#include "engine/scene/object.h"

namespace nightlatch {

StateScope::StateScope() = default;
StateScope::~StateScope() = default;

void StateScope::Configure(GameState state, const Scope* outer, std::vector<std::unique_ptr<IInstaller>> installers)
{
    _container = std::make_unique<Scope>(textOf(state), outer);
    _ownInstallers = std::move(installers);
    for (const auto& installer : _ownInstallers)
        _installers.push_back(installer.get());
    for (IInstaller* const installer : object().allBelow<IInstaller>())
        _installers.push_back(installer);
    for (IInstaller* const installer : _installers)
        installer->Install(*_container);
    _lifetimeBinder.CreateServices(state, *_container);
}

void StateScope::CompleteContainer()
{
    for (IInstaller* const installer : std::exchange(_installers, {}))
        installer->OnContainerBuilt(*_container);
}

} // namespace nightlatch
