#include "XGUI/Windows/XWindow.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Utils/SimpleClickHandler.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "engine/core/log.h"
#include "engine/input/actions.h"
#include "engine/scope/scope.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

namespace {

constexpr const char* worldActions = "Default"; // in content/input/actions.json: walking, driving, using things

} // namespace

void XWindow::describe(Description& d)
{
    XBaseView::describe(d);
    d.authored(NAMED(hideOnOverlayClick, overlayToHideOnClick, takesInput));
}

void XWindow::onCreated()
{
    XBaseView::onCreated();
    object().setActive(false); // until it is shown
    visibilityStatus().onChange(*this, [this](XViewVisibilityState state) {
        if (takesInput && (state == XViewVisibilityState::Showing || state == XViewVisibilityState::Hiding))
            the<Pointers>().finishTap();
        // What is around the content lets nothing through from the beginning.
        if (canvasGroup && canvasGroup != contentCanvasGroup)
            canvasGroup->blocksPointer = state != XViewVisibilityState::Hiding;
    });
    if (overlayToHideOnClick) {
        SimpleClickHandler* handler = overlayToHideOnClick->find<SimpleClickHandler>();
        if (!handler)
            handler = &overlayToHideOnClick->add<SimpleClickHandler>();
        handler->onClick.connect(*this, [this] {
            if (hideOnOverlayClick)
                OverlayClickHandler();
        });
        // A finger that comes down before it can see the window doesn't mean to leave it.
        visibilityStatus().observe(*this, [handler = Ref(handler)](XViewVisibilityState state) {
            if (handler)
                handler->setEnabled(state == XViewVisibilityState::Visible);
        });
    } else if (hideOnOverlayClick)
        logError("Missing overlayToHideOnClick!", object().name);
}

void XWindow::OnShow()
{
    XBaseView::OnShow();
    if (takesInput) {
        the<Pointers>().select(nullptr); // what was selected is covered, with its tooltip
        the<Input>().freePointer(*this);
        the<Actions>().pause(worldActions, *this);
    }
    Tell<ShowWindowUISignal>();
    if (!takesInput)
        return;
    BackButtonBridge& backButton = BackButtonBridge::Instance();
    backButton.RemoveListener(*this); // it may be here still, if it was about to hide
    backButton.AddListener(
        *this, [this] { return isVisible() && BackButtonHandler(); }, backButtonPriority);
}

void XWindow::OnHide()
{
    XBaseView::OnHide();
    Tell<HideWindowUISignal>();
    if (isVisible() || !takesInput)
        return;
    BackButtonBridge::Instance().RemoveListener(*this);
    the<Input>().releasePointer(*this);
    the<Actions>().resume(worldActions, *this);
}

/// Whatever goes wrong there, the window comes and goes.
template <class Signal>
void XWindow::Tell() const
{
    const GameStateManager* const manager = GameStateManager::Instance();
    const Scope* const container = manager ? manager->CurrentContainer() : nullptr;
    if (const SignalBus* const bus = container ? container->find<SignalBus>() : nullptr)
        try {
            bus->Fire(Signal(WindowName(), IdentifierName()));
        } catch (...) {
            logException(object().name);
        }
}

} // namespace nightlatch
