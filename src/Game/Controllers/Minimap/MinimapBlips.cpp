#include "Game/Controllers/Minimap/MinimapBlips.h"

#include "engine/scene/object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

namespace {

template <class Key>
Sprite SpriteOf(const std::map<Key, Sprite>& sprites, Key key)
{
    const auto found = sprites.find(key);
    return found == sprites.end() ? Sprite() : found->second;
}

} // namespace

void IconMinimapBlip::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(image, background, icons));
}

void IconMinimapBlip::Refresh()
{
    image->sprite = SpriteOf(icons, icon);
    image->color = tint;
    // At the edge it stands half outside of the map.
    image->ignoresMask = background->ignoresMask = edgeClamped;
}

void TextMinimapBlip::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(label));
}

void TextMinimapBlip::Refresh()
{
    label->text = text;
    label->color = tint;
    label->ignoresMask = edgeClamped;
}

void ConeMinimapBlip::Style::describe(Description& d)
{
    d.authored(NAMED(dotColor, cameraColor, coneColor));
}

void ConeMinimapBlip::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(dotImage, cameraImage, coneImage, styles));
}

void ConeMinimapBlip::Refresh()
{
    const auto style = styles.find(color);
    const Style look = style == styles.end() ? Style() : style->second;
    dotImage->color = look.dotColor * tint;
    coneImage->color = look.coneColor * tint;
    cameraImage->color = look.cameraColor;
    dotImage->object().setActive(IConeBlip::type == BlipConeType::Dot);
    cameraImage->object().setActive(IConeBlip::type == BlipConeType::Camera);
    dotImage->ignoresMask = coneImage->ignoresMask = edgeClamped;
}

void AreaMinimapBlip::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(image, types));
}

void AreaMinimapBlip::Refresh()
{
    image->sprite = SpriteOf(types, IAreaBlip::type);
    image->color = tint;
    image->rect().setSizeDelta({2 * radius, 2 * radius});
}

} // namespace nightlatch
