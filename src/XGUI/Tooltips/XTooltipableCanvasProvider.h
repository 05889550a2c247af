#pragma once

#include "XGUI/Tooltips/IXTooltipableProvider.h"
#include "engine/ui/pointer.h"

namespace nightlatch {

/// Lets an element of the interface show its tooltip when it is tapped: from the press on, until something else is
/// tapped or the element once more. A finger that leaves it before the release has only had a look.
class XTooltipableCanvasProvider final : public Component,
                                         public IXTooltipableProvider,
                                         public SelectHandler,
                                         public DeselectHandler,
                                         public PointerDownHandler,
                                         public PointerUpHandler,
                                         public PointerEnterHandler,
                                         public PointerExitHandler
{
public:
    Object& GetObject() const override { return object(); }
    Rect GetScreenBounds() const override;

    void Show();
    void Hide();
    void Toggle() { _visible ? Hide() : Show(); }

    void onSelect() override;
    void onDeselect() override;
    void onPointerDown(const Pointer&) override;
    void onPointerUp(const Pointer&) override;
    void onPointerEnter(const Pointer&) override { _isIn = true; }
    void onPointerExit(const Pointer&) override;

    void describe(Description& d);

protected:
    void onDisabled() override;

private:
    bool _isIn = false, _isDown = false, _selected = false;
    bool _downShown = false; // by this press
    bool _visible = false;
    std::int64_t _shownInFrame = 0;
};

} // namespace nightlatch
