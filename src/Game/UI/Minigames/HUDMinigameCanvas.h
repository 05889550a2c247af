#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Skills/SkillEnums.h"

namespace engine {
class RectTransform;
}

namespace nightlatch {

class EnergyInfoHandler;

/// The part of the interface that is there for minigames. Each brings its own buttons, and they go with it.
class HUDMinigameCanvas final : public ArchitectureBehaviour
{
public:
    /// Takes over all that is directly below `subHUD`, which may be inactive.
    void SetSubHUD(Object& subHUD);
    void ClearSubHUD();

    /// Shows the energy that the minigame takes.
    void RefreshEnergy(SkillCategory category);
    void HideEnergy();
    /// It stays as it is until the next RefreshEnergy().
    void DisableEnergyHandler();

    void describe(Description& d);

private:
    Ref<RectTransform> subHUDContainer;
    Ref<EnergyInfoHandler> energyInfoHandler;
};

} // namespace nightlatch
