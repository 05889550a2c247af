/*
 * Lets graphs query input through helper objects, or wait until an action happens. GetInputUnit
 * makes a new helper for each read. WaitForInputUnit resolves its action once and then checks
 * Happens until it holds.
 */
#include "GraphUtils/Input/InputUnits.h"

#include "GraphUtils/Input/InputHelpers.h"
#include "engine/core/frame.h"

#include <cmath>

namespace nightlatch {

namespace {

bool Happens(InputActionEventType type, const InputPlayer& player, int action)
{
    // The limit itself does not count: an axis at 0.5 is not enough, while -0.6 satisfies both
    // AxisValue and AxisNegativeValue.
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

void GetInputUnit::define(Ports& ports)
{
    ports.add(player, "player");
    ports.add(controllerHelper, "controllerHelper");
    ports.add(mapHelper, "mapHelper");
}

Value GetInputUnit::read(Flow&, const ValueOutput& output) const
{
    // Outputs are told apart by address. This one needs no player, so it is answered before the
    // player is fetched.
    if (&output == &controllerHelper)
        return Value::share(std::make_shared<ControllerHelper>());
    InputPlayer* const who = Inject<IInput>().player();
    return &output == &player ? Value::share(std::make_shared<PlayerHelper>(who))
                              : Value::share(std::make_shared<MapHelper>(who));
}

Task<const ControlOutput*> WaitForInputUnit::AwaitCoroutine(Flow&) const
{
    // Leaves before ActionOf, which throws for an action it cannot find.
    if (actionId.empty())
        co_return &exit;
    const InputPlayer& player = *Inject<IInput>().player();
    const int action = ActionOf(player, actionId).id;
    // Captures by reference, which holds because the locals live in the coroutine for as long as
    // it waits.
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
