#pragma once

#include "engine/render/eye.h"
#include "engine/render/gl.h"
#include "engine/render/tableau.h"

namespace engine {

/// Draws the soft lights and shades of the world and of the sky, and pictures that stand in the world.
class SpritePass
{
public:
    void drawSky(const Look& look);
    void drawSprites(const Tableau& tableau, const Eye& eye, const Look& look);
    void drawBillboards(const Tableau& tableau, const Eye& eye);

private:
    struct Quad
    {
        Vec3 center, right, up; // the last two: half its width and height
        Color32 color;
        std::uint32_t form;
    };
    void begin();
    void add(std::vector<Quad>& to, const SoftSprite& sprite, const Eye& eye, const Frustum& frustum,
             float brightness) const;
    void draw(const gl::Program& program, const std::vector<Quad>& quads, GLenum share, GLenum shareBelow);

    gl::Program dark, bright, sky, picture;
    gl::TextureName forms;
    gl::VertexArray layout, nothing;
    gl::Buffer buffer;
    std::vector<Quad> shades, lights, mirrored, heaven;
};

} // namespace engine
