#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"

namespace engine {
class Progressor;
}

namespace nightlatch {

class DailyMissionsViewPool;
class IConfigProvider;
class IPrefabSpawner;
class ISavegameManager;
class XPopup;
struct CounterCompleteSignal;

namespace Missions {
class DailyRewardsViewPool;
}

/// What there is to do today, and what the points are good for.
class DailyMissionsHandler final : public ArchitectureBehaviour, public IView
{
public:
    void Refresh();
    ModelPtr<Model> BoundModel() const override { return nullptr; }
    void describe(Description& d);

    Property<int> CurrentPoints;
    Property<float> CurrentPercentage;

protected:
    void onStarted() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Inject<IConfigProvider> _config;
    Ref<DailyMissionsViewPool> viewPool;
    Ref<Missions::DailyRewardsViewPool> rewardsViewPool;
};

/// Tells in passing that a mission of the day or a goal of an event is done.
class HUDDailyMissionHandler final : public ArchitectureBehaviour
{
public:
    void OnCompleteSignal(const CounterCompleteSignal& signal);
    void describe(Description& d);

private:
    Inject<IPrefabSpawner> _spawner;
    std::string missionNotification, liveOpsNotification; // their templates
};

/// Lets the notification go after a moment, and shows how that passes.
class AnimationDailyMissionNotification final : public ArchitectureBehaviour
{
public:
    int Row = -1; // from the top; none until it has a place

    void OnShowed();
    void Clear() { object().destroy(); }
    void describe(Description& d);

private:
    Ref<Progressor> progressor;
    Ref<XPopup> popup;
    float waitTimeForHide = 0.8f;
    Tween _tween;
};

} // namespace nightlatch
