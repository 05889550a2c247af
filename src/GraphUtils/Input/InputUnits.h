#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

/// What the player does with his hands, in graphs.
namespace nightlatch {

enum class InputActionEventType {
    Button,             // pressed, in either direction
    ButtonPositiveAxis, // pressed
    ButtonNegativeAxis, // pressed in the other direction
    AxisValue,          // held more than half way, in either direction
    AxisPositiveValue,
    AxisNegativeValue,
};

/// Whoever plays, with what, and its keys. InputHelpers.h has what they answer:
///
///     "values": { "hands": { "Get Input": null } },
///     "steps": [{ "Wait Until": "{hands.player.isHeld('Sprint')}" }]
class GetInputUnit final : public AbstractArchitectureUnit
{
public:
    ValueOutput player, controllerHelper, mapHelper;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput& output) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Get Input"}); }
};

/// { "Wait For Input": "Horizontal", "eventType": "AxisPositiveValue" }
class WaitForInputUnit final : public AbstractArchitectureWaitUnit
{
public:
    std::string actionId; // its name or number; without one there is nothing to wait for
    InputActionEventType eventType = InputActionEventType::Button;

    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

} // namespace nightlatch
