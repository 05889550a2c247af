#pragma once

#include "engine/scene/object.h"
#include "engine/ui/painter.h"

#include <optional>

namespace engine {

class Canvas;

/// The whole user interface, drawn over the world: the<Interface>(). It is made of canvases, which are objects of the
/// scenes, and looks by itself for what has changed in them; nobody has to tell it. A program makes it after the
/// Scenery, so that it is drawn on top.
class Interface : public Owner
{
public:
    /// How many pixels one unit of a canvas has. The screen counts as 720 units high, whatever its pixels are, or as
    /// 960 wide where it is narrower than that.
    static float pixelsPerUnit();

    Interface();
    ~Interface() override;

    /// Brings all layouts up to date. That happens in each frame before timers and tweens, and again before drawing;
    /// call it to read sizes that follow from a change just made.
    void settle();
    /// Draws everything into the window; each frame does.
    void draw();
    /// Draws the canvases that stand in the world. To be called while the world's depths still count, with the camera's
    /// range.
    void drawInWorld(float near, float far);

    /// The element that a finger reaches at this point of the screen, in pixels; none where it reaches the world.
    Object* hit(Vec2 pixel) const;

    /// The middle of an element that can be seen, in pixels, by its name or the end of its path: "Shop/Close". Of
    /// several it is the topmost that a finger reaches. For scripts.
    std::optional<Vec2> findElement(std::string_view name) const;

    Screen& screen() { return painted; }

private:
    friend class Canvas;
    void add(Canvas& canvas);
    void remove(Canvas& canvas);
    std::vector<Canvas*> drawn() const; // from back to front
    void paint();

    std::vector<Canvas*> canvases;
    Screen painted;
};

} // namespace engine
