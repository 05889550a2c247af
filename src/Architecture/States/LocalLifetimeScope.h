#pragma once

#include "Architecture/Signal/SignalBus.h"
#include "Utils/Engine.h"
#include "engine/scene/component.h"
#include "engine/scope/scope.h"

namespace nightlatch {

class StateLifetime;

/// Makes an object with all below it a small world of its own: a door, an item, a car. Its parts with the mark
/// AutoLocalSceneBind are found by each other, and by nobody outside; so is its LocalSignalBus. A house with doors has
/// scopes within a scope.
class LocalLifetimeScope final : public Component
{
public:
    /// None until it is built.
    const Scope* Container() const { return _container.get(); }

    /// Once those around it are built. It is injected from them, or from `state` if there are none; its own parts are
    /// injected and hear signals through `lifetime`. False, after a message, if that fails.
    bool Build(const Scope& state, StateLifetime& lifetime);

    /// Shows the components on the object and below it, without those that belong to a local scope within.
    static void ForEachPart(const Object& object, Callback<Component&> show);

    void describe(Description& d) { Component::describe(d); }

private:
    void Build(const Scope& outer);
    LocalSignalBus _signalBus;
    std::unique_ptr<Scope> _container;
};

} // namespace nightlatch
