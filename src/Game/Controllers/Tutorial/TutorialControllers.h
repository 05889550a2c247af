#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"
#include "engine/core/task.h"

namespace nightlatch {

class IAnalytics;
class IBanManager;
class IColorFill;
class IMissionNewManager;
class ISavegameManager;

/// In the hideout: while there is a mission to do, the car shows that it is time to drive off, unless he has what his
/// job wants sold, or may not leave.
class HideoutMissionHelper final : public ArchitectureBehaviour
{
public:
    void StartHighlight();
    void StopHighlight();
    bool HasGoodsToSell() const;
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    InjectOptional<IBanManager> banManager;
    InjectOptional<IMissionNewManager> missionManager;
    InjectOptional<ISavegameManager> savegameManager;
    Ref<IColorFill> car;
};

/// In the tutorial: whoever has the police called on him begins anew.
class PoliceTutorialController final : public ArchitectureBehaviour
{
public:
    void OnCallPolice();
    void describe(Description& d);

private:
    Task<> Restart();
    AssetReference restartScene;
};

/// For the graphs of the tutorial to tell how far players get.
class TutorialAnalyticsHelper final : public Owner
{
public:
    void Start();
    void End();
    void Stage(const std::string& name);
    void describe(Description& d);

private:
    InjectOptional<IAnalytics> _analytics;
};

} // namespace nightlatch
