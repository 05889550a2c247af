#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Holds parts back that belong to no state by themselves, until the object's services are there.
class DelayedArchitectureActivator final : public ArchitectureBehaviour
{
public:
    std::vector<Ref<Component>> components;

    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.authored(NAMED(components));
        d.mark(ExecutionOrder{-1}); // before the others are created
    }

protected:
    void onCreated() override { Switch(false); }
    void onStarted() override { Switch(true); }

private:
    void Switch(bool isOn)
    {
        for (const Ref<Component>& component : components)
            if (component)
                component->setEnabled(isOn);
    }
};

/// Lets designers' events switch its object.
class SimpleObjectActivator final : public Component
{
public:
    void Activate() { object().setActive(true); }
    void Deactivate() { object().setActive(false); }

    void describe(Description& d)
    {
        Component::describe(d);
        d.operation<&SimpleObjectActivator::Activate>();
        d.operation<&SimpleObjectActivator::Deactivate>();
    }
};

} // namespace nightlatch
