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
    // Whoever goes on without one of these, or is no beginner any more, has it behind him, too.
    Property<bool> HasFinishedTutorial;              // home from his first night: from now on his progress is kept
    Property<bool> HasFinishedTutorial2Part;         // has sold something at home
    Property<bool> HasFinishedTutorial3Part;         // has learned something there
    Property<bool> HasFinishedTutorial4Part1Part;    // has driven to his second night
    Property<bool> HasFinishedTutorial4Part2Part;    // has loot from it, until he loses it there
    Property<bool> HasFinishedTutorial5Part;         // home with that, or in the city: nothing is held back for him now
    Property<bool> HasFinishedTutorialPawnShop;      // home once more, or was there: he may hear of the pawn shop
    Property<bool> HasFinishedTutorialPawnShop2Part; // has sold something there, or gone to the city instead
    Property<bool> HasFinishedMission1;              // his first job is over, paid or given back
    Property<bool> HasFinishedTutorialLockpickPremium1; // was told of master picks, when a lock had beaten him
    Property<bool> HasFinishedTutorialLockpickPremium2; // has opened a lock since

    void ResetToDefault();
    void describe(Description& d);
};

SavedFlags& Saved();

} // namespace nightlatch
