/*
 * Switches each label's object on or off by its text late in every frame, so a label filled again
 * comes back.
 */
#include "Game/UI/Base/GenericTooltipController.h"

#include "XGUI/Tooltips/XTooltip.h"
#include "engine/scene/object.h"
#include "engine/ui/text.h"

namespace nightlatch {

void GenericTooltipController::onLateUpdate()
{
    for (const Ref<Text>& label : Tooltip()->labels)
        if (label)
            label->object().setActive(!label->text.empty());
}

} // namespace nightlatch
