/*
 * Collects the text of each toast in the order they come, and drops its type.
 */
#pragma once

#include "Game/Interfaces/Services/IToastsManager.h"
#include "engine/core/describe.h"

#include <vector>

namespace nightlatch {

struct TestToasts final : engine::Owner, IToastsManager
{
    std::vector<std::string> texts;
    void Custom(const std::string& message, ToastType) override { texts.push_back(message); }
    void describe(engine::Description&) {}
};

} // namespace nightlatch
