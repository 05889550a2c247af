#pragma once

#include "Utils/Engine.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class ISavegameManager;
struct LearnedSkillSignal;

/// One number for all that the player has reached, for the ranking. It only grows.
class RovikPowerManager final : public Owner
{
public:
    void OnLevelUp();
    void OnSkillLearned(const LearnedSkillSignal& signal);
    void OnPawnShopEmpty();
    void describe(Description& d);

private:
    void Add(const char* factorKey);

    Inject<IConfigProvider> _configProvider;
    Inject<ISavegameManager> _savegameManager;
};

} // namespace nightlatch
