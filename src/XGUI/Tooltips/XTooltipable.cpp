/*
 * Shows a tooltip for as long as the provider reports that the pointer is on its element. OnIn
 * asks the manager for a tooltip, which may take a while; RequestTooltip then hands it to Show, or
 * back to the manager if it is no longer wanted. OnOut starts the hiding, but _tooltip is kept
 * until the view reports Hidden, so a pointer that returns early gets the same one.
 */
#include "XGUI/Tooltips/XTooltipable.h"

#include "XGUI/Tooltips/XTooltipManager.h"
#include "XGUI/Tooltips/XTooltipableCanvasProvider.h"
#include "engine/core/runtime.h"
#include "engine/ui/interface.h"

namespace nightlatch {

void XTooltipable::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(preferedAnchorLocation, punchAnimation, playPunchOnShow, playPunchOnHide, onTooltipShow,
                     onTooltipHide, tooltipName, anchorLocation, content));
    d.operation<&XTooltipable::SetTitle>();
    d.operation<&XTooltipable::SetDescription>();
}

void XTooltipable::onCreated()
{
    if (!_tooltipable)
        SetTooltipable();
}

// An element disabled under the pointer ends its own hover, so that its tooltip does not stay
// behind.
void XTooltipable::onDisabled()
{
    if (_isIn)
        OnOut();
}

void XTooltipable::SetTooltipable()
{
    // A provider already on the object comes first; one for the canvas is added only if there is
    // none and the object has a RectTransform.
    IXTooltipableProvider* provider = find<IXTooltipableProvider>();
    if (!provider && find<RectTransform>())
        provider = &object().add<XTooltipableCanvasProvider>();
    if (provider)
        SetTooltipable(provider);
    else
        logError("XTooltipable " + object().name + " has no valid provider, or is not on canvas.", object().name);
}

void XTooltipable::SetTooltipable(IXTooltipableProvider* tooltipable)
{
    // The same provider again leaves a running hover alone. Null passes this test and so always
    // disconnects.
    if (tooltipable && _tooltipable == tooltipable)
        return;
    // The old provider is cut off before the running hover is ended, so it cannot start another.
    _hover.clear();
    if (_isIn)
        OnOut();
    _tooltipable = tooltipable;
    if (tooltipable) {
        tooltipable->onHoverIn.connect(_hover, [this] { OnIn(); });
        tooltipable->onHoverOut.connect(_hover, [this] { OnOut(); });
    }
}

XTooltipContent& XTooltipable::SetTooltip(XTooltipName name, XTooltipAnchor location)
{
    tooltipName = std::move(name);
    anchorLocation = location;
    content.Clear();
    return content;
}

void XTooltipable::SetLabel(std::size_t label, std::string text)
{
    content.SetLabelText(label, std::move(text));
    if (_isIn && _tooltip)
        content.Apply(*_tooltip);
}

// ------------------------------------------------------------------------------------------------------------- showing

void XTooltipable::OnIn()
{
    _isIn = true;
    if (_tooltip) { // it has not gone yet
        if (_tooltip->tooltipName == tooltipName)
            content.Apply(*_tooltip);
        _tooltip->Show();
        return;
    }
    if (IsTooltipSet())
        RequestTooltip(the<XTooltipManager>(), this).detach();
    if (playPunchOnShow)
        punchAnimation.Play(object());
    onTooltipShow.Invoke();
}

/// The tooltip goes back to the manager, whatever becomes of the one who asked.
Task<> XTooltipable::RequestTooltip(XTooltipManager& manager, Ref<XTooltipable> asker)
{
    const Ref<XTooltip> tooltip = co_await manager.GetTooltip(asker->tooltipName);
    // Much can change during the wait: the asker may be gone, the pointer may have left, or the
    // provider may have been cleared. If the pointer left and came back, two requests are under
    // way; the first to arrive is shown and the second goes back.
    if (asker && asker->_isIn && !asker->_tooltip && asker->_tooltipable)
        asker->Show(*tooltip);
    else
        manager.ReturnTooltip(*tooltip);
}

void XTooltipable::Show(XTooltip& tooltip)
{
    _tooltip = &tooltip;
    // A hidden tooltip returns to the manager and may serve another element next, so this one must
    // let go of it.
    tooltip.visibilityStatus().onChange(_untilHidden, [this](XViewVisibilityState state) {
        if (state == XViewVisibilityState::Hidden) {
            _untilHidden.clear();
            _tooltip = nullptr;
        }
    });
    // The order matters: the texts decide the size, and Place needs the final size to keep the
    // tooltip within the screen.
    tooltip.Show();
    content.Apply(tooltip);
    the<Interface>().settle(); // its size follows from its texts
    Place();
}

void XTooltipable::Place()
{
    // The side given to SetTooltip comes first and the authored preference stands in for Auto; if
    // both are Auto, the tooltip chooses by the half of the screen.
    _tooltip->SetAnchor(anchorLocation == XTooltipAnchor::Auto ? preferedAnchorLocation : anchorLocation,
                        _tooltipable->GetScreenBounds());
}

void XTooltipable::onLateUpdate()
{
    // Only for providers that ask for it, such as things that move on the screen; others are
    // placed once when shown.
    if (_isIn && _tooltip && _tooltipable && _tooltipable->requireConstantTooltipUpdate)
        Place();
}

void XTooltipable::OnOut()
{
    // Cleared first, so that a request still under way gives its tooltip back when it arrives.
    _isIn = false;
    if (_tooltip)
        _tooltip->Hide();
    if (playPunchOnHide)
        punchAnimation.Play(object());
    onTooltipHide.Invoke();
}

} // namespace nightlatch
