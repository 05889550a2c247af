/*
 * Keeps a map picture under the camera each frame, turned so that the view points up, and lays
 * markers on it. MicroUpdate() drives this: it takes over a new projector through Show(), moves
 * the picture and calls Place() for the markers still alive. Place() relies on the projector and
 * camera helper that MicroUpdate() has checked. Two scales stay apart: pivot's fits the picture to
 * the window, zoomer's is tweened by TweenZoom().
 */
#include "Game/Controllers/Minimap/MinimapController.h"

#include "Architecture/States/Binding.h"
#include "Configurations/MinimapConfiguration.h"
#include "Data/Variables/Global.h"
#include "Game.Common/Interfaces/ICameraHelper.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/IMinimapProjector.h"
#include "engine/core/runtime.h"
#include "engine/render/camera.h"
#include "engine/ui/motions.h"

namespace nightlatch {

void MinimapController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(area, pivot, zoomer, mapImage, blipContainer, visibilityRadius, globalBlipScale));
    d.authored(NAMED(textBlip, iconBlip, coneBlip, areaBlip, normalTinter, sneakTinter));
    d.computed<&MinimapController::GetActualVisibilityRadius, &MinimapController::Zoom>();
    d.operation<&MinimapController::CreateTextBlip, &MinimapController::CreateIconBlip,
                &MinimapController::CreateConeBlip, &MinimapController::CreateAreaBlip, &MinimapController::DestroyBlip,
                &MinimapController::ClearBlips, &MinimapController::MoveToBack, &MinimapController::BringToFront>();
}

void MinimapController::onEnabled()
{
    // Once the camera is where the frame will be seen from
    the<Frame>().on(Phase::Cameras, _microUpdate, [this] { MicroUpdate(); });
}

void MinimapController::onStarted()
{
    carManager->OccupiedCar().observe(*this, [this](const Ref<ICarController>&) { TweenZoom(); });
    Global().PlayerMovementState.observe(*this, [this](PlayerMovementState state) {
        const bool isSneaking = state == PlayerMovementState::Crouching;
        if (normalTinter)
            tween(*this, toAlpha(*normalTinter, isSneaking ? 0.f : 1.f), 0.2f);
        if (sneakTinter)
            tween(*this, toAlpha(*sneakTinter, isSneaking ? 1.f : 0.f), 0.2f);
    });
}

// ---------------------------------------------------------------------------------------------------------- the map

void MinimapController::MicroUpdate()
{
    IMinimapProjector* const projector = minimapManager ? minimapManager->ActiveProjector().get().get() : nullptr;
    // A projector without a picture has size 0 and is passed over until a later frame; Show()
    // would otherwise divide by a unit factor of 0. With no active projector the last one stays.
    if (projector && _projector != projector && projector->SpriteSize().x > 0)
        Show(*projector);
    if (!_projector || !cameraHelper)
        return;
    const Camera& camera = cameraHelper->Camera();
    const Vec2 middle = _projector->Project(camera.position());
    // Shifting by the opposite brings the camera's point to the middle: projected to (300, -200),
    // it puts the picture at (-300, 200).
    mapImage->rect().setAnchoredPosition({-middle.x, -middle.y});
    pivot->setLocalRotation(Quat::euler({0, 0, -_projector->Rotate(camera.forward())}));

    std::erase_if(_blips, [](const Ref<MinimapBlip>& blip) { return !blip; });
    for (const Ref<MinimapBlip>& blip : _blips)
        Place(*blip);
}

void MinimapController::Show(IMinimapProjector& projector)
{
    _projector = &projector;
    mapImage->sprite = projector.Sprite();
    mapImage->rect().setSizeDelta(projector.SpriteSize());
    // The window's width must span twice the radius: 200 wide, 4 picture units per metre and 25
    // metres give 200 / (4 * 25 * 2) = 1.
    const float scale = area->size().x / (projector.UnitFactor() * visibilityRadius * 2);
    pivot->setLocalScale({scale, scale, scale});
    TweenZoom();
}

// Reads the scale as it is now, not the tween's goal, so marker sizes and the visible radius
// follow a running zoom.
float MinimapController::Zoom() const
{
    return zoomer->localScale().x;
}

void MinimapController::TweenZoom()
{
    float zoom = carManager->OccupiedCar().get() ? minimapConfiguration->CarZoomMultiplier : 1;
    if (_projector)
        zoom *= _projector->TargetZoom();
    // Two running tweens would both write zoomer's scale; the new one starts from wherever the old
    // one stopped.
    _zooming.kill();
    const auto setZoom = [this](float now) { zoomer->setLocalScale({now, now, now}); };
    _zooming = tween(*this, change(*this, Zoom(), zoom, setZoom), minimapConfiguration->ZoomSpeed);
}

// ---------------------------------------------------------------------------------------------------------- markers

void MinimapController::Place(MinimapBlip& blip) const
{
    IBlip& asked = blip.Asked();
    Object& object = blip.object();
    object.setActive(asked.enabled);
    if (!asked.enabled)
        return;
    // Overwrites what was asked for, so a marker that is no longer attached stays at the last
    // place written here.
    if (asked.attachedTo) {
        asked.worldPosition = asked.attachedTo->position();
        asked.worldDirection = asked.attachedTo->forward();
    }
    const Camera& camera = cameraHelper->Camera();
    Vec3 position = asked.worldPosition;
    // At zoom 2 a radius of 25 becomes 12.5 metres, so a marker 40 metres away is drawn 12.5
    // metres away in the same direction.
    if (const Vec3 way = position - camera.position(); asked.edgeClamped && length(way) > GetActualVisibilityRadius())
        position = camera.position() + normalized(way) * GetActualVisibilityRadius();
    const Vec2 place = _projector->Project(position);
    object.find<RectTransform>()->setAnchoredPosition(place);

    // Pivot is turned by the opposite of the camera's angle, so a keepFaced marker cancels that
    // and stays upright.
    const float turn = _projector->Rotate(asked.keepFaced ? camera.forward() : asked.worldDirection);
    object.setLocalRotation(Quat::euler({0, 0, turn}));

    float scale = asked.scale * (asked.ignoreGlobalScale || blip.IsArea() ? 1 : globalBlipScale);
    // World-sized markers grow with the map: scale 10 at 4 units per metre becomes 40. The others
    // divide the parents' scales out: zoom 2 and pivot 1.5 give a third, which is drawn at 1
    // again.
    if (asked.keepWorldScale || blip.IsArea())
        scale *= _projector->UnitFactor();
    else
        scale /= Zoom() * pivot->localScale().x;
    object.setLocalScale({scale, scale, scale});

    object.find<CanvasGroup>()->alpha = asked.opacity;
    blip.Refresh();
}

MinimapBlip* MinimapController::Find(const IBlip& blip) const
{
    for (const Ref<MinimapBlip>& each : _blips)
        if (each && &each->Asked() == &blip)
            return each.get();
    return nullptr;
}

void MinimapController::DestroyBlip(IBlip& blip)
{
    if (MinimapBlip* const found = Find(blip)) {
        // Leaves the list before its object is destroyed. A marker that Find() does not know is
        // ignored.
        std::erase(_blips, Ref(found));
        found->object().destroyNow();
    }
}

void MinimapController::ClearBlips()
{
    for (const Ref<MinimapBlip>& blip : std::exchange(_blips, {}))
        if (blip)
            blip->object().destroyNow();
}

void MinimapController::MoveToBack(IBlip& blip)
{
    if (const MinimapBlip* const found = Find(blip))
        found->object().setSiblingIndex(0);
}

void MinimapController::BringToFront(IBlip& blip)
{
    if (const MinimapBlip* const found = Find(blip))
        found->object().setSiblingIndex(blipContainer->children().size());
}

} // namespace nightlatch
