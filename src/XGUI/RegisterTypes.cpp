/*
 * Adds the components, signals and the saved model of the interface to the engine's type registry
 * in a single call, one line for each group that belongs together. XTooltipManager and
 * XTooltipContent are not in the list: the first is reached through the<XTooltipManager>(), the
 * second is a field of XTooltipable.
 */
#include "XGUI/RegisterTypes.h"

#include "XGUI/Core/XBaseView.h"
#include "XGUI/Nametags/XAttacher3D.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Notifiers/Notification.h"
#include "XGUI/Notifiers/XNotifier.h"
#include "XGUI/Notifiers/XNotifierManager.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Tooltips/XTooltipable.h"
#include "XGUI/Tooltips/XTooltipableCanvasProvider.h"
#include "XGUI/Utils/ImageEx.h"
#include "XGUI/Utils/SimpleClickHandler.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "XGUI/XCanvas.h"
#include "XGUI/XDropdownItemTemplate.h"
#include "XGUI/XIdentifier.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"

namespace nightlatch {

void RegisterXGUITypes(Types& types)
{
    types.add<XCanvas, XIdentifier>();
    types.add<XBaseView>();
    types.add<XSelectable, XButton, XToggle, XToggleGroup, XDropdown, XDropdownItemTemplate>();
    types.add<SimpleClickHandler, ImageEx>();
    types.add<XFrame, XFrameContainer, XPopup>();
    types.add<XTooltip, XTooltipable, XTooltipableCanvasProvider, XNametag, XAttacher3D>();
    types.add<XNotifierManager, XNotifier, Notification>();
    // Only the signals that are fired themselves are listed; BaseIdentifierSignal and BaseUISignal
    // just lend them their fields.
    types.add<ShowWindowUISignal, HideWindowUISignal, SelectableUISignal, ShowUINotification, HideUINotification>();
    types.add<FrameShowSignal, MenuMenubuttonClickedSignal>();
}

} // namespace nightlatch
