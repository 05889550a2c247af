#pragma once

#include "Backend/Config/IConfigProvider.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"

namespace nightlatch {

/// All that a lock needs from the game.
struct Burglar final : Owner, IOpenableManager, IMinigameManager, IAudioManager, IConfigProvider
{
    ReadOnlyProperty<int> GetUsableCounter(ToolType tool) override { return tools[tool]; }
    bool HasUsable(ToolType tool) override { return tools[tool].get() > 0; }
    bool DestroyUsablde(ToolType tool, int count) override
    {
        if (tools[tool].get() < count)
            return false;
        tools[tool].set(tools[tool].get() - count);
        return true;
    }
    void OpenLock(Openable& openable, CounterType) override { openable.isLocked.set(false); }
    void Launch(Minigame, const Owner&, std::function<void(IOpenableMinigame&)>) override {}
    void Exit() override { ++exits; }
    void PlayOneShot(AudioChannel, const ModelPtr<AudioModel>&) override {}
    void PlayOneShot(AudioChannel, const ModelPtr<AudioModel>&, Vec3) override {}
    AudioSource& CreateSource(Object&, AudioChannel, bool) override { throw std::logic_error("unused"); }
    void SetChannel(AudioSource&, AudioChannel) override {}
    void SetAudio(AudioSource&, const ModelPtr<AudioModel>&) override {}
    void SetAudio(AudioSource&, const ModelPtr<AudioModel>&, const Owner&, std::function<void()>) override {}
    void SetAudioBlend(AudioSource&, const AudioModel&, const AudioModel&, float, const Owner&,
                       std::function<void()>) override
    {
    }
    std::vector<std::string> GetKeysByPrefix(std::string_view) const override { return {}; }
    const Value& GetValue(std::string_view) const override { return none; }
    void describe(Description&) {}

    std::map<ToolType, Property<int>> tools;
    int exits = 0;
    Value none;
};

} // namespace nightlatch
