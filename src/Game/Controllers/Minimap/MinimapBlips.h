#pragma once

#include "Data/Minimap/IBlip.h"
#include "engine/scene/component.h"
#include "engine/ui/sprite.h"

#include <map>

namespace engine {
class CanvasGroup;
class Image;
class Text;
} // namespace engine

namespace nightlatch {

/// A marker as it stands on the minimap. The game sees only its IBlip; MinimapController looks in each frame at what
/// was asked of it.
class MinimapBlip : public Component
{
public:
    virtual IBlip& Asked() = 0;
    /// Looks as it was asked to.
    virtual void Refresh() = 0;
    /// An area is always as large as in the world.
    virtual bool IsArea() const { return false; }

protected:
    void describe(Description& d, IBlip& asked);
};

class IconMinimapBlip final : public MinimapBlip, public IIconBlip
{
public:
    IBlip& Asked() override { return *this; }
    void Refresh() override;
    void describe(Description& d);

private:
    Ref<Image> image, background;
    std::map<BlipIcon, Sprite> icons;
};

class TextMinimapBlip final : public MinimapBlip, public ITextBlip
{
public:
    IBlip& Asked() override { return *this; }
    void Refresh() override;
    void describe(Description& d);

protected:
    void onCreated() override;

private:
    Ref<Text> label;
};

class ConeMinimapBlip final : public MinimapBlip, public IConeBlip
{
public:
    IBlip& Asked() override { return *this; }
    void Refresh() override;
    void describe(Description& d);

    struct Style
    {
        Color dotColor, cameraColor, coneColor;
        void describe(Description& d);
    };

private:
    Ref<Image> dotImage, cameraImage, coneImage;
    std::map<BlipConeColor, Style> styles; // invisible without one
};

class AreaMinimapBlip final : public MinimapBlip, public IAreaBlip
{
public:
    IBlip& Asked() override { return *this; }
    void Refresh() override;
    bool IsArea() const override { return true; }
    void describe(Description& d);

private:
    Ref<Image> image;
    std::map<BlipAreaType, Sprite> types;
};

} // namespace nightlatch
