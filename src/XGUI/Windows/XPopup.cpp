/*
 * Create() resolves the names of popup and canvas and returns a creator for the caller to fill.
 * The popup itself spreads callbacks and flags over its buttons by number, and decides what a
 * press of the back button does.
 */
#include "XGUI/Windows/XPopup.h"

#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Utils/Fill.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XButton.h"
#include "XGUI/XCanvas.h"

namespace nightlatch {

XPopupCreator XPopup::Create(const Owner& owner, const XPopupName& popupName)
{
    return Create(owner, popupName, the<XPopupInternalDatabase>().targetCanvas);
}

XPopupCreator XPopup::Create(const Owner& owner, const XPopupName& popupName, const XCanvasName& canvasName)
{
    // Both look-ups run here, so a wrong name throws at the call and before any popup is made.
    return {owner, popupName, the<XPopupInternalDatabase>().PrefabAsset(popupName), XCanvas::Get(canvasName)};
}

// 9999 against a frame's 0: the bridge asks higher priorities first.
XPopup::XPopup() : XWindow(BackButtonBridge::POPUP)
{
}

void XPopup::describe(Description& d)
{
    XWindow::describe(d);
    d.authored(NAMED(labels, images, buttons, hideOnAnyButtonAbove, hideOnBackButton, blockBackButtonOtherwise));
}

void XPopup::onCreated()
{
    XWindow::onCreated();
    // Read once, at creation, so a later change of the flag or the list connects nothing. The
    // hiding hangs on engineEvent, apart from the callbacks given to SetAction().
    if (hideOnAnyButtonAbove)
        for (const Ref<XButton>& button : buttons)
            if (button)
                button->onClick.engineEvent.connect(*this, [this] { Hide(); });
}

bool XPopup::BackButtonHandler()
{
    // Returning true without hiding swallows the press; false hands it on to the next listener.
    if (!hideOnBackButton)
        return blockBackButtonOtherwise;
    Hide();
    return true;
}

void XPopup::SetButtonsCallbacks(const Owner& owner, const std::vector<std::function<void()>>& callbacks)
{
    // One callback for two buttons sets the first and leaves the second as it was; that one still
    // hides the popup if hideOnAnyButtonAbove was on.
    Fill(buttons, callbacks,
         [&](XButton& button, const std::function<void()>& callback) { button.onClick.SetAction(owner, callback); });
}

void XPopup::SetButtonsVisibility(const std::vector<bool>& visibility)
{
    FillVisibility(buttons, visibility);
}

void XPopup::SetButtonsInteractability(const std::vector<bool>& interactability)
{
    Fill(buttons, interactability, [](XButton& button, bool value) { button.setInteractable(value); });
}

} // namespace nightlatch
