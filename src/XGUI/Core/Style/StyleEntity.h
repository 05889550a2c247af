#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/tween/tween.h"
#include "engine/ui/sprite.h"

#include <map>

namespace engine {
class Graphic;
}

namespace nightlatch {

/// What changes with the state. Each takes one value of StateConfig.
enum class StyleMode {
    ColorTint,        // colorTint, multiplied with the colour
    MainColor,        // mainColor
    SpriteSwap,       // sprite
    ObjectVisibility, // visibility, of the whole object
    TweenScale,       // localScale, times the own one
    TweenOffsetMove,  // localMoveOffset, from the own place
    FontBold,         // fontBold
    FontSize,         // fontSize; 0 is the own one
    CanvasGroupAlpha, // alpha, of the canvas group on the object
};

struct StateConfig
{
    Color colorTint{1, 1, 1, 1}, mainColor{1, 1, 1, 1};
    Sprite sprite;
    bool visibility = true;
    float localScale = 1;
    Vec3 localMoveOffset;
    bool fontBold = false;
    float fontSize = 0;
    float alpha = 1;

    void describe(Description& d);
};

/// How one graphic of a control follows its state.
class StyleEntityBase
{
public:
    Ref<Graphic> graphics;
    StyleMode mode = StyleMode::ColorTint;
    float animationTime = 0.1f; // seconds

protected:
    /// None is the look that the graphic had at first. `control` is for whom it runs.
    void Apply(const Owner& control, const StateConfig* config, bool instant);

private:
    bool _isKnown = false;
    StateConfig _own; // what it was like at first, with scale, place and size in full
    Vec3 _ownScale;
    Tween _running;
};

/// In content, states that look as authored need no line:
///
///     { "graphics": "Icon", "mode": "MainColor", "configs": { "Selected": { "mainColor": "amber" } } }
template <class TEnum>
class StyleEntity : public StyleEntityBase
{
public:
    std::map<TEnum, StateConfig> configs;

    void DoStateTransition(const Owner& control, TEnum state, bool instant)
    {
        const auto config = configs.find(state);
        Apply(control, config == configs.end() ? nullptr : &config->second, instant);
    }
    void describe(Description& d) { d.authored(NAMED(graphics, mode, animationTime, configs)); }
};

/// How all that belongs to a control follows one of its states.
template <class TEnum>
class StyleData
{
public:
    std::vector<StyleEntity<TEnum>> entities;

    /// The same state again does nothing, unless it is forced or must now be there at once.
    void DoStateTransition(const Owner& control, TEnum state, bool instant, bool force = false)
    {
        if (!force && _lastState == state && (_wasInstant || !instant))
            return;
        _lastState = state;
        _wasInstant = instant;
        for (StyleEntity<TEnum>& entity : entities)
            entity.DoStateTransition(control, state, instant);
    }
    /// What the state multiplies the graphic's colour with.
    Color TintOf(const Graphic& graphic) const
    {
        Color tint{1, 1, 1, 1};
        for (const StyleEntity<TEnum>& entity : entities)
            if (_lastState && entity.mode == StyleMode::ColorTint && entity.graphics == &graphic)
                if (const auto config = entity.configs.find(*_lastState); config != entity.configs.end())
                    tint = tint * config->second.colorTint;
        return tint;
    }

private:
    std::optional<TEnum> _lastState;
    bool _wasInstant = false;
};

} // namespace nightlatch
