#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/inject.h"
#include "engine/core/task.h"

/// For buttons in content that open a window and do nothing else.
namespace nightlatch {

class SignalBus;
class XFrameContainer;

/// After the popups that are open already: it waits until they are closed.
class SimplePopupShowButton final : public ArchitectureBehaviour
{
public:
    void OnClick();
    void describe(Description& d);

private:
    XPopupName targetPopup;
};

/// Also tells the game which frame the player has opened.
class SimpleFrameShowButton final : public ArchitectureBehaviour
{
public:
    void OnClick() { Show().detach(); }
    bool IsShown() const;
    void describe(Description& d);

private:
    Task<> Show();
    Inject<SignalBus> _signalBus;
    XFrameName targetFrame;
};

/// Opens and closes a frame, in the container of the whole screen or in one of its own.
class XFrameHelperComponent final : public Component
{
public:
    void Show();
    void Hide();
    void describe(Description& d);

private:
    XFrameContainer& Container() const;
    XFrameName frameName;
    bool useDefaultContainer = false;
    Ref<XFrameContainer> frameContainer;
};

} // namespace nightlatch
