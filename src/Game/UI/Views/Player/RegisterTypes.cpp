/*
 * Makes the player's windows and cards known to the engine's type registry in one call. The newer
 * backpack and the earlier one are both added, each with its own card and pool.
 */
#include "Game/UI/Views/Player/RegisterTypes.h"

#include "Game/UI/Views/Player/BackpackItemView.h"
#include "Game/UI/Views/Player/BackpackView.h"
#include "Game/UI/Views/Player/SettingsView.h"
#include "Game/UI/Views/Player/SkillTreeViews.h"
#include "Game/UI/Views/Player/StorageViews.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterPlayerViews(engine::Types& types)
{
    types.add<BackpackViewNew, BackpackItemViewNew, BackpackItemViewNewPool>();
    types.add<BackpackView, BackpackItemView, BackpackItemViewPool>();
    types.add<TrunkView, PlayerStorageLockerView>();
    types.add<SkillTreeElementView, SkillTreeDetailsView, SettingsView>();
}

} // namespace nightlatch
