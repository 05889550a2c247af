/*
 * Runs three helpers: one highlights the car in the hideout, one restarts a scene after the police
 * are called, one passes tutorial events on to analytics. The first two are driven by signals
 * connected in their describe methods, the third by the operations it offers. Whether to highlight
 * is decided afresh at each start, from the active mission, the player's items and the ban. The
 * restart waits until a popup is hidden and then one more frame before it changes the scene.
 */
#include "Game/Controllers/Tutorial/TutorialControllers.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/scene/object.h"

#include <limits>

namespace nightlatch {

// ------------------------------------------------------------------------------------------------------------ hideout

void HideoutMissionHelper::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(car));
    d.operation<&HideoutMissionHelper::StartHighlight>();
    d.operation<&HideoutMissionHelper::HasGoodsToSell>();
    d.on<MissionStartSignal, &HideoutMissionHelper::StartHighlight>();
    d.on<MissionEndSignal, &HideoutMissionHelper::StopHighlight>();
}

void HideoutMissionHelper::onStarted()
{
    // A mission may already be active when this starts, with its start signal long gone, so its
    // state is read here as well.
    const ModelPtr<MissionNew> mission = missionManager ? missionManager->ActiveMission() : nullptr;
    if (mission && mission->state.get() == MissionStateNew::Active)
        StartHighlight();
}

void HideoutMissionHelper::StartHighlight()
{
    // Without a ban manager nobody counts as banned, and HasGoodsToSell answers false when a
    // manager is missing, so neither gap holds the highlight back.
    if (car && !HasGoodsToSell() && !(banManager && banManager->IsBan()))
        car->ForceHighglight();
}

void HideoutMissionHelper::StopHighlight()
{
    if (car)
        car->StopHighlight();
}

// One match is enough: if a selling objective names spawn points A and B, a single item from B
// makes this true. Items from the points of other types of objective do not count, nor does
// anything while the mission is not active.
bool HideoutMissionHelper::HasGoodsToSell() const
{
    const ModelPtr<MissionNew> mission = missionManager ? missionManager->ActiveMission() : nullptr;
    if (!mission || mission->state.get() != MissionStateNew::Active || !savegameManager)
        return false;
    const auto items = savegameManager->Player()->AllItems();
    return std::ranges::any_of(mission->GetFlatObjectives(), [&items](const ModelPtr<MissionObjective>& objective) {
        const auto wanted = objective->SpawnPoints();
        return objective->type.get() == ObjectiveType::SellOnRuzuvOda &&
               std::ranges::any_of(items, [&wanted](const ModelPtr<Item>& item) {
                   return std::ranges::find(wanted, item->SpawnpointInfo.Model()) != wanted.end();
               });
    });
}

// ----------------------------------------------------------------------------------------------------------- tutorial

void PoliceTutorialController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(restartScene));
    // After everybody else has had his turn.
    d.on<CallPoliceSignal, &PoliceTutorialController::OnCallPolice>(std::numeric_limits<int>::max());
}

void PoliceTutorialController::OnCallPolice()
{
    XPopup::Create(*this, XPopupNames::GenericOk)
        .SetLabelsTexts({LocalizedThing("Tutorial.police_alerted"), LocalizedThing("Tutorial.police_alerted_desc")})
        .OnCreated([this](XPopup& popup) { popup.onHide.command.connect(*this, [this] { Restart().detach(); }); })
        .AddToSeparateQueue();
}

// Started and detached when the popup hides, so nobody waits for it. The check comes after the
// pause: a scene change that began in the meantime is left alone, not doubled.
Task<> PoliceTutorialController::Restart()
{
    co_await nextFrame();
    if (!GameStateManager::Instance()->IsChangingScene())
        GameStateManager::Instance()->ChangeScene(restartScene.guid);
}

void TutorialAnalyticsHelper::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates, AutoBindingMode::SelfOnly));
    d.operation<&TutorialAnalyticsHelper::Start>();
    d.operation<&TutorialAnalyticsHelper::End>();
    d.operation<&TutorialAnalyticsHelper::Stage>();
}

void TutorialAnalyticsHelper::Start()
{
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::TutorialBegin);
}

void TutorialAnalyticsHelper::End()
{
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::TutorialEnd);
}

// The name travels as the only parameter of the event. Like the begin and end events, it is
// dropped when no analytics are injected.
void TutorialAnalyticsHelper::Stage(const std::string& name)
{
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::TutorialStage, {{ParametersName::StringValue1, name}});
}

} // namespace nightlatch
