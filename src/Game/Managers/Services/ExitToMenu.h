#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ISavegameManager;
class ISummaryManager;
class SceneConfiguration;

/// The way into the main menu. Whoever takes it in a city gives up the night, and what he stole stays there.
class ExitToMenu final : public ArchitectureBehaviour
{
public:
    /// Asks first if there is something to lose.
    void Leave();
    void describe(Description& d);

private:
    void GoToMenu();

    Inject<ISavegameManager> _savegameManager;
    Inject<SceneConfiguration> _sceneConfiguration;
    Inject<ISummaryManager> _summaryManager;
};

} // namespace nightlatch
