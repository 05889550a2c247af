#pragma once

#include "XGUI/Names/XNames.h"
#include "XGUI/Windows/XWindow.h"

namespace nightlatch {

class XFrameContainer;

/// A full-screen window: the shop, the computer. An XFrameContainer makes it when it is first asked for, and keeps it
/// until the player chooses another language.
class XFrame : public XWindow
{
public:
    XFrame();

    /// Both ways to leave it can lead out of all frames, or back to the one before.
    bool hideOnBackButton = false;
    bool hideOnBackButton_ToPrevious = false, hideOnOverlayClick_ToPrevious = false;

    // Set by the container; a frame that stands outside of any has an authored name.
    XFrameName frameName;
    Ref<XFrameContainer> container;

    void HideToPreviousFrame();

    void describe(Description& d);

protected:
    const std::string& WindowName() const override { return frameName.Name(); }
    bool BackButtonHandler() override;
    void OverlayClickHandler() override { Leave(hideOnOverlayClick_ToPrevious); }

private:
    void Leave(bool toPrevious);
};

} // namespace nightlatch
