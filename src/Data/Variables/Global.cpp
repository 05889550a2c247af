/*
 * Holds the one shared set of global variables and describes them as runtime fields.
 */
#include "Data/Variables/Global.h"

#include "engine/core/content.h"
#include "engine/core/runtime.h"

namespace nightlatch {

GlobalVariables& Global()
{
    return the<GlobalVariables>();
}

void GlobalVariables::ResetToDefault()
{
    // The defaults come from a fresh object by way of the described runtime fields, so a property
    // missing from describe would keep its value.
    const GlobalVariables fresh;
    readFields(this, writeFields(&fresh, FieldKind::Runtime), "", "Global");
}

void GlobalVariables::describe(Description& d)
{
    d.runtime(
        NAMED(PlayerMovementState, PlayerState, CurrentGameState, LightState, PlayerLevel, PlayerLoudnessMultiplier));
    d.runtime(NAMED(ActiveMinigame, PoliceState, AIDifficulty, IsExitDisabled));
    d.operation<&GlobalVariables::ResetToDefault>();
}

} // namespace nightlatch
