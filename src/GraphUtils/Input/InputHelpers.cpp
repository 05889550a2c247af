/*
 * Answers graphs' questions about input by resolving an action's name or number through ActionOf
 * and then asking the player or the action's bindings.
 */
#include "GraphUtils/Input/InputHelpers.h"

#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

const InputAction& ActionOf(const InputPlayer& player, const std::string& nameOrNumber)
{
    // The first match wins, by name or by plain decimal id: "7" finds id 7, "07" does not.
    for (const InputAction& action : player.actions)
        if (action.name == nameOrNumber || std::to_string(action.id) == nameOrNumber)
            return action;
    throw std::invalid_argument("there is no input action " + nameOrNumber);
}

void PlayerHelper::describe(Description& d)
{
    d.operation<&PlayerHelper::isHeld, &PlayerHelper::wentDown, &PlayerHelper::wentUp, &PlayerHelper::negativeWentDown,
                &PlayerHelper::axis>();
}

bool ControllerHelper::IsMobile() const
{
    return the<Input>().isMobile;
}

std::string MapHelper::KeyOf(const std::string& action) const
{
    // Disabled bindings and those of other controllers are skipped.
    for (const ElementMap& map : ActionOf(*player, action).bindings)
        if (map.isEnabled && map.controller == ControllerType::Keyboard)
            return ActionBinding::Key{map}.GetFullFriendlyName();
    return {};
}

} // namespace nightlatch
