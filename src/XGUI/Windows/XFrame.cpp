/*
 * Decides how a frame is left: the back button and the overlay click both go through Leave(),
 * which either hides the frame or asks its container for the one before.
 */
#include "XGUI/Windows/XFrame.h"

#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/Windows/XFrameContainer.h"

namespace nightlatch {

XFrame::XFrame() : XWindow(BackButtonBridge::FRAME)
{
}

void XFrame::describe(Description& d)
{
    XWindow::describe(d);
    d.authored(NAMED(hideOnBackButton, hideOnBackButton_ToPrevious, hideOnOverlayClick_ToPrevious, frameName));
    d.operation<&XFrame::HideToPreviousFrame>();
}

bool XFrame::BackButtonHandler()
{
    if (hideOnBackButton)
        Leave(hideOnBackButton_ToPrevious);
    // False lets the press go on to the next listener.
    return hideOnBackButton;
}

void XFrame::Leave(bool toPrevious)
{
    toPrevious ? HideToPreviousFrame() : Hide();
}

void XFrame::HideToPreviousFrame()
{
    if (container)
        container->BackToPreviousFrame();
    else
        Hide();
}

} // namespace nightlatch
