/*
 * Shows a sprite in the world as a billboard of the scenery's tableau. Entering adds the billboard
 * and keeps its id, following writes it anew under that id, and leaving removes it. One texture
 * serves all renderers of the same sprite source.
 */
#include "engine/sprites/sprite_renderer.h"

#include "engine/core/describe.h"
#include "engine/render/scenery.h"
#include "engine/window/window.h"

namespace engine {

namespace {

/// The sprites that were seen in the world, on the graphics card.
class SpriteTextures
{
public:
    unsigned get(const Sprite& sprite)
    {
        // A single lookup both finds and makes the entry, so a source is drawn and uploaded only
        // the first time.
        const auto [found, isNew] = textures.try_emplace(sprite.get());
        if (isNew) {
            found->second.sprite = sprite;
            found->second.texture =
                gl::makeTexture(sprite.get()->icon ? drawn(*sprite.get()->icon) : *sprite.get()->picture);
        }
        return found->second.texture;
    }

private:
    /// An icon's colours come multiplied by alpha; those of a picture don't.
    static Picture drawn(const Icon& icon)
    {
        constexpr int size = 128;
        Picture picture(size, size);
        std::uint8_t* to = picture.pixels.data();
        for (const Color32 c : icon.draw(size)) {
            // Divides alpha out again: a part of 64 at alpha 128 becomes 127. Zero alpha gives 0
            // instead of a division by zero, and the limit keeps rounding from running past 255.
            const auto whole = [&](int part) { return std::uint8_t(c.a ? std::min(255, part * 255 / c.a) : 0); };
            *to++ = whole(c.r), *to++ = whole(c.g), *to++ = whole(c.b), *to++ = c.a;
        }
        return picture;
    }

    struct Known
    {
        Sprite sprite; // keeps the key alive
        gl::TextureName texture;
    };
    std::unordered_map<const Sprite::Source*, Known> textures;
};

} // namespace

void SpriteRenderer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(sprite, color, size, facesCamera));
    d.operation<&SpriteRenderer::setSprite, &SpriteRenderer::setColor, &SpriteRenderer::setSize>();
}

Billboard SpriteRenderer::billboard() const
{
    Billboard board;
    board.center = object().position();
    // Half the size, as the edges lie that far on either side of the centre: a width of 0.5
    // reaches 0.25 each way.
    board.right = transformDirection(object().matrix(), {size.x / 2, 0, 0});
    board.up = transformDirection(object().matrix(), {0, size.y / 2, 0});
    board.facesCamera = facesCamera;
    board.color = color;
    // Without an open window no texture is made, and the billboard goes without one.
    if (sprite.isLoaded() && !sprite.get()->box && the<Window>().isOpen())
        board.texture = the<SpriteTextures>().get(sprite);
    return board;
}

void SpriteRenderer::enter(Tableau& tableau)
{
    shown = tableau.addBillboard(billboard());
    // An empty sprite has nothing to wait for.
    isWaiting = sprite && !sprite.isLoaded();
}

void SpriteRenderer::leave(Tableau& tableau)
{
    tableau.removeBillboard(shown);
}
void SpriteRenderer::follow(Tableau& tableau)
{
    tableau.setBillboard(shown, billboard());
}

void SpriteRenderer::onUpdate()
{
    // The picture came after the billboard was made, so it has to be shown anew.
    if (isWaiting && sprite.isLoaded())
        refresh();
}

void SpriteRenderer::setSprite(Sprite changed)
{
    if (changed == sprite)
        return;
    sprite = std::move(changed);
    refresh();
}

void SpriteRenderer::setColor(Color changed)
{
    color = changed;
    // While inactive only the field changes; the next billboard() reads it.
    if (isActiveAndEnabled())
        follow(the<Scenery>().tableau);
}

void SpriteRenderer::setSize(Vec2 changed)
{
    size = changed;
    if (isActiveAndEnabled())
        follow(the<Scenery>().tableau);
}

void registerSpriteTypes(Types& types)
{
    types.add<SpriteRenderer>();
}

} // namespace engine
