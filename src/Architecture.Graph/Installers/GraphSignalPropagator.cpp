/*
 * Joins the signal bus and the graph events in both directions. Once the container is built, each
 * signal class without the mark NoGraphInclude gets a subscription that passes its signals to
 * listening graphs, and what a FireSignalUnit triggers is fired on the bus, from where it comes
 * back to graphs like any other signal.
 */
#include "Architecture.Graph/Installers/GraphSignalPropagator.h"

#include "Architecture.Graph/EventUnits/InitializeEvent.h"
#include "Architecture.Graph/EventUnits/SignalEventUnit.h"
#include "Architecture.Graph/Units/FireSignalUnit.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingSignals.h"
#include "engine/scope/scope.h"

#include <limits>

namespace nightlatch {

void GraphSignalPropagator::Install(Scope&)
{
    GameStateManager::Instance()->OnStateInitialized.connect(
        *this, [] { the<GraphEvents>().trigger(InitializeEvent::EVENT_NAME); });
}

void GraphSignalPropagator::OnContainerBuilt(Scope& scope)
{
    SignalBus& bus = scope.get<SignalBus>();
    for (const Class* type : the<Types>().allOf<ISignal>()) {
        if (type->mark<NoGraphInclude>())
            continue;
        bus.Subscribe(*type, *this, [type](const ISignal& signal) {
            if (!the<GraphEvents>().isHeard(SignalEventUnit::EVENT_NAME))
                return;
            // Ends with this call, so a graph that keeps the signal needs a copy, as
            // SignalEventUnit makes with SignalValue().
            const Owner delivery; // graphs see the signal itself for as long as it is delivered
            // The id names the whole class, so the pointer must be to the most derived object; its
            // ISignal part may lie at another address.
            auto* const whole = const_cast<void*>(dynamic_cast<const void*>(&signal));
            the<GraphEvents>().trigger(SignalEventUnit::EVENT_NAME, Value::Reference{whole, type->id, delivery.life()});
        });
    }
    the<GraphEvents>()[FireSignalUnit::EVENT_NAME].connect(*this, [&bus](const Value& fired) {
        const ISignal* const signal = fired.object<ISignal>();
        if (!signal)
            throw std::invalid_argument("this is no signal");
        bus.Fire(*signal);
    });
}

void GraphSignalPropagator::describe(Description& d)
{
    d.mark(InstallWithProjectContext());
    d.mark(Order{std::numeric_limits<int>::max()});
}

} // namespace nightlatch
