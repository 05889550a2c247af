#pragma once

#include "Architecture/States/Binding.h"
#include "Architecture/States/ILifetime.h"
#include "engine/core/property.h"

namespace nightlatch {

/// What testers switch and press while the game runs. Scripts call them by name: "call DebugOptions.SkipTutorials".
class DebugOptions final : public Owner, public ILifetime
{
public:
    // Tutorial Individuals: each is the saved flag itself.
    Property<bool> TutorialFinished1, TutorialFinished2, TutorialFinished3, TutorialFinished4Part1,
        TutorialFinished4Part2;
    Property<bool> TutorialFinished5, TutorialFinishedPawnShop, TutorialFinishedPawnShop2Part;
    Property<bool> TutorialFinishedLockpickPremium1, TutorialFinishedLockpickPremium2;

    // Tutorial
    void SkipTutorials();
    void ResetTutorials();

    // Savegame
    void SaveGame();
    void ClearSave(); // begins a new game

    // Missions
    void OpenDebuggerFrame();
    void ShowGenericMissionsFrame() {} // generic missions have no frame

    // Engine
    void OpenLeaderboards();                      // the platform's window, where it has one
    void Debug_Backpack_DropButton_Identifiers(); // logs where these elements are

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    void SetTutorials(bool areFinished);
    Task<> BeginAnew();
};

} // namespace nightlatch
