#pragma once

#include "engine/render/mesh_store.h"

namespace engine {

/// The one shadow: of the sun or moon around the camera, or of a lamp that the camera is near. It is kept while nothing
/// in its region moves.
class ShadowMap
{
public:
    /// Draws it anew if it has to. `lamp` is none for the sun.
    void update(Tableau& tableau, MeshStore& meshes, const Eye& eye, Vec3 sun, const Lamp* lamp);
    /// Whether it is that of this lamp, or of the sun for none.
    bool isOf(const Lamp* lamp) const
    {
        return region.radius > 0 && region.isLamp == bool(lamp) && (!lamp || region.center == lamp->position);
    }
    void bind() const { glBindTexture(GL_TEXTURE_2D, texture); }

    /// From the world to a place in the map.
    const Mat4& lookup() const { return toMap; }
    static constexpr int size = 1024;
    int timesDrawn() const { return drawings; }

private:
    struct Region
    {
        Vec3 center, direction;
        float radius = 0;
        bool isLamp = false;
        bool operator==(const Region&) const = default;
    };
    Region choose(const Eye& eye, Vec3 sun, const Lamp* lamp) const;
    void draw(Tableau& tableau, MeshStore& meshes, const Eye& eye, const Lamp* lamp);

    Region region;
    Mat4 toMap;
    Batches casters;
    gl::TextureName texture;
    gl::Framebuffer frame;
    gl::Program program;
    int drawings = 0;
};

} // namespace engine
