#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"
#include "Data/Interactions/InteractionEnums.h"

namespace nightlatch {

/// Until the player has used something of this kind. A filter looks at each time and accepts one, as for signals:
///
///     { "Wait For Interaction": "Openable", "as": "used",
///       "filter": [{ "Accept Awaited Signal": true, "input": "{used.interactionType == 'Break'}" }] }
class WaitForInteractionUnit final : public AbstractArchitectureWaitUnit
{
public:
    InteractionType type = InteractionType::Vehicle;
    ValueOutput name;                            // of the thing in the scene
    ValueOutput model, interactionType, context; // not for training stations and gates
    ControlOutput filter;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput& output) const override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

} // namespace nightlatch
