/*
 * Draws the minimap's markers: icons, texts, cones and areas. What is wanted stands in the fields
 * that each class inherits from its blip interface, and Refresh() carries it over to the images
 * and labels. Colours set directly on those are overwritten by the next Refresh().
 */
#include "Game/Controllers/Minimap/MinimapBlips.h"

#include "engine/scene/object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

namespace {

/// Nothing where there is no picture: an image without a sprite is a plain block.
template <class Key>
void Show(Image& image, const std::map<Key, Sprite>& sprites, Key key)
{
    const auto found = sprites.find(key);
    image.sprite = found == sprites.end() ? Sprite() : found->second;
    image.setEnabled(bool(image.sprite));
}

} // namespace

// The base class is no IBlip itself, so each kind of blip passes itself as asked.
void MinimapBlip::describe(Description& d, IBlip& asked)
{
    Component::describe(d);
    d.runtime(NAMED(asked.attachedTo, asked.worldPosition, asked.worldDirection, asked.keepWorldScale,
                    asked.ignoreGlobalScale, asked.edgeClamped, asked.keepFaced, asked.tint, asked.opacity,
                    asked.scale));
}

void IconMinimapBlip::describe(Description& d)
{
    MinimapBlip::describe(d, *this);
    d.authored(NAMED(image, background, icons));
    d.runtime(NAMED(icon));
}

void IconMinimapBlip::Refresh()
{
    Show(*image, icons, icon);
    // Hidden along with the icon, so that no empty backing stays behind.
    background->setEnabled(image->isEnabled());
    image->color = tint;
    // At the edge it stands half outside of the map.
    image->ignoresMask = background->ignoresMask = edgeClamped;
}

void TextMinimapBlip::describe(Description& d)
{
    MinimapBlip::describe(d, *this);
    d.authored(NAMED(label));
    d.runtime(NAMED(text));
}

void TextMinimapBlip::onCreated()
{
    // Starts from the label's own colour; otherwise the first Refresh() would replace it with the
    // tint's initial value.
    tint = label->color;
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
    MinimapBlip::describe(d, *this);
    d.authored(NAMED(dotImage, cameraImage, coneImage, styles));
    d.runtime("color, type, isBlind", {color, IConeBlip::type, isBlind});
}

void ConeMinimapBlip::Refresh()
{
    const auto style = styles.find(color);
    const Style look = style == styles.end() ? Style() : style->second;
    dotImage->color = look.dotColor * tint;
    coneImage->color = look.coneColor * tint;
    // The tint reaches the dot and the cone, while the camera keeps the colour of its style.
    cameraImage->color = look.cameraColor;
    // A blind one loses only its cone; the dot or the camera stays.
    coneImage->setEnabled(!isBlind);
    dotImage->object().setActive(IConeBlip::type == BlipConeType::Dot);
    cameraImage->object().setActive(IConeBlip::type == BlipConeType::Camera);
    dotImage->ignoresMask = coneImage->ignoresMask = edgeClamped;
}

void AreaMinimapBlip::describe(Description& d)
{
    MinimapBlip::describe(d, *this);
    d.authored(NAMED(image, types));
    d.runtime("type, radius", {IAreaBlip::type, radius});
}

void AreaMinimapBlip::Refresh()
{
    Show(*image, types, IAreaBlip::type);
    image->color = tint;
    // The size is the full width and height, so a radius of 15 gives 30 by 30.
    image->rect().setSizeDelta({2 * radius, 2 * radius});
}

} // namespace nightlatch
