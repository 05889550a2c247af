/*
 * Loads the action table at the start, then answers from it who plays and which keys belong to an
 * action. Both lookups end in the one by id.
 */
#include "Architecture/Input/MappedInputPlayerProvider.h"

#include "Architecture/States/Binding.h"
#include "engine/assets/kinds.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <limits>

namespace nightlatch {

void MappedInputPlayerProvider::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    // Two above the smallest int, the order that MobileInput has.
    d.mark(Order{std::numeric_limits<int>::min() + 2});
    d.authored(NAMED(playerName));
}

Task<> MappedInputPlayerProvider::Initialize()
{
    constexpr const char* address = "input/actions";
    // A missing table is only logged, and the start goes on.
    if (const Asset<Value> actions = loadAssetNow<Value>(address))
        the<Actions>().load(*actions, address);
    else
        logWarning("Nobody can play: there is no content/input/actions.json");
    return doneTask();
}

InputPlayer* MappedInputPlayerProvider::player()
{
    return the<Actions>().player(playerName);
}

ActionBinding MappedInputPlayerProvider::GetActionBinding(int actionId, bool skipDisabled) const
{
    ActionBinding binding;
    binding.action = the<Actions>().action(actionId);
    if (!binding.action)
        return binding;
    // The first map to come keeps the place; later ones change nothing.
    const auto take = [](ActionBinding::Key& key, const ElementMap& map) {
        if (!key.map)
            key.map = map;
    };
    for (const ElementMap& map : binding.action->bindings) {
        if (skipDisabled && !map.isEnabled)
            continue;
        // The button key ignores the sign. With W positive, S negative and Up positive, in this
        // order, keyButton and keyAxisPositive get W, keyAxisNegative gets S, and Up is passed
        // over.
        take(binding.keyButton, map);
        take(map.isNegative ? binding.keyAxisNegative : binding.keyAxisPositive, map);
    }
    return binding;
}

ActionBinding MappedInputPlayerProvider::GetActionBinding(std::string_view actionName, bool skipDisabled) const
{
    const InputAction* action = the<Actions>().action(actionName);
    // An unknown name gives an empty binding, as an unknown id does.
    return action ? GetActionBinding(action->id, skipDisabled) : ActionBinding();
}

} // namespace nightlatch
