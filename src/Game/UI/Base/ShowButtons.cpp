/*
 * Opens the popup or frame that was chosen in content when a button is clicked. Popups go into a
 * queue, while frames go to a container: the default one, or for XFrameHelperComponent possibly
 * one of its own. The frame button also fires FrameShowSignal, but only after the container has
 * delivered the frame.
 */
#include "Game/UI/Base/ShowButtons.h"

#include "Architecture/Signal/SignalBus.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"

#include <stdexcept>

namespace nightlatch {

void SimplePopupShowButton::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(targetPopup));
    d.operation<&SimplePopupShowButton::OnClick>();
}

void SimplePopupShowButton::OnClick()
{
    XPopup::Create(*this, targetPopup).AddToQueue();
}

void SimpleFrameShowButton::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(targetFrame));
    d.operation<&SimpleFrameShowButton::OnClick>();
}

bool SimpleFrameShowButton::IsShown() const
{
    // Without a default container no frame counts as shown, and nothing is thrown, unlike in
    // Show().
    const XFrameContainer* const container = XFrameContainer::Default();
    const XFrame* const frame = container ? container->activeFrame() : nullptr;
    return frame && frame->frameName == targetFrame;
}

Task<> SimpleFrameShowButton::Show()
{
    XFrameContainer* const container = XFrameContainer::Default();
    if (!container)
        throw std::logic_error("this scene shows no frames: " + targetFrame.Name());
    const Ref<XFrame> frame = co_await container->ShowFrame(targetFrame);
    // An empty result means there is no frame to tell of, so no signal goes out.
    if (frame)
        _signalBus->Fire(FrameShowSignal(frame->frameName));
}

void XFrameHelperComponent::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(frameName, useDefaultContainer, frameContainer));
    d.operation<&XFrameHelperComponent::Show>();
    d.operation<&XFrameHelperComponent::Hide>();
}

XFrameContainer& XFrameHelperComponent::Container() const
{
    // With useDefaultContainer set, frameContainer is ignored even if it is filled in.
    XFrameContainer* const container = useDefaultContainer ? XFrameContainer::Default() : frameContainer.get();
    return container ? *container : throw std::logic_error("no container for the frame " + frameName.Name());
}

void XFrameHelperComponent::Show()
{
    Container().ShowFrame(frameName).detach();
}
void XFrameHelperComponent::Hide()
{
    Container().HideFrame();
}

} // namespace nightlatch
