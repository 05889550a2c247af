#pragma once

#include "Database/LocalizedThing.h"
#include "XGUI/Core/XAction.h"
#include "engine/ui/sprite.h"

#include <deque>

namespace nightlatch {

class XTooltip;

/// What the tooltip of one element shows. What is not set here is as in the tooltip's template.
class XTooltipContent
{
public:
    XTooltipContent& SetLabelsTexts(const std::vector<std::string>& texts);
    XTooltipContent& SetLabelText(std::size_t label, std::string text);
    XTooltipContent& SetLabelsVisibility(std::deque<bool> visibility);
    XTooltipContent& SetImagesSprites(std::vector<Sprite> sprites);
    XTooltipContent& SetImagesVisibility(std::deque<bool> visibility);
    /// Each time it is shown, after all else; a new callback takes the place of the last. Components of the tooltip's
    /// object are found with tooltip.find<T>().
    void OnShow(const Owner& owner, std::function<void(XTooltip&)> callback);

    void Apply(XTooltip& tooltip) const;
    /// Nothing is set afterwards.
    void Clear();

    void describe(Description& d);

private:
    std::vector<LocalizedThing> labelsText;
    std::vector<Sprite> imagesSprites;
    std::deque<bool> labelsVisibility, imagesVisibility; // fields cannot be vectors of them
    XAction onShow;
    Event<XTooltip&> onShowTooltip;
};

} // namespace nightlatch
