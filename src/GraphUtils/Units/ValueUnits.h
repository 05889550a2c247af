#pragma once

#include "Utils/Engine.h"
#include "engine/graph/unit.h"

/// Lists and properties in graphs.
namespace nightlatch {

/// { "Create List Ex": 2, "0": "{lamp}", "1": "{door}" }: the same as ["{lamp}", "{door}"]
class CreateListEx final : public Unit
{
public:
    int elements = 0;
    std::vector<ValueInput> inputs;
    ValueOutput output;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

/// { "Get Item Ex": "{player.skills}", "index": 2 }: none beyond the end
class GetItemEx final : public Unit
{
public:
    ValueInput collection, index;
    ValueOutput item;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Get Item Ex"}); }
};

/// What stands behind something that has a Value or a Model; other things are not changed by it.
class PropertyGetUnit final : public Unit
{
public:
    ValueInput property;
    ValueOutput value;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Get Property Value"}); }
};

/// { "Set Property Value": "{car.speed}", "Value": 3 }: the same as "car.speed = 3"
class PropertySetUnit final : public ActionUnit
{
public:
    ValueInput property, value;

    void define(Ports& ports) override;
    void act(Flow& flow) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Set Property Value", "Property"}); }
};

} // namespace nightlatch
