/*
 * Sends the player on from the main menu, to a place chosen by the tutorial flags in his savegame.
 * Whoever has not finished the first tutorial has the buttons hidden and is sent off a frame later
 * without pressing anything. Once isLeaving is set, further presses do nothing; only a new game
 * that fails clears it.
 */
#include "Game/UI/Start/MainMenuController.h"

#include "Architecture/States/GameStateManager.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Variables/Saved.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/app/app.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

void MainMenuController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(buttonsContainer));
    d.operation<&MainMenuController::OnPlay>();
    d.operation<&MainMenuController::OnSettings>();
    d.operation<&MainMenuController::OnQuit>();
}

void MainMenuController::onStarted()
{
    // First of all, because OnPlay chooses by the flag that this may take back.
    TakeBackLesson();
    if (Saved().HasFinishedTutorial.get())
        return;
    buttonsContainer->setActive(false);
    the<Frame>().after(1, *this, [this] { OnPlay(); });
}

/// Whoever gives up his second night loses what he has taken there, and has yet to take something home. What is in the
/// trunk stays his.
void MainMenuController::TakeBackLesson()
{
    const Player& player = *savegameManager->Player();
    const ModelPtr<Car> car = player.Car();
    // With the flag cleared, OnPlay leads to the tutorial again if the parts before it are
    // finished. One item in the trunk is enough to keep the flag.
    if (player.hasGivenUp.get() && !Saved().HasFinishedTutorial5Part.get() && (!car || car->trunkItems.isEmpty()))
        Saved().HasFinishedTutorial4Part2Part.set(false);
}

void MainMenuController::OnPlay()
{
    if (isLeaving || GameStateManager::Instance()->IsChangingScene())
        return;
    isLeaving = true;
    const SavedFlags& saved = Saved();
    if (!saved.HasFinishedTutorial.get())
        PlayNewGame().detach();
    else if (saved.HasFinishedTutorial2Part.get() && saved.HasFinishedTutorial3Part.get() &&
             saved.HasFinishedTutorial4Part1Part.get() && !saved.HasFinishedTutorial4Part2Part.get())
        sceneDatabase->GoToTutorial();
    else
        sceneDatabase->GoToHideout();
}

Task<> MainMenuController::PlayNewGame()
{
    try {
        // Awaited before the scene changes, so that the tutorial begins only once the new savegame
        // is there.
        co_await savegameManager->ForceInitializeNew();
        sceneDatabase->GoToTutorial();
    } catch (...) {
        isLeaving = false; // so that he can try again
        // onStarted has hidden the buttons for a new player, and without them he could not try
        // again.
        buttonsContainer->setActive(true);
        throw;
    }
}

void MainMenuController::OnSettings()
{
    XPopup::Create(*this, XPopupNames::Settings).AddToQueue();
}

void MainMenuController::OnQuit()
{
    the<App>().quit();
}

} // namespace nightlatch
