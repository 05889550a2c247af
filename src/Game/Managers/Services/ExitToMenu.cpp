#include "Game/Managers/Services/ExitToMenu.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Configurations/SceneConfiguration.h"
#include "Data/Signals/NPCSignals.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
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
    if (states.IsChangingScene())
        return;
    if (states.CurrentState() != GameState::City)
        return GiveUp();
    const auto text = [](const char* key) { return the<Texts>().get("UI", key); };
    XPopup::Create(*this, XPopupNames::GenericYesDismiss)
        .SetLabelsTexts({text("give_up_night"), text("give_up_night_desc"), text("yes"), text("no")})
        .SetButtonsCallbacks({[this] { GiveUp(); }, [] {}})
        .AddToQueue();
}

void ExitToMenu::GiveUp()
{
    if (_stolenItemsManager) {
        _signalBus->Fire(PlayerGoingToJailSignal()); // what he did for a job is lost in the same way
        _stolenItemsManager->Clear();
    }
    if (_stolenMoneyManager)
        _stolenMoneyManager->Clear();
    _summaryManager->Clear();
    GameStateManager::Instance()->ChangeScene(_sceneConfiguration->MainMenu.guid);
}

} // namespace nightlatch
