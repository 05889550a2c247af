/*
 * Finds the window component that belongs to a view and starts the view in two steps, so that
 * LateStart() runs a frame after onStarted().
 */
#include "Game/UI/Base/XBaseViewBehaviour.h"

#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/scene/object.h"
#include "engine/ui/layout.h"

namespace nightlatch {

XBaseView* XBaseViewBehaviour::BaseView() const
{
    return find<XBaseView>();
}
XFrame* XFrameBehaviour::Frame() const
{
    return find<XFrame>();
}
XPopup* XPopupBehaviour::Popup() const
{
    return find<XPopup>();
}
XTooltip* XTooltipBehaviour::Tooltip() const
{
    return find<XTooltip>();
}

void XBaseViewBehaviour::RefreshLayouts()
{
    settleLayout(object());
}

void XBaseViewBehaviour::onStarted()
{
    RefreshBinders(*this); // also of what is not seen yet
    StartLate().detach();
}

Task<> XBaseViewBehaviour::StartLate()
{
    co_await nextFrame();
    LateStart();
    // The base is started only now, so OnEnableStarted() follows LateStart().
    ArchitectureBehaviour::onStarted();
}

} // namespace nightlatch
