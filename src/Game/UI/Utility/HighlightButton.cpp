/*
 * Makes images pulse with an endless fade on each, and can give the XButton beside them a
 * highlighted look. Highlight goes through StopHighlight first, so old tweens are gone and alpha
 * is 1 before new ones begin.
 */
#include "Game/UI/Utility/HighlightButton.h"

#include "XGUI/XButton.h"
#include "engine/ui/motions.h"

namespace nightlatch {

namespace {

// The float divisor matters: 25 / 60 in whole numbers would be 0 instead of about 0.42.
constexpr float fadeTime = 25 / 60.f;

void ShowAsHighlighted(const Component& part, bool isOn)
{
    if (auto* const button = part.find<XButton>()) {
        button->SetAutoHighlightState(!isOn);
        button->SetOverrideHighlightState(isOn);
        button->SetHighlightState(isOn);
    }
}

} // namespace

void HighlightButton::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_isHighlighted, overrideHighlight, images));
    d.operation<&HighlightButton::Highlight>();
    d.operation<&HighlightButton::StopHighlight>();
}

void HighlightButton::onCreated()
{
    if (auto* const image = find<Image>(); image && images.empty())
        images.emplace_back(image);
}

void HighlightButton::Highlight(bool isOn)
{
    StopHighlight();
    // StopHighlight has just cleared the flag. isOn is a copy, so onEnabled can pass the flag
    // itself.
    _isHighlighted = isOn;
    if (!isOn)
        return;
    if (overrideHighlight)
        ShowAsHighlighted(*this, true);
    for (const Ref<Image>& image : images)
        if (image)
            _pulse.push_back(tween(*this, toAlpha(*image, 0), fadeTime,
                                   {.pace = Pace::Real, .loops = endless, .isBackAndForth = true}));
}

void HighlightButton::StopHighlight()
{
    _isHighlighted = false;
    ShowAsHighlighted(*this, false);
    for (Tween& each : _pulse)
        each.kill();
    _pulse.clear();
    // The fade may have been cut off half way, so each image is made opaque again.
    for (const Ref<Image>& image : images)
        if (image)
            image->color.a = 1;
}

} // namespace nightlatch
