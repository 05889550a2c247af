/*
 * Collects what one element wants its tooltip to tell and writes it into whichever tooltip it is
 * given. The setters only store values, so content can be filled in long before a tooltip exists;
 * Apply does the writing. Since tooltips are used by one element after another, Apply puts back
 * the template's state before each list it sets.
 */
#include "XGUI/Tooltips/XTooltipContent.h"

#include "XGUI/Tooltips/XTooltip.h"

namespace nightlatch {

void XTooltipContent::describe(Description& d)
{
    d.authored(NAMED(labelsText, imagesSprites, labelsVisibility, imagesVisibility, onShow));
}

XTooltipContent& XTooltipContent::SetLabelsTexts(const std::vector<std::string>& texts)
{
    labelsText.clear();
    for (const std::string& text : texts)
        labelsText.push_back(LocalizedThing::MakeCustom(text));
    return *this;
}

XTooltipContent& XTooltipContent::SetLabelText(std::size_t label, std::string text)
{
    // Grows the list as needed: setting label 2 of an empty list makes three entries, and the
    // first two are default ones that Apply passes on as well.
    if (labelsText.size() <= label)
        labelsText.resize(label + 1);
    labelsText[label] = LocalizedThing::MakeCustom(std::move(text));
    return *this;
}

XTooltipContent& XTooltipContent::SetLabelsVisibility(std::deque<bool> visibility)
{
    labelsVisibility = std::move(visibility);
    return *this;
}

XTooltipContent& XTooltipContent::SetImagesSprites(std::vector<Sprite> sprites)
{
    imagesSprites = std::move(sprites);
    return *this;
}

XTooltipContent& XTooltipContent::SetImagesVisibility(std::deque<bool> visibility)
{
    imagesVisibility = std::move(visibility);
    return *this;
}

void XTooltipContent::OnShow(const Owner& owner, std::function<void(XTooltip&)> callback)
{
    // Without this, each call would add a callback beside the earlier ones.
    onShowTooltip.clear();
    onShowTooltip.connect(owner, std::move(callback));
}

// The authored onShow action stays; the callback given in code goes.
void XTooltipContent::Clear()
{
    labelsText.clear();
    imagesSprites.clear();
    labelsVisibility.clear();
    imagesVisibility.clear();
    onShowTooltip.clear();
}

void XTooltipContent::Apply(XTooltip& tooltip) const
{
    // A shorter list than the tooltip's leaves the rest as in the template.
    tooltip.ResetLabelsTexts();
    // With three labels in the tooltip and one text here, label 0 gets the text and the other two
    // keep what the reset gave them.
    tooltip.SetLabelsTexts({labelsText.begin(), labelsText.end()});
    tooltip.ResetLabelsVisibility();
    tooltip.SetLabelsVisibility({labelsVisibility.begin(), labelsVisibility.end()});
    tooltip.ResetImagesSprites();
    tooltip.SetImagesSprites(imagesSprites);
    tooltip.ResetImagesVisibility();
    tooltip.SetImagesVisibility({imagesVisibility.begin(), imagesVisibility.end()});
    // Run last, so that both find the tooltip filled in and can still change it; the authored
    // action comes before the callback.
    onShow.Invoke();
    onShowTooltip.raise(tooltip);
}

} // namespace nightlatch
