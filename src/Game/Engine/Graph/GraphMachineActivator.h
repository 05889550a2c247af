#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/graph/graph_machine.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Holds the graphs on its object and below it back until the services of the state run.
class GraphMachineActivator final : public ArchitectureBehaviour
{
public:
    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.mark(ExecutionOrder{-1}); // before the graphs are enabled
    }

protected:
    void onCreated() override { Switch(false); }
    void onStarted() override { Switch(true); }

private:
    void Switch(bool isOn)
    {
        for (GraphMachine* const machine : object().allBelow<GraphMachine>())
            machine->setEnabled(isOn);
    }
};

} // namespace nightlatch
