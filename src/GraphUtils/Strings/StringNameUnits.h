#pragma once

#include "Data/Utility/StringName.h"
#include "engine/graph/unit.h"

/// Names of things, in graphs. They are texts there: "Safe" for a known name and "=Safe" for a custom one.
namespace nightlatch {

/// { "String Name": "Safe" }
class StringNameUnit final : public Unit
{
public:
    StringName data;
    bool outputAsStringValue = false; // without the sign that tells a custom name
    ValueInput customInput;           // the name itself, if `data` is a custom one
    ValueOutput output;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

/// A value for each name: { "Select On String Name": ["Safe", "Door"], "selector": "{id}", "Safe": 3, "Door": 1,
/// "default": 0 }
class SelectOnStringNameUnit final : public Unit
{
public:
    std::vector<StringName> list;
    ValueInput selector, otherwise;
    std::vector<ValueInput> values;
    ValueOutput selection;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

/// Steps for each name: { "Switch On String Name": ["Safe"], "selector": "{id}", "Safe": [...], "default": [...] }
class SwitchOnStringNameUnit final : public Unit
{
public:
    std::vector<StringName> list;
    ControlInput in;
    ValueInput selector;
    std::vector<ControlOutput> steps;
    ControlOutput otherwise;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override;
    void describe(Description& d);
};

} // namespace nightlatch
