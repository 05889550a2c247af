#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// What the player has behind him. Graphs set these, and they travel in the save: each load gives them its values, and
/// tells whoever observes one that has changed. Code says Saved().HasFinishedTutorial.get(), a graph
/// {Saved.HasFinishedTutorial}.
class SavedFlags final : public Owner
{
public:
    Property<bool> HasFinishedTutorial, HasFinishedTutorial2Part, HasFinishedTutorial3Part;
    Property<bool> HasFinishedTutorial4Part1Part, HasFinishedTutorial4Part2Part, HasFinishedTutorial5Part;
    Property<bool> HasFinishedTutorialPawnShop, HasFinishedTutorialPawnShop2Part;
    Property<bool> HasFinishedMission1;
    Property<bool> HasFinishedTutorialLockpickPremium1, HasFinishedTutorialLockpickPremium2;

    void ResetToDefault();
    void describe(Description& d);
};

SavedFlags& Saved();

} // namespace nightlatch
