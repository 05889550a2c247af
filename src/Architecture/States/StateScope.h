#pragma once

#include "Architecture/Base/IInstaller.h"
#include "Architecture/States/StateLifetime.h"
#include "Utils/Engine.h"
#include "engine/scene/component.h"
#include "engine/scope/scope.h"

namespace nightlatch {

/// What runs while a state does, and where the services and behaviours of that state are found.
class StateScope : public Component
{
public:
    StateScope();
    ~StateScope() override;

    const Scope& Container() const { return *_container; }
    /// Where objects that come later join the state: their signals, and lifetimes of their own.
    virtual StateLifetime& Lifetime() = 0;
    /// Stops everything, once. What was made stays until the scope's object is destroyed: the objects of the scene may
    /// use it.
    virtual void Dispose() = 0;

    Owner* FindService(std::string_view className) const { return _lifetimeBinder.FindService(className); }

protected:
    /// Makes the container with what the installers offer, these and those below the scope's object, and the state's
    /// services.
    void Configure(GameState state, const Scope* outer, std::vector<std::unique_ptr<IInstaller>> installers = {});
    /// Once everything is offered.
    void CompleteContainer();

    std::unique_ptr<Scope> _container;

private:
    std::vector<std::unique_ptr<IInstaller>> _ownInstallers; // they own what they offer
    std::vector<IInstaller*> _installers;

protected:
    StateLifetime _lifetimeBinder; // of the state's services
};

} // namespace nightlatch
