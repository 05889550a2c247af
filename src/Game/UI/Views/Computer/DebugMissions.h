#pragma once

#include "Binder/ViewPool.h"
#include "Data/Missions/MissionNew.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

/// A frame for those who try out missions: all of them, whatever they ask for.
namespace nightlatch {

class ILocationManager;
class IMissionNewManager;

/// A mission, its state, and buttons that work at home.
class DebugMissionView final : public View<MissionNew>
{
public:
    void OnLockUnlock();
    void OnInfo();
    void OnStart(); // and off to the city

    Property<std::string> StateString;

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<MissionNew>& mission) override;

private:
    bool CheckHideout() const; // says so if he is elsewhere

    Inject<IMissionNewManager> missionManager;
    Inject<ILocationManager> locationManager;
};

class DebugMissionViewPool final : public ViewPool<DebugMissionView, MissionNew>
{
public:
    void describe(Description& d) { ElementPool::describe(d); }
};

class DebugMissionsFrame final : public XFrameBehaviour
{
public:
    void Refresh();
    void describe(Description& d);

protected:
    void OnEnableStarted() override { Refresh(); }

private:
    Ref<DebugMissionViewPool> pool;
};

} // namespace nightlatch
