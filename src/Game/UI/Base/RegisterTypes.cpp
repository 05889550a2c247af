/*
 * Adds the four component classes of this folder to the registry; the XBaseViewBehaviour family is
 * not listed.
 */
#include "Game/UI/Base/RegisterTypes.h"

#include "Game/UI/Base/GenericTooltipController.h"
#include "Game/UI/Base/ShowButtons.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterViewBases(engine::Types& types)
{
    types.add<GenericTooltipController, SimplePopupShowButton, SimpleFrameShowButton, XFrameHelperComponent>();
}

} // namespace nightlatch
