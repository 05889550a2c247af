/*
 * Switches the pictures of a button between their on and off looks, and makes the first of them
 * pulse to draw attention. Restyle() sets the look from the on state alone, so it also serves to
 * undo what a pulse has done to the colours.
 */
#include "Game/UI/HUD/HUDButtonBase.h"

#include "engine/scene/object.h"
#include "engine/ui/motions.h"
#include "engine/ui/touch_controls.h"

namespace nightlatch {

namespace {

constexpr std::size_t pulsingImages = 2;
constexpr float pulseTime = 0.42f; // from full to nothing

} // namespace

void HUDButtonBase::StyleState::describe(Description& d)
{
    d.authored(NAMED(image, colorOn, colorOff, spriteOn, spriteOff));
}

void HUDButtonBase::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(styleState, keyHint));
    d.computed<&HUDButtonBase::IsOn>();
    d.computed<&HUDButtonBase::IsHighlighted>();
    d.operation<&HUDButtonBase::Highlight>();
    d.operation<&HUDButtonBase::StopHighlight>();
}

TouchButton& HUDButtonBase::Button() const
{
    // The TouchButton has to be on this same object.
    return *find<TouchButton>();
}

void HUDButtonBase::SetIsOn(bool isOn)
{
    _isOn = isOn;
    Restyle();
}

void HUDButtonBase::Restyle() const
{
    for (const StyleState& style : styleState) {
        if (!style.image)
            continue;
        style.image->color = _isOn ? style.colorOn : style.colorOff;
        // With only one sprite assigned, the picture keeps the one it has and just its colour
        // changes.
        if (style.spriteOn && style.spriteOff)
            style.image->sprite = _isOn ? style.spriteOn : style.spriteOff;
    }
}

void HUDButtonBase::SetShown(bool isShown)
{
    object().setActive(isShown);
    if (keyHint)
        keyHint->setActive(isShown);
}

void HUDButtonBase::Highlight(bool isHighlighted)
{
    // A repeated request would start the pulse anew. Refusing to start with fewer than two styles
    // also lets the loop below index them without a check.
    if (_isHighlighted == isHighlighted || (isHighlighted && styleState.size() < pulsingImages))
        return;
    _isHighlighted = isHighlighted;
    for (Tween& pulse : _pulse)
        pulse.kill();
    _pulse.clear();
    // The pulse may have been stopped half faded; the style's colours bring the alpha back.
    if (!isHighlighted)
        return Restyle();
    for (std::size_t i = 0; i < pulsingImages; ++i)
        if (Image* const image = styleState[i].image.get())
            _pulse.push_back(
                tween(*this, toAlpha(*image, 0), pulseTime,
                      {.ease = Ease::Linear, .pace = Pace::Real, .loops = endless, .isBackAndForth = true}));
}

} // namespace nightlatch
