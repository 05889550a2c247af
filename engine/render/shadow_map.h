#pragma once

#include "engine/render/mesh_store.h"

namespace engine {

/// The one shadow: of the sun or moon around the camera, or of a lamp that the camera is near. It is kept while nothing
/// in its region moves. Once something does, only what has ever moved, such as people, doors and cars, is drawn again,
/// over a copy of all that stands still.
///
/// The sun goes on in small steps, each with a map of its own. The last two are blended while it is on its way: else
/// all shadows would hop at once.
class ShadowMap
{
public:
    /// Draws it anew if it has to. `lamp` is none for the sun.
    void update(Tableau& tableau, MeshStore& meshes, const Eye& eye, Vec3 sun, const Lamp* lamp);
    /// Whether it is that of this lamp, or of the sun for none.
    bool isOf(const Lamp* lamp) const
    {
        const Region& region = maps[0].region;
        return region.radius > 0 && region.isLamp == bool(lamp) && (!lamp || region.center == lamp->position);
    }
    /// A lamp has only the first one.
    void bind(int map) const { glBindTexture(GL_TEXTURE_2D, maps[map].all.texture); }

    /// From the world to a place in the map.
    const Mat4& lookup(int map) const { return maps[map].toMap; }
    /// How much of the second one shows.
    float blend() const { return blended; }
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
    struct Depths
    {
        gl::TextureName texture;
        gl::Framebuffer frame;
        bool isMade = false;
        void begin();
    };
    struct Map
    {
        Region region;
        Mat4 matrix, toMap;
        Depths still, all;
    };
    Region choose(const Eye& eye, Vec3 sun, const Lamp* lamp) const;
    void followSun(Vec3 sun);
    static void aim(Map& map, const Lamp* lamp);
    void draw(const Map& map, Tableau& tableau, MeshStore& meshes, const Eye& eye, bool haveMoved);

    Map maps[2];
    Vec3 directions[2]; // to the sun, where it was last and before
    int newest = 0;     // of them
    float blended = 0;
    Batches casters;
    gl::Program program;
    int drawings = 0;
};

} // namespace engine
