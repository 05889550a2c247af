#pragma once

#include "engine/core/frame.h"
#include "engine/graph/unit.h"

/// The steps that every graph needs, whatever the game is about.
namespace engine {

/// { "If": "{isNight}", "then": [...], "else": [...] }
class If final : public Unit
{
public:
    ControlInput in;
    ControlOutput yes, no;
    ValueInput condition;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"If"}); }
};

/// { "Wait": 2.5 }: seconds of the game's time, or of the real one if "real" is true.
class Wait final : public WaitUnit
{
public:
    ValueInput time, real;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Wait"}); }
};

/// { "Wait Until": "{door.isOpen}" }: looks once a frame, and first of all at once.
class WaitUntil final : public WaitUnit
{
public:
    ValueInput condition;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Wait Until"}); }
};

/// { "For Each": "{player.inventoryItems}", "as": "item", "do": [...] }: these steps cannot wait.
class ForEach final : public Unit
{
public:
    ControlInput in;
    ControlOutput body, exit;
    ValueInput list;
    ValueOutput element;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"For Each"}); }
};

/// { "Run Graph": "graphs/common/greet", "Input": "{guest}", "as": "answer" }: goes through the steps of another graph.
class RunGraph final : public WaitUnit
{
public:
    ValueInput graph, input;
    ValueOutput result;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override; // where the flow cannot wait
    void describe(Description& d) { d.mark(UnitTitle{"Run Graph"}); }
};

} // namespace engine
