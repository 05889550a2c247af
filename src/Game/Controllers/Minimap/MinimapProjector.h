#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/IMinimapProjector.h"
#include "engine/core/inject.h"

namespace engine {
class SpriteRenderer;
}

namespace nightlatch {

class MinimapConfiguration;

enum class ProjectorType { City, Interior };

/// The minimap's picture of a part of the scene. Its object carries that picture in a SpriteRenderer, lying on the
/// ground that it shows: as large as that, and with its upper edge towards the world's x. Only the minimap shows it.
class MinimapProjector final : public ArchitectureBehaviour, public IMinimapProjector
{
public:
    bool IsDefault() const override { return isDefault; }
    engine::Sprite Sprite() const override;
    Vec2 SpriteSize() const override;
    float UnitFactor() const override;
    float TargetZoom() const override;
    Vec2 Project(Vec3 worldPosition) const override;
    float Rotate(Vec3 worldDirection) const override;

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    Inject<MinimapConfiguration> minimapConfiguration;
    bool isDefault = false;
    ProjectorType projectorType = ProjectorType::City;

    Ref<SpriteRenderer> _spriteRenderer;
    Vec2 _mapRangeX, _mapRangeY; // of the world's x and z, from and to
};

} // namespace nightlatch
