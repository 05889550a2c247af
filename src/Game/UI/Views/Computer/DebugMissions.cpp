/*
 * Lists the static missions, each through its runtime model, because the rows watch and change the
 * state at run time. The frame fills its pool again whenever OnEnableStarted runs. The buttons of
 * a row first go through CheckHideout, which queues a popup and refuses unless the state is
 * Hideout.
 */
#include "Game/UI/Views/Computer/DebugMissions.h"

#include "Data/Variables/Global.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/UI/Views/Computer/MissionBoard.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void DebugMissionsFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(pool));
}

void DebugMissionsFrame::Refresh()
{
    std::vector<ModelPtr<MissionNew>> missions;
    for (const ModelPtr<MissionNew>& authored : DB::Static().GetModels<MissionNew>())
        missions.push_back(ModelExtensions::Runtime(*authored));
    pool->Show(*this, missions);
}

void DebugMissionView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(StateString));
    d.operation<&DebugMissionView::OnLockUnlock>();
    d.operation<&DebugMissionView::OnInfo>();
    d.operation<&DebugMissionView::OnStart>();
}

void DebugMissionView::ModelBound(const ModelPtr<MissionNew>& mission)
{
    if (mission)
        mission->state.observe(Disposables, [this](MissionStateNew state) { StateString.set(textOf(state)); });
}

bool DebugMissionView::CheckHideout() const
{
    if (Global().CurrentGameState.get() == GameState::Hideout)
        return true;
    XPopup::Create(*this, XPopupNames::GenericOk)
        .SetLabelsTexts(
            {LocalizedThing::MakeCustom("Mission Debug"), LocalizedThing::MakeCustom("You must be in hideout!")})
        .AddToQueue();
    return false;
}

void DebugMissionView::OnLockUnlock()
{
    if (!CheckHideout())
        return;
    const ModelPtr<MissionNew> mission = Model();
    // Only this mission is dismissed if it is the active one; locking or unlocking another leaves
    // the active job alone.
    if (missionManager->ActiveMission() == mission)
        missionManager->DismissActiveMission();
    // Available becomes Unavailable, and whatever else the state was becomes Available, so a
    // mission in some third state is unlocked by the first press.
    const bool isAvailable = mission->state.get() == MissionStateNew::Available;
    mission->state.set(isAvailable ? MissionStateNew::Unavailable : MissionStateNew::Available);
}

void DebugMissionView::OnInfo()
{
    if (CheckHideout())
        XPopup::Create(*this, XPopupNames::VivoVUdir_DetailsMissionPopup)
            .OnCreated<VivovUdirDetailsFrame>([this](VivovUdirDetailsFrame& details) { details.Bind(Model()); })
            .AddToSeparateQueue();
}

void DebugMissionView::OnStart()
{
    if (!CheckHideout())
        return;
    const ModelPtr<MissionNew> mission = Model();
    // Here any active mission goes, this one included. The state is set afterwards, so whatever
    // the dismissal does to it, StartMission gets a mission that is Available.
    if (missionManager->ActiveMission())
        missionManager->DismissActiveMission();
    mission->state.set(MissionStateNew::Available);
    missionManager->StartMission(*mission);
    locationManager->GoToCity();
}

} // namespace nightlatch
