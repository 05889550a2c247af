#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

/// The player's body on foot.
class IPlayerController
{
public:
    virtual ~IPlayerController() = default;

    /// Where he stands and looks.
    virtual Object& object() const = 0;
    virtual Vec3 GetGroundPosition() const = 0; // of his feet
    // Metres above his feet, at which people look for him.
    virtual float GetOffsetForHeadCasting() const = 0;
    virtual float GetOffsetForBodyCasting() const = 0;

    /// How fast he wants to go, as a share of his highest speed: 0 without input.
    virtual float GetCurrentMoveSpeedRatio() const = 0;

    /// He can neither move nor look until as many PushEnable() have come.
    virtual void PushDisable() = 0;
    virtual void PushEnable() = 0;

    virtual void WarpTo(Vec3 position) = 0;
    virtual void WarpTo(Vec3 position, Quat rotation) = 0;
};

} // namespace nightlatch
