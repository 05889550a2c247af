#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"

namespace engine {

class Painter;

/// An element that can be seen. It fills its rectangle.
class Graphic : public UiComponent
{
public:
    Color color{1, 1, 1, 1};
    /// Whether a finger on it reaches this element, or those above that handle it; also where it is transparent.
    bool catchesPointer = true;
    bool ignoresMask = false;

    /// Multiplied with the colour, for the looks of a control. A fade runs on real time.
    Color tint{1, 1, 1, 1};
    void fadeTint(Color to, float seconds);

    virtual void paint(Painter& painter) const = 0;
    /// Takes over what a style says, before anybody reads it.
    virtual void prepare() {}

    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    Graphic() : UiComponent(Role::Graphic) {}
    /// For those derived from it to call first.
    Color shownColor() const { return color * tint; }

private:
    Tween fade;
};

} // namespace engine
