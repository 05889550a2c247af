#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ISummaryManager;
class IStolenItemsManager;
class IStolenMoneyManager;
class SceneConfiguration;
class SignalBus;

/// The way into the main menu. Whoever takes it in a city gives up the night, and what he stole stays there.
class ExitToMenu final : public ArchitectureBehaviour
{
public:
    /// Asks first if there is something to lose.
    void Leave();
    void describe(Description& d);

private:
    void GiveUp();

    Inject<SceneConfiguration> _sceneConfiguration;
    Inject<SignalBus> _signalBus;
    Inject<ISummaryManager> _summaryManager;
    InjectOptional<IStolenItemsManager> _stolenItemsManager;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager;
};

} // namespace nightlatch
