#pragma once

#include "Data/Player/MinigameEnums.h"
#include "Database/AssetReferences.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "XGUI/Names/XNames.h"

namespace nightlatch {

class AudioModel;

/// What the minigames consist of, and how they come and go.
class MinigameConfiguration : public AbstractGameConfiguration
{
public:
    std::map<Minigame, AssetReference> Prefabs;
    std::map<Minigame, std::string> ControllerTypeMap; // names of classes

    float FadeInOutTime = 0.2f;               // seconds
    std::vector<XCanvasName> FadeOutCanvases; // hidden while one is played

    ModelReference<AudioModel> SafeCrackingGenericSFX, SafeCrackingSemiGenericSFX, SafeCrackingCorrectSFX;
    ModelReference<AudioModel> MinigameFailedSFX;
    ModelReference<AudioModel> LockpickingTurnSFX; // from pin to pin
    ModelReference<AudioModel> LockpickingSuccessSFX, HackingSuccessSFX, SafeCrackingSuccessSFX;
    ModelReference<AudioModel> HackingPointerSFX; // turns round
    ModelReference<AudioModel> HackingPerfectSFX, HackingCableBreaksSFX;

    /// The one that the class of this name controls, or None.
    Minigame FindMinigame(const std::string& controller) const;
    /// Its object. Empty when there is none.
    AssetReference FindPrefab(const std::string& controller) const;

    void describe(Description& d);
};

} // namespace nightlatch
