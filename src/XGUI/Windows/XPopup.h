#pragma once

#include "XGUI/Names/XNames.h"
#include "XGUI/Utils/XSlots.h"
#include "XGUI/Windows/XPopupCreator.h"
#include "XGUI/Windows/XWindow.h"

namespace nightlatch {

class XButton;

/// A window over the frames: a question, a reward, the bag. Each request makes a new one from the template that
/// ui/windows/popups.json names:
///
///     XPopup::Create(*this, XPopupNames::GenericYesDismiss)
///         .SetLabelsTexts({LocalizedThing("Shop.buy_title"), LocalizedThing("Shop.buy_question")})
///         .SetButtonsCallbacks({[this] { Buy(); }})
///         .AddToQueue();
class XPopup : public XWindow, public XSlots
{
public:
    /// `owner` is who wants to know what the player answers. Throws std::out_of_range "Cannot find popup: NAME" or
    /// "Couldn't find canvas: NAME".
    static XPopupCreator Create(const Owner& owner, const XPopupName& popupName);
    static XPopupCreator Create(const Owner& owner, const XPopupName& popupName, const XCanvasName& canvasName);

    XPopup();

    std::vector<Ref<XButton>> buttons;
    bool hideOnAnyButtonAbove = true;
    bool hideOnBackButton = true;
    /// If it does not hide, nothing else shall happen either.
    bool blockBackButtonOtherwise = true;

    XPopupName popupName; // set by whoever made it

    // Beside those for texts and images. A callback takes the place of an earlier one, and runs when the popup has
    // begun to hide.
    void SetButtonsCallbacks(const Owner& owner, const std::vector<std::function<void()>>& callbacks);
    void SetButtonsVisibility(const std::vector<bool>& visibility);
    void SetButtonsInteractability(const std::vector<bool>& interactability);

    void describe(Description& d);

protected:
    void onCreated() override;
    const std::string& WindowName() const override { return popupName.Name(); }
    bool BackButtonHandler() override;
};

} // namespace nightlatch
