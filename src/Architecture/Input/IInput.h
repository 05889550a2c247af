#pragma once

#include "Architecture/Input/ActionBinding.h"

namespace nightlatch {

/// The hands of the one who plays: input->player()->wentDown(InputConsts::Action::Default::Interact).
class IInput
{
public:
    virtual ~IInput() = default;

    /// None until the actions are read; then it stays.
    virtual InputPlayer* player() = 0;

    /// Empty for an action that does not exist.
    virtual ActionBinding GetActionBinding(int actionId, bool skipDisabled = true) const = 0;
    virtual ActionBinding GetActionBinding(std::string_view actionName, bool skipDisabled = true) const = 0;
};

} // namespace nightlatch
