#pragma once

#include "Utils/Engine.h"
#include "engine/graph/unit.h"

/// Variables by their names, as designers see them in lists.
namespace nightlatch {

enum class ReactiveKind { Global, Saved };

/// { "Get Constant": "SafeCracking/HintCooldown" }: the same as {Constants.SafeCracking.HintCooldown}
class GetConstantUnit final : public Unit
{
public:
    ValueInput name;
    ValueOutput output;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Get Constant"}); }
};

/// { "Set Reactive Variable": "Saved", "name": "Has Finished Tutorial", "input": true }: the same as
/// "Saved.HasFinishedTutorial = true". Where there is no such variable, the flow ends.
class SetReactiveVariableUnit final : public Unit
{
public:
    ReactiveKind kind = ReactiveKind::Global;
    ControlInput assign;
    ControlOutput assigned;
    ValueInput name, input;
    ValueOutput output;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override;
    void describe(Description& d);
};

/// Begins a flow when a variable has another value than in the frame before:
///
///     { "On Reactive Property Changed": "Global", "name": "PoliceState", "as": "police" }
class OnReactivePropertyChanged final : public EventUnit
{
public:
    ReactiveKind kind = ReactiveKind::Global;
    ValueInput name;
    ValueOutput output;

    void define(Ports& ports) override;
    void listen(GraphRun& run) const override;
    void describe(Description& d);
};

} // namespace nightlatch
