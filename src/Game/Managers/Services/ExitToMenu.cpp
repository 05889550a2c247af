/*
 * Leads to the main menu, asking first when the player is in a city. Both the direct way and the
 * confirmed one end in GoToMenu, which clears the summary before the scene changes.
 */
#include "Game/Managers/Services/ExitToMenu.h"

#include "Architecture/States/GameStateManager.h"
#include "Configurations/SceneConfiguration.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/text/texts.h"

namespace nightlatch {

void ExitToMenu::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.operation<&ExitToMenu::Leave>();
}

void ExitToMenu::Leave()
{
    const GameStateManager& states = *GameStateManager::Instance();
    // A second press during a change does nothing.
    if (states.IsChangingScene())
        return;
    if (states.CurrentState() != GameState::City)
        return GoToMenu();
    const auto text = [](const char* key) { return the<Texts>().get("UI", key); };
    XPopup::Create(*this, XPopupNames::GenericYesDismiss)
        .SetLabelsTexts({text("give_up_night"), text("give_up_night_desc"), text("yes"), text("no")})
        .SetButtonsCallbacks({[this] {
                                  // Set only after a yes, and before the scene is left. Dismissing
                                  // the popup changes nothing.
                                  _savegameManager->Player()->hasGivenUp.set(true);
                                  GoToMenu();
                              },
                              [] {}})
        .AddToQueue();
}

void ExitToMenu::GoToMenu()
{
    _summaryManager->Clear();
    GameStateManager::Instance()->ChangeScene(_sceneConfiguration->MainMenu.guid);
}

} // namespace nightlatch
