/*
 * Answers a lock minigame from a plain map of tool counts, which a test fills and reads directly.
 * Opening a lock only clears its isLocked flag, whatever the counter type, and leaving the
 * minigame only raises a counter.
 */
#pragma once

#include "tests/src/Game/TestAudio.h"

#include "Backend/Config/IConfigProvider.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"

namespace nightlatch {

/// All that a lock needs from the game.
struct Burglar final : TestAudio, IOpenableManager, IMinigameManager, IConfigProvider
{
    ReadOnlyProperty<int> GetUsableCounter(ToolType tool) override { return tools[tool]; }
    bool HasUsable(ToolType tool) override { return tools[tool].get() > 0; }
    // All or nothing: with 2 picks and a count of 3 it returns false and the 2 stay.
    bool DestroyUsablde(ToolType tool, int count) override
    {
        if (tools[tool].get() < count)
            return false;
        tools[tool].set(tools[tool].get() - count);
        return true;
    }
    void OpenLock(Openable& openable, CounterType) override { openable.isLocked.set(false); }
    ModelPtr<Openable> GetOpenable(Vec3i, Openable&) override { return nullptr; }
    void Launch(Minigame, const Owner&, std::function<void(IOpenableMinigame&)>) override {}
    void Exit() override { ++exits; }
    Minigame FindMinigame(const std::string&) const override { return Minigame::None; }
    std::vector<std::string> GetKeysByPrefix(std::string_view) const override { return {}; }
    const Value& GetValue(std::string_view) const override { return none; }
    void describe(Description&) {}

    std::map<ToolType, Property<int>> tools;
    int exits = 0;
    // The one answer to any configuration key; a test may replace it before the game reads it.
    Value none;
};

} // namespace nightlatch
