/*
 * Finds a minigame by the class name of its controller, and from there the object that shows it.
 * FindPrefab goes through FindMinigame, so both lookups share one way of handling unknown names.
 */
#include "Configurations/MinigameConfiguration.h"

namespace nightlatch {

void MinigameConfiguration::describe(Description& d)
{
    d.authored(NAMED(Prefabs, ControllerTypeMap, FadeInOutTime, FadeOutCanvases));
    d.authored(NAMED(SafeCrackingGenericSFX, SafeCrackingSemiGenericSFX, SafeCrackingCorrectSFX, MinigameFailedSFX));
    d.authored(NAMED(LockpickingTurnSFX, LockpickingSuccessSFX, HackingSuccessSFX, SafeCrackingSuccessSFX));
    d.authored(NAMED(HackingPointerSFX, HackingPerfectSFX, HackingCableBreaksSFX));
    d.operation<&MinigameConfiguration::FindMinigame, &MinigameConfiguration::FindPrefab>();
}

Minigame MinigameConfiguration::FindMinigame(const std::string& controller) const
{
    // The map is keyed by minigame, so a name is searched for entry by entry; if two share it, the
    // lower enum value wins.
    for (const auto& [minigame, name] : ControllerTypeMap)
        if (name == controller)
            return minigame;
    return Minigame::None;
}

AssetReference MinigameConfiguration::FindPrefab(const std::string& controller) const
{
    // An unknown name arrives here as None and gives an empty reference, unless Prefabs has an
    // entry for None itself.
    const auto found = Prefabs.find(FindMinigame(controller));
    return found == Prefabs.end() ? AssetReference() : found->second;
}

} // namespace nightlatch
