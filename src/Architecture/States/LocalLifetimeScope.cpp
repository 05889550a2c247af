/*
 * Builds a container for one object and its parts, nested in that of the nearest local scope above
 * or else in the state's. Installers and marked components are offered first, then the parts are
 * injected, and only then do they hear signals. Outer scopes have to be built before inner ones,
 * because an inner one takes the container of the outer as its parent.
 */
#include "Architecture/States/LocalLifetimeScope.h"

#include "Architecture/Base/IInstaller.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/StateLifetime.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

namespace nightlatch {

// Goes depth first and leaves out a child with a scope of its own, along with all below it. The
// starting object itself is not tested, so a scope can pass its own object.
void LocalLifetimeScope::ForEachPart(const Object& object, Callback<Component&> show)
{
    for (const auto& component : object.components())
        show(*component);
    for (const auto& child : object.children())
        if (!child->find<LocalLifetimeScope>())
            ForEachPart(*child, show);
}

bool LocalLifetimeScope::Build(const Scope& state, StateLifetime& lifetime)
{
    // The search begins at the parent, so that this scope does not find itself.
    const Object* const parent = object().parent();
    const LocalLifetimeScope* const around = parent ? parent->findAbove<LocalLifetimeScope>() : nullptr;
    if (around && !around->Container()) {
        logError("WTH: " + around->object().name + " was not built?!", object().name);
        return false;
    }
    try {
        Build(around ? *around->Container() : state);
    } catch (...) {
        logException(object().name);
        // Without a container, scopes inside this one fail at the check above instead of using a
        // half-built one.
        _container.reset();
        return false;
    }
    ForEachPart(object(), [&](Component& part) {
        // Each part is registered twice: with the lifetime for the state's signals, and with the
        // local bus for those of this scope.
        lifetime.RegisterSignalAttributes(part);
        _signalBus.SubscribeHandlers(part, *this);
    });
    return true;
}

void LocalLifetimeScope::Build(const Scope& outer)
{
    _container = std::make_unique<Scope>(object().name, &outer);
    _container->addAs(_signalBus);
    std::vector<IInstaller*> installers;
    ForEachPart(object(), [&](Component& part) {
        if (auto* const installer = dynamic_cast<IInstaller*>(&part))
            installers.push_back(installer);
    });
    for (IInstaller* const installer : installers)
        installer->Install(*_container);

    std::vector<Component*> bound;
    for (Component* const component : object().allBelow<Component>())
        if (component->type().mark<AutoLocalSceneBind>())
            bound.push_back(component);
    // Components of equal order stay as they were found: orders 5, 0, 5 become 0, 5, 5 with both
    // fives in their old sequence.
    std::stable_sort(bound.begin(), bound.end(),
                     [](const Component* a, const Component* b) { return a->type().order() < b->type().order(); });
    for (Component* const component : bound)
        for (const AutoLocalSceneBind* const binding : component->type().allMarks<AutoLocalSceneBind>())
            _container->add(component, Scope::As(binding->BindingMode), *component, binding->declaringClass);

    for (IInstaller* const installer : installers)
        installer->OnContainerBuilt(*_container);
    // Injection comes last, so that a part can get any other one, whichever was added first.
    ForEachPart(object(), [&](Component& part) { _container->inject(&part); });
}

} // namespace nightlatch
