#include "Architecture.Graph/EventUnits/SignalEventUnit.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "Architecture/States/GameStateManager.h"
#include "engine/graph/graph_events.h"

namespace nightlatch {

namespace {

/// The services of the old scene have ended, those of the next one are not there yet: windows that close now close with
/// the scene.
bool IsBetweenStates()
{
    const GameStateManager* const states = GameStateManager::Instance();
    return states && states->IsChangingScene() && states->CurrentState() == GameState::Boot;
}

} // namespace

void SignalEventUnit::define(Ports& ports)
{
    EventUnit::define(ports);
    ports.add(signal, "signal");
}

void SignalEventUnit::listen(GraphRun& run) const
{
    the<GraphEvents>()[EVENT_NAME].connect(run, [&run, this](const Value& fired) {
        const auto* const held = fired.as<Value::Reference>();
        if (type.type && held && held->type == type.type->id && !IsBetweenStates())
            run.begin(exit, &signal, SignalValue(*fired.object<ISignal>()));
    });
}

void SignalEventUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Signal Event"});
    d.authored(NAMED(type));
}

} // namespace nightlatch
