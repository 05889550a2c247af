/*
 * Passes a press on to the BackButtonBridge if executeBackButtonOnPress is set, and otherwise adds
 * nothing to it.
 */
#include "XGUI/XButton.h"

#include "XGUI/Windows/BackButtonBridge.h"

namespace nightlatch {

void XButton::describe(Description& d)
{
    XPressable::describe(d);
    d.authored(NAMED(executeBackButtonOnPress));
}

void XButton::OnPress()
{
    if (executeBackButtonOnPress)
        BackButtonBridge::Instance().Execute();
}

} // namespace nightlatch
