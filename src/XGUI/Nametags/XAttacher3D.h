#pragma once

#include "XGUI/Nametags/IXAttacher3D.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Lets nametags follow its object.
class XAttacher3D final : public Component, public IXAttacher3D
{
public:
    Vec2 anchor;
    Vec3 offset3D; // in the world, from the object's place

    Vec2 Anchor() const override { return anchor; }
    Vec2 ScreenNormalized() const override { return Update(), _screenNormalized; }
    bool OffScreen() const override { return Update(), _offScreen; }

    void describe(Description& d);

private:
    void Update() const;
    mutable Vec2 _screenNormalized;
    mutable bool _offScreen = false;
    mutable std::int64_t _updated = -1; // in this frame
};

} // namespace nightlatch
