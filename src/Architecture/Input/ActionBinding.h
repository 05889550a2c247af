#pragma once

#include "Utils/Engine.h"
#include "engine/input/actions.h"

#include <optional>

namespace nightlatch {

/// Which keys do an action, and what they are called, for hints on the screen.
struct ActionBinding
{
    struct Key
    {
        std::optional<ElementMap> map;

        bool isValid() const { return map.has_value(); }
        ControllerType controllerType() const { return map->controller; }

        /// "L SHIFT+A"
        std::string GetFullFriendlyName() const;
        /// "CTRL+ALT", or "CTRL+ALT+"; empty without modifiers.
        std::string GetModiffiersPrefix(bool withEndingPlus) const;
        std::string GetModiffierName(Modifier modifier) const;
    };

    const InputAction* action = nullptr; // none when there is no such action
    Key keyButton;                       // the first of its keys
    Key keyAxisNegative, keyAxisPositive;

    InputAction::Type type() const { return action->type; }

    static std::string GetFriendlyKeyCodeName(engine::Key key);
};

} // namespace nightlatch
