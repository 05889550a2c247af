/*
 * Brings a graphic into the look of a control's state. Apply() changes the one property that
 * `mode` selects, to the config's value or, without a config, back to the graphic's own. Those own
 * values are recorded on the first call that has a graphic, so it must come before anything else
 * alters the look. The tweened modes share `_running`, where a new motion replaces the last.
 */
#include "XGUI/Core/Style/StyleEntity.h"

#include "engine/ui/motions.h"

namespace nightlatch {

void StateConfig::describe(Description& d)
{
    d.authored(NAMED(colorTint, mainColor, sprite, visibility, localScale, localMoveOffset, fontBold, fontSize, alpha));
}

void StyleEntityBase::Apply(const Owner& control, const StateConfig* config, bool instant)
{
    if (!graphics)
        return;
    Graphic& graphic = *graphics;
    Object& object = graphic.object();
    Image* const image = dynamic_cast<Image*>(&graphic);
    Text* const text = dynamic_cast<Text*>(&graphic);
    CanvasGroup* const group = object.find<CanvasGroup>();
    // Only once: later the graphic may show another state or be halfway through a motion.
    if (!std::exchange(_isKnown, true)) {
        graphic.prepare();
        _own = {.mainColor = graphic.color,
                .sprite = image ? image->sprite : Sprite(),
                .localMoveOffset = object.localPosition(),
                .fontBold = text && text->isBold,
                .fontSize = !text                                    ? 0
                            : text->isAutoSized && text->maxSize > 0 ? text->maxSize
                                                                     : text->fontSize,
                .alpha = group ? group->alpha : 1};
        // Kept apart from _own because a config's localScale is a factor upon it.
        _ownScale = object.localScale();
    }
    const bool isOwn = !config;
    const StateConfig& to = isOwn ? _own : *config;
    const auto run = [&](TweenMotion motion) {
        _running.kill();
        // An instant change is a tween of length 0, so it too ends the motion before it.
        _running = tween(control, std::move(motion), instant ? 0 : animationTime, {.pace = Pace::Real});
    };
    switch (mode) {
    case StyleMode::ColorTint:
        return graphic.fadeTint(to.colorTint, instant ? 0 : animationTime);
    case StyleMode::MainColor:
        return run(toColor(graphic, to.mainColor));
    case StyleMode::SpriteSwap:
        // A config without a sprite leaves the image as it is; only the own look may put back an
        // empty one.
        if (image && (to.sprite || isOwn))
            image->sprite = to.sprite;
        return;
    case StyleMode::ObjectVisibility:
        return object.setActive(to.visibility);
    case StyleMode::TweenScale:
        return run(toLocalScale(object, _ownScale * to.localScale));
    case StyleMode::TweenOffsetMove:
        // The own value is a position, a config's an offset from it: (10, 0) with (0, 5) gives
        // (10, 5). Adding it to itself would double it.
        return run(toLocalPosition(object, isOwn ? _own.localMoveOffset : _own.localMoveOffset + to.localMoveOffset));
    case StyleMode::FontBold:
        if (text)
            text->isBold = to.fontBold;
        return;
    case StyleMode::FontSize: {
        // A size of 0 or less in a config stands for the own size.
        const float size = to.fontSize > 0 ? to.fontSize : _own.fontSize;
        // For auto-sized text the upper limit is what moves.
        if (text && text->isAutoSized)
            run(change(
                *text, [text] { return text->maxSize; }, [text](float now) { text->maxSize = now; }, size));
        else if (text)
            run(toFontSize(*text, size));
        return;
    }
    case StyleMode::CanvasGroupAlpha:
        // Without a CanvasGroup on the graphic's object nothing happens.
        if (group)
            run(toAlpha(*group, to.alpha));
    }
}

} // namespace nightlatch
