#pragma once

#include "Database/LocalizedThing.h"
#include "engine/graph/unit.h"

namespace nightlatch {

/// A text for the player, with texts and numbers that it uses:
///
///     { "Localized Thing": "Tutorial.locks", "paramCount": 1, "Param Name 0": "count", "Param Value 0": "{locks}" }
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
