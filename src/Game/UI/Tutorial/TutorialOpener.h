#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

#include <string>

namespace nightlatch {

class ISavegameManager;
class TutorialConfiguration;

/// Explains something when the player first comes across it.
class TutorialOpener final : public ArchitectureBehaviour
{
public:
    void ShowIfNotSeen();
    /// Counts as seen from then on.
    void Show();

    bool WasTutorialSeen() const;
    void SetTutorialSeen();
    void ClearTutorialSeen();

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<TutorialConfiguration> tutorialConfiguration;
    Inject<ISavegameManager> savegameManager;
    std::string key; // in TutorialConfiguration, if there is something to show
    bool autoShowIfNotSeen = false;
};

} // namespace nightlatch
