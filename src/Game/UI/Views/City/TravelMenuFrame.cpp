/*
 * Reads the saved tutorial flags once, in LateStart, to set what the menu offers, and makes the
 * player leave the car if the frame hides while the state is still Hideout.
 */
#include "Game/UI/Views/City/TravelMenuFrame.h"

#include "Architecture/States/GameStateManager.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/UI/Views/City/LeaveCar.h"
#include "XGUI/Windows/XFrame.h"

namespace nightlatch {

void TravelMenuFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.runtime(NAMED(PawnShopAvailable, PawnShopForceUnban));
    d.operation<&TravelMenuFrame::GoPawnShop>();
}

void TravelMenuFrame::LateStart()
{
    const SavedFlags& saved = Saved();
    PawnShopAvailable.set(saved.HasFinishedTutorial4Part1Part.get());
    // One unfinished pawn shop tutorial is enough: with the first done and the second not, this is
    // true.
    PawnShopForceUnban.set(!saved.HasFinishedTutorialPawnShop.get() || !saved.HasFinishedTutorialPawnShop2Part.get());
    Frame()->onHide.engineEvent.connect(*this, [this] {
        if (Global().CurrentGameState.get() == GameState::Hideout)
            LeaveCar(*carManager);
    });
}

void TravelMenuFrame::GoPawnShop()
{
    // A tap during a scene change is dropped, so it cannot ask for a second one.
    if (!GameStateManager::Instance()->IsChangingScene())
        locationManager->GoToPawnShop();
}

} // namespace nightlatch
