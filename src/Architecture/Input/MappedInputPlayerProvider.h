#pragma once

#include "Architecture/Input/IInput.h"
#include "Architecture/States/ILifetime.h"

namespace nightlatch {

/// Reads the actions of the game when it starts, and knows who plays.
class MappedInputPlayerProvider final : public Owner, public IInput, public ILifetime
{
public:
    std::string playerName = "MainPlayer";

    InputPlayer* player() override;
    ActionBinding GetActionBinding(int actionId, bool skipDisabled) const override;
    ActionBinding GetActionBinding(std::string_view actionName, bool skipDisabled) const override;

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
