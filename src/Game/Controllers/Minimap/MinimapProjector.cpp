/*
 * Converts between the world's ground and a flat picture of it, for the minimap to place and turn
 * things by. onCreated() measures once which stretch of world x and z the picture covers, and the
 * conversions work from those ranges, so moving the object later does not change them.
 */
#include "Game/Controllers/Minimap/MinimapProjector.h"

#include "Architecture/States/Binding.h"
#include "Configurations/MinimapConfiguration.h"
#include "engine/scene/object.h"
#include "engine/sprites/sprite_renderer.h"

namespace nightlatch {

void MinimapProjector::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(isDefault, projectorType));
}

void MinimapProjector::onCreated()
{
    _spriteRenderer = find<SpriteRenderer>();
    if (!_spriteRenderer)
        return;
    _spriteRenderer->setEnabled(false);
    const Vec2 half = _spriteRenderer->size / 2;
    constexpr float far = std::numeric_limits<float>::max();
    // Starts inside out, so that the first corner sets both ends.
    _mapRangeX = _mapRangeY = {far, -far};
    const auto widen = [](Vec2& range, float value) { range = {std::min(range.x, value), std::max(range.y, value)}; };
    for (const Vec2 corner : {Vec2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
        const Vec3 place = transformPoint(object().matrix(), {corner.x * half.x, corner.y * half.y, 0});
        widen(_mapRangeX, place.x);
        widen(_mapRangeY, place.z);
    }
}

Sprite MinimapProjector::Sprite() const
{
    // Inside this class Sprite names the method, so the type needs its namespace.
    return _spriteRenderer ? _spriteRenderer->sprite : engine::Sprite();
}

Vec2 MinimapProjector::SpriteSize() const
{
    return _spriteRenderer ? _spriteRenderer->sprite.size() : Vec2();
}

// Picture units per metre, taken along world x, which runs up the picture: 400 high over 100
// metres gives 4.
float MinimapProjector::UnitFactor() const
{
    return SpriteSize().y / (_mapRangeX.y - _mapRangeX.x);
}

float MinimapProjector::TargetZoom() const
{
    return projectorType == ProjectorType::Interior ? minimapConfiguration->ZoomInterior
                                                    : minimapConfiguration->ZoomCity;
}

// Counts from the top left corner, with y negative downwards. For a 240 by 400 picture over x -50
// to 50 and z -30 to 30, the origin lands at (120, -200). Places outside the ranges are not
// clamped.
Vec2 MinimapProjector::Project(Vec3 worldPosition) const
{
    const auto shareOf = [](Vec2 range, float value) { return (value - range.x) / (range.y - range.x); };
    const Vec2 size = SpriteSize();
    return {(1 - shareOf(_mapRangeY, worldPosition.z)) * size.x, (shareOf(_mapRangeX, worldPosition.x) - 1) * size.y};
}

// Degrees from world x towards z, so (0, 0, 1) gives 90. Height is ignored, and a vertical
// direction gives 0.
float MinimapProjector::Rotate(Vec3 worldDirection) const
{
    const Vec2 level{worldDirection.x, worldDirection.z};
    return length(level) > 0.00001f ? toDegrees(std::atan2(level.y, level.x)) : 0;
}

} // namespace nightlatch
