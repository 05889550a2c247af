#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/property.h"

namespace engine {
class GraphVariables;
}

namespace nightlatch {

/// For elements that ask whether the tutorial is still on.
class TutorialTitleController final : public ArchitectureBehaviour
{
public:
    Property<bool> IsInTutorial;
    void describe(Description& d);

protected:
    void onStarted() override;
};

/// Lets graphs know which buttons of the computer the player has pressed: each sets a variable beside it.
class HideoutTutorialController final : public ArchitectureBehaviour
{
public:
    void SetRuzuvOdaClicked() { Set("RuzuvOdaButtonClicked"); }
    void SetShopClicked() { Set("ShopsButtonClicked"); }
    void SetTools4RoviksClicked() { Set("Tools4RoviksButtonClicked"); }
    void SetAssignementsButtonClicked() { Set("AssignementsButtonClicked"); }
    void SetRuzuvOdaExitButtonClicked() { Set("RuzuvOdaExitButtonClicked"); }
    void SetSkillTreeButtonClicked() { Set("SkillTreeButtonClicked"); }
    void describe(Description& d);

private:
    void Set(const char* variable);
    Ref<GraphVariables> variables;
};

} // namespace nightlatch
