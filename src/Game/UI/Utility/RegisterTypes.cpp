/*
 * Adds the small UI components to the engine's types in one call, first those that windows use,
 * then the debugging helpers and the empty ones.
 */
#include "Game/UI/Utility/RegisterTypes.h"

#include "Game/UI/Utility/DebugComponents.h"
#include "Game/UI/Utility/FameInfoTooltip.h"
#include "Game/UI/Utility/FreezesWorld.h"
#include "Game/UI/Utility/HighlightButton.h"
#include "Game/UI/Utility/PageDisplayer.h"
#include "Game/UI/Utility/ProgressTargetSlicedFillImage.h"
#include "Game/UI/Utility/ScrollRectEnsureVisible.h"
#include "Game/UI/Utility/TransformUpdater.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterUIUtilities(engine::Types& types)
{
    types.add<FameInfoTooltip, FreezesWorld, HighlightButton, PageDisplayer, ProgressTargetSlicedFillImage,
              ScrollRectEnsureVisible, ScrollZoomerHelper, TransformUpdater>();
    // TargetFrameRate and SkillTooltipView, among others, do nothing, but content may still name
    // them.
    types.add<DebugAgentFollowTarget, EmptyController, SendPolice, ShowOutOfEnergy, SkillTooltipView, TargetFrameRate,
              WireSphereDrawer>();
}

} // namespace nightlatch
