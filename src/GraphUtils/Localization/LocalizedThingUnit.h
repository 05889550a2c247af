#pragma once

#include "Database/LocalizedThing.h"
#include "engine/graph/unit.h"

namespace nightlatch {

/// A text for the player, with values that it uses:
///
///     { "Localized Thing": "Tutorial.take", "paramCount": 1, "Param Name 0": "item", "Param Value 0": "{vase.name}" }
class LocalizedThingUnit final : public Unit
{
public:
    LocalizedThing entry;
    int paramCount = 0;
    std::vector<ValueInput> names, values;
    ValueOutput output;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override; // a new one each time
    void describe(Description& d);
};

} // namespace nightlatch
