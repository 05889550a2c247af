#include "XGUI/RegisterTypes.h"

#include "XGUI/Core/XBaseView.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Utils/SimpleClickHandler.h"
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
    types.add<XSelectable, XButton, XToggle, XToggleGroup, XDropdown, XDropdownItemTemplate, SimpleClickHandler>();
    types.add<ShowWindowUISignal, HideWindowUISignal, SelectableUISignal, ShowUINotification, HideUINotification>();
}

} // namespace nightlatch
