/*
 * Writes a Progressor's value, or one minus it, into an image's fill amount, looking for the image
 * when none is set.
 */
#include "Game/UI/Utility/ProgressTargetSlicedFillImage.h"

namespace nightlatch {

void ProgressTargetSlicedFillImage::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(Image, TargetProgress));
}

void ProgressTargetSlicedFillImage::onProgress(float progress)
{
    if (!Image)
        Image = find<engine::Image>();
    // Inverted, 0.25 fills 0.75 of the bar.
    if (Image)
        Image->fillAmount = TargetProgress == nightlatch::TargetProgress::Progress ? progress : 1 - progress;
}

} // namespace nightlatch
