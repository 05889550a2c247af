#pragma once

#include "engine/render/eye.h"
#include "engine/scene/object.h"

namespace engine {

struct Lens
{
    float fieldOfView = 60; // vertical degrees
    float near = 0.1f, far = 400;
    bool operator==(const Lens&) const = default;
    void describe(Description& d);
};

/// A place from which the world can be seen. The main camera looks from the enabled one with the highest priority; of
/// equals, from the one that was enabled last.
class VirtualCamera : public Component
{
public:
    int priority = 0;
    Ref<Object> lookAt; // none: along the object's forward axis
    Lens lens;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
};

/// The main camera: what the player looks through.
class Camera : public Owner
{
public:
    Camera();

    /// The one that it follows. While none is enabled it stays where it was, with the last one.
    VirtualCamera* active() const { return current.get(); }

    Vec3 position() const { return eye.position; }
    Quat rotation() const { return eye.rotation; }
    Vec3 forward() const { return eye.rotation * Vec3::forward; }
    float yaw() const { return eulerOf(eye.rotation).y; }
    Lens lens() const { return {eye.fieldOfView, eye.near, eye.far}; }

    Vec2i pixelSize() const { return eye.size; }
    /// x and y in pixels from the bottom left, z metres ahead of the camera; below 0 it is behind.
    Vec3 toScreen(Vec3 place) const { return eye.toScreen(place); }
    Ray rayThrough(Vec2 pixel) const { return eye.rayThrough(pixel); }
    /// On the screen, from its middle towards a place that may be behind the camera. Zero if it is right behind.
    Vec2 directionTo(Vec3 place) const;

    /// Seconds that another virtual camera takes to take over.
    float blendSeconds = 0.7f;
    /// Ends a blend at once: after a jump to elsewhere.
    void cut();

    /// Things of a layer are left out beyond this distance in metres; 0: never.
    void setCullDistance(int layer, float distance) { eye.cullDistances[std::size_t(layer)] = distance; }
    /// For what the hands hold.
    void setHandFieldOfView(float degrees) { eye.handFieldOfView = degrees; }

private:
    friend class VirtualCamera;
    friend class Scenery;
    void update();
    Eye eye;
    std::vector<VirtualCamera*> cameras; // the last enabled last
    Ref<VirtualCamera> current;
    Eye from; // where the present blend began
    float blended = 1;
};

} // namespace engine
