#pragma once

#include "engine/render/drawn.h"
#include "engine/ui/sprite.h"

namespace engine {

/// A picture or an icon that stands in the world at its object's place: a question mark above somebody's head, a hint
/// where a thing can be used. What is nearer covers it.
class SpriteRenderer : public Drawn
{
public:
    Sprite sprite; // none shows nothing
    Color color{1, 1, 1, 1};
    Vec2 size{0.5f, 0.5f};   // metres, before the object's own scale
    bool facesCamera = true; // and never fills the view

    // These show the change at once.
    void setSprite(Sprite changed);
    void setColor(Color changed);
    void setAlpha(float alpha) { setColor({color.r, color.g, color.b, alpha}); }
    void setSize(Vec2 changed);

    void describe(Description& d);

protected:
    void onUpdate() override;
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau& tableau) override;

private:
    Billboard billboard() const;
    Tableau::Id shown = Tableau::none;
    bool isWaiting = false; // for its picture
};

void registerSpriteTypes(Types& types);

} // namespace engine
