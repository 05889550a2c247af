#include "GraphUtils/Input/InputUnits.h"

#include "Architecture/Input/IInput.h"
#include "engine/core/frame.h"

#include <cmath>

namespace nightlatch {

namespace {

int ActionOf(const InputPlayer& player, const std::string& nameOrNumber)
{
    for (const InputAction& action : player.actions)
        if (action.name == nameOrNumber || std::to_string(action.id) == nameOrNumber)
            return action.id;
    throw std::invalid_argument("there is no input action " + nameOrNumber);
}

bool Happens(InputActionEventType type, const InputPlayer& player, int action)
{
    constexpr float half = 0.5f;
    switch (type) {
    case InputActionEventType::Button:
        return player.wentDown(action) || player.negativeWentDown(action);
    case InputActionEventType::ButtonPositiveAxis:
        return player.wentDown(action);
    case InputActionEventType::ButtonNegativeAxis:
        return player.negativeWentDown(action);
    case InputActionEventType::AxisValue:
        return std::abs(player.axis(action)) > half;
    case InputActionEventType::AxisPositiveValue:
        return player.axis(action) > half;
    case InputActionEventType::AxisNegativeValue:
        return player.axis(action) < -half;
    }
    return false;
}

} // namespace

Value GetInputUnit::read(Flow&, const ValueOutput&) const
{
    return Inject<IInput>().player();
}

Task<const ControlOutput*> WaitForInputUnit::AwaitCoroutine(Flow&) const
{
    if (actionId.empty())
        co_return &exit;
    const InputPlayer& player = *Inject<IInput>().player();
    const int action = ActionOf(player, actionId);
    const auto happens = [&] { return Happens(eventType, player, action); };
    co_await until(happens);
    co_return &exit;
}

void WaitForInputUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Wait For Input"});
    d.authored(NAMED(actionId, eventType));
}

} // namespace nightlatch
