#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/task.h"

namespace nightlatch {

class ILocationManager;
class ISavegameManager;

/// Where the game begins. Whoever is new has no menu: he gets into his first night by himself.
class MainMenuController final : public ArchitectureBehaviour
{
public:
    void OnPlay();
    void OnSettings();
    void OnQuit();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void TakeBackLesson();
    Task<> PlayNewGame();

    Inject<ISavegameManager> savegameManager;
    Inject<ILocationManager> sceneDatabase;
    Ref<Object> buttonsContainer;
    bool isLeaving = false;
};

} // namespace nightlatch
