#include "XGUI/RegisterTypes.h"

#include "XGUI/Core/XBaseView.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/XCanvas.h"
#include "XGUI/XIdentifier.h"

namespace nightlatch {

void RegisterXGUITypes(Types& types)
{
    types.add<XCanvas, XIdentifier>();
    types.add<XBaseView>();
    types.add<ShowWindowUISignal, HideWindowUISignal, SelectableUISignal, ShowUINotification, HideUINotification>();
}

} // namespace nightlatch
