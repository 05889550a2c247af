/*
 * Offers testers a set of operations and the tutorial flags as switches. Initialize ties the flags
 * to those in the saved data, so it has to run before they are switched. Skipping and resetting
 * both go through SetTutorials, which writes the flags and then saves. Saving and clearing start
 * tasks and return without waiting for them. Every access to the savegame here uses the same name,
 * so a cleared game takes the place of the one saved before.
 */
#include "GraphUtils/DebugOptions.h"

#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Data/Variables/Saved.h"
#include "Database/DB.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/XIdentifier.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/services/leaderboards.h"
#include "engine/services/services.h"

namespace nightlatch {

namespace {

constexpr const char* savegame = "DefaultSavegame";

std::string PathOf(const Object& object)
{
    // Builds the path from the root down by recursion: a "Button" in "Panel" in "Root" gives
    // "Root/Panel/Button". A root has no parent and so gets no leading slash.
    return (object.parent() ? PathOf(*object.parent()) + '/' : "") + object.name;
}

void LogIdentifiers(const XIdentifierName& name)
{
    const auto& list = XIdentifier::GetList(name);
    logInfo(name.Name() + " count: " + std::to_string(list.size()));
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Object& object = list[i]->object();
        // The first flag counts the parents too, the second is the object's own. "0 (False,True)"
        // is thus an element that is switched on itself but sits under something switched off.
        logInfo(std::to_string(i) + " (" + (object.isActiveInHierarchy() ? "True" : "False") + ',' +
                (object.isActive() ? "True" : "False") + ") = " + PathOf(object));
    }
}

} // namespace

Task<> DebugOptions::Initialize()
{
    const SavedFlags& saved = Saved();
    TutorialFinished1 = saved.HasFinishedTutorial;
    TutorialFinished2 = saved.HasFinishedTutorial2Part;
    TutorialFinished3 = saved.HasFinishedTutorial3Part;
    TutorialFinished4Part1 = saved.HasFinishedTutorial4Part1Part;
    TutorialFinished4Part2 = saved.HasFinishedTutorial4Part2Part;
    TutorialFinished5 = saved.HasFinishedTutorial5Part;
    TutorialFinishedPawnShop = saved.HasFinishedTutorialPawnShop;
    TutorialFinishedPawnShop2Part = saved.HasFinishedTutorialPawnShop2Part;
    TutorialFinishedLockpickPremium1 = saved.HasFinishedTutorialLockpickPremium1;
    TutorialFinishedLockpickPremium2 = saved.HasFinishedTutorialLockpickPremium2;
    return doneTask();
}

void DebugOptions::SetTutorials(bool areFinished)
{
    // All ten flags are set before the one save below, so the savegame does not get a half-changed
    // set. A flag added to the class has to be added here, in Initialize and in describe as well.
    for (const auto* flag :
         {&TutorialFinished1, &TutorialFinished2, &TutorialFinished3, &TutorialFinished4Part1, &TutorialFinished4Part2,
          &TutorialFinished5, &TutorialFinishedPawnShop, &TutorialFinishedPawnShop2Part,
          &TutorialFinishedLockpickPremium1, &TutorialFinishedLockpickPremium2})
        flag->set(areFinished);
    SaveGame();
}

void DebugOptions::SkipTutorials()
{
    SetTutorials(true);
}
void DebugOptions::ResetTutorials()
{
    SetTutorials(false);
}

void DebugOptions::SaveGame()
{
    // Detached, so the caller goes on at once and does not learn when the save is done.
    DB::Save(savegame, true).detach();
}
void DebugOptions::ClearSave()
{
    BeginAnew().detach();
}

Task<> DebugOptions::BeginAnew()
{
    // Asks for the instance anew at each check and captures nothing, so it can be used for both
    // waits.
    const auto isPlaying = [] { return !LoadingScreenBehaviour::Instance()->IsShowed(); };
    co_await until(isPlaying); // a scene that is on its way would be full of the old player's things
    const Task<> work = DB::InitializeEmpty(savegame);
    co_await work;
    // The scene begins anew, and its lessons take the new player for somebody who has come so far.
    co_await until(isPlaying);
    // Has to come last, after the second wait, or the starting scene could set the flags again. It
    // also saves, so the new game is stored with its tutorials open.
    ResetTutorials();
}

void DebugOptions::OpenLeaderboards()
{
    // Without a leaderboard service the pointer is null and nothing happens.
    if (Leaderboards* const platform = the<Services>().leaderboards.get())
        platform->show();
}

void DebugOptions::OpenDebuggerFrame()
{
    if (XFrameContainer* const frames = XFrameContainer::Default())
        frames->ShowFrame(XFrameNames::Debug_MissionsDebugger).detach();
}

void DebugOptions::Debug_Backpack_DropButton_Identifiers()
{
    LogIdentifiers(XIdentifierNames::Backpack_DropButton);
}

void DebugOptions::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::SelfOnly));
    d.runtime(NAMED(TutorialFinished1, TutorialFinished2, TutorialFinished3, TutorialFinished4Part1,
                    TutorialFinished4Part2, TutorialFinished5, TutorialFinishedPawnShop, TutorialFinishedPawnShop2Part,
                    TutorialFinishedLockpickPremium1, TutorialFinishedLockpickPremium2));
    // Only what is listed here is described as an operation. SetTutorials and BeginAnew are
    // reached through the public ones.
    d.operation<&DebugOptions::SkipTutorials>();
    d.operation<&DebugOptions::ResetTutorials>();
    d.operation<&DebugOptions::SaveGame>();
    d.operation<&DebugOptions::ClearSave>();
    d.operation<&DebugOptions::OpenLeaderboards>();
    d.operation<&DebugOptions::OpenDebuggerFrame>();
    d.operation<&DebugOptions::ShowGenericMissionsFrame>();
    d.operation<&DebugOptions::Debug_Backpack_DropButton_Identifiers>();
}

} // namespace nightlatch
