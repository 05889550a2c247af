#pragma once

#include "XGUI/Core/XBaseView.h"
#include "XGUI/Names/XNames.h"
#include "XGUI/Utils/XSlots.h"

namespace nightlatch {

/// On which side of an element its tooltip stands. Auto is above or below, where there is more room.
enum class XTooltipAnchor { Auto, Top, Right, Bottom, Left, TopRight, TopLeft, BottomRight, BottomLeft };

/// A small view beside an element that tells what it is. Elements get one with XTooltipable; the XTooltipManager makes
/// them.
class XTooltip : public XBaseView, public XSlots
{
public:
    XTooltipName tooltipName; // set by the manager

    /// Stands beside the rectangle, counted from the middle of the screen, and always within the screen.
    void SetAnchor(XTooltipAnchor location, const Rect& rect);
    void RepositionTooltip();

    // As the template has it.
    void ResetLabelsTexts() { SetLabelsTexts(_defaultLabelsTexts); }
    void ResetLabelsVisibility() { SetLabelsVisibility(_defaultLabelsVisibility); }
    void ResetImagesSprites() { SetImagesSprites(_defaultImagesSprites); }
    void ResetImagesVisibility() { SetImagesVisibility(_defaultImagesVisibility); }

    void OnLateAwake() override;
    void describe(Description& d);

protected:
    void onCreated() override;
    void onLateUpdate() override;
    void OnHide() override;

private:
    /// Something that is shown for one side only, such as an arrow.
    struct AnchorVisibility
    {
        XTooltipAnchor anchor = XTooltipAnchor::Auto;
        Ref<Object> object;
        void describe(Description& d) { d.authored(NAMED(anchor, object)); }
    };
    std::vector<AnchorVisibility> anchorVisibilities;

    Rect anchorRect;
    XTooltipAnchor anchorLocation = XTooltipAnchor::Auto;
    Vec2 _recentSize;
    std::vector<std::string> _defaultLabelsTexts;
    std::vector<bool> _defaultLabelsVisibility, _defaultImagesVisibility;
    std::vector<Sprite> _defaultImagesSprites;
};

} // namespace nightlatch
