#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Controllers/Minimap/MinimapBlips.h"
#include "Game/Interfaces/World/IMinimapController.h"
#include "engine/core/inject.h"
#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"

#include <vector>

namespace nightlatch {

class ICameraHelper;
class ICarManager;
class IMinimapManager;
class IMinimapProjector;
class MinimapConfiguration;

/// The minimap on the screen. The player's view is its middle and points up; the picture and the markers on it move
/// below.
class MinimapController final : public ArchitectureBehaviour, public IMinimapController
{
public:
    ITextBlip& CreateTextBlip() override { return Create<TextMinimapBlip>(textBlip); }
    IIconBlip& CreateIconBlip() override { return Create<IconMinimapBlip>(iconBlip); }
    IConeBlip& CreateConeBlip() override { return Create<ConeMinimapBlip>(coneBlip); }
    IAreaBlip& CreateAreaBlip() override { return Create<AreaMinimapBlip>(areaBlip); }
    void DestroyBlip(IBlip& blip) override;
    void ClearBlips() override;
    void MoveToBack(IBlip& blip) override;
    void BringToFront(IBlip& blip) override;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onStarted() override;
    void onDisabled() override { _microUpdate.clear(); }

private:
    template <class Blip>
    Blip& Create(const Ref<Object>& blip)
    {
        Blip& created = *blip->clone(blipContainer.get()).template find<Blip>();
        _blips.emplace_back(&created);
        return created;
    }
    MinimapBlip* Find(const IBlip& blip) const;

    void MicroUpdate();
    void Show(IMinimapProjector& projector);
    void Place(MinimapBlip& blip) const;
    float Zoom() const;
    void TweenZoom();
    float GetActualVisibilityRadius() const { return visibilityRadius / Zoom(); } // metres

    Inject<MinimapConfiguration> minimapConfiguration;
    Inject<ICarManager> carManager;
    InjectOptional<IMinimapManager> minimapManager;
    InjectOptional<ICameraHelper> cameraHelper;

    // Each in the one before: a window, what turns with the player, what grows with the zoom, and the picture.
    Ref<RectTransform> area;
    Ref<Object> pivot, zoomer;
    Ref<Image> mapImage;
    Ref<Object> blipContainer; // at the picture's top left corner
    float visibilityRadius = 25, globalBlipScale = 1;
    Ref<Object> textBlip, iconBlip, coneBlip, areaBlip; // what markers are made from
    Ref<CanvasGroup> normalTinter, sneakTinter;         // over the map while the player stands or crouches; or none

    std::vector<Ref<MinimapBlip>> _blips;
    Ref<IMinimapProjector> _projector; // whose picture is shown
    Tween _zooming;
    Subscriptions _microUpdate{*this};
};

} // namespace nightlatch
