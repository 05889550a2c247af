/*
 * Draws what is blended over the picture: soft sprites in the world, the lights of the sky, and
 * billboards with textures. For sprites and sky, lists of Quads are filled anew on each call, and
 * draw() uploads a list and paints it in one instanced call, with a blend that suits its kind.
 * Billboards go one by one with a program of their own. Programs are made on first use, so the
 * drawing methods need a current GL context. Depth is not written meanwhile, and culling, blending
 * and the depth mask are set back afterwards.
 */
#include "engine/render/sprite_pass.h"

#include "engine/render/pattern_store.h"
#include "engine/render/shaders.h"

namespace engine {

namespace {

/// The same stars every night.
struct Chance
{
    // Must not be 0: the shifts would never lead away from it.
    std::uint32_t state;
    float between(float from, float to)
    {
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        // The upper 24 bits over 2 to the 24th fit a float exactly, so the share reaches 0 but
        // never 1.
        return from + (to - from) * float(state >> 8) / 16777216.f;
    }
};

struct Axes
{
    Vec3 right, up;
};
// Two axes at right angles to `direction`, which must have length 1 and not point straight up or
// down, where the cross product is zero.
Axes across(Vec3 direction)
{
    const Vec3 right = normalized(cross(Vec3::up, direction));
    return {right, cross(direction, right)};
}

} // namespace

void SpritePass::begin()
{
    // `dark` stands for all that is made here.
    if (dark)
        return;
    const auto make = [](const char* defines) {
        gl::Program program(defines, shaders::world, shaders::spriteVertex, shaders::spriteFragment);
        program.bindBlock("World", shaders::worldBlock);
        program.bindBlock("Camera", shaders::cameraBlock);
        return program;
    };
    dark = make("#define DARKEN 1\n#define SKY 0\n");
    bright = make("#define DARKEN 0\n#define SKY 0\n");
    sky = make("#define DARKEN 0\n#define SKY 1\n");
    forms = gl::makeTexture(paintSoftForms());
}

void SpritePass::add(std::vector<Quad>& to, const SoftSprite& sprite, const Eye& eye, const Frustum& frustum,
                     float brightness) const
{
    Vec3 center = sprite.center, right = sprite.right, up = sprite.up;
    const float width = length(right), height = length(up);
    const Vec3 fromEye = center - eye.position;
    const float far = length(fromEye);
    // Light at 100 m keeps 1 / 2.2, about 0.45 of its brightness. Shade ignores both distance and
    // `brightness`.
    float share = sprite.darkens ? 1 : brightness / (1 + far * 0.012f); // lost in the haze
    switch (sprite.facing) {
    case SoftSprite::Facing::Fixed:
        break;
    case SoftSprite::Facing::Camera: {
        const Vec3 forward = eye.rotation * Vec3::forward;
        const Axes axes = across(forward);
        // Moved towards the eye by `forward`, so that it stands clear of what it belongs to.
        center = center + normalized(eye.position - center) * sprite.forward;
        right = axes.right * width;
        up = axes.up * height;
        break;
    }
    case SoftSprite::Facing::Axis: {
        // `up` stays, and the width turns towards the eye. The length of `side` is the sine of the
        // angle between `up` and the line of sight; below a third, about 19 degrees, the sprite
        // fades, as it is then seen nearly end-on.
        const Vec3 side = cross(up, fromEye) / std::max(height * far, 0.001f);
        share *= std::min(1.f, length(side) * 3);
        right = normalized(side) * width;
        break;
    }
    case SoftSprite::Facing::Puddle: {
        // The plane of the puddle is at center.y, and nothing is mirrored for an eye at or below
        // it.
        const float eyeHeight = eye.position.y - center.y;
        if (eyeHeight <= 0)
            return;
        // The light is at center + up, and this is its image below the ground. The line from the
        // eye to it meets the ground at the reflection: with the eye at 1.7 m and the light at 5.1
        // m, that is 1.7 / 6.8, a quarter of the way.
        const Vec3 mirrored = center + up - Vec3{0, up.y * 2, 0};
        center = lerp(eye.position, mirrored, eyeHeight / (eyeHeight + up.y));
        Vec3 along = center - eye.position;
        along.y = 0;
        const float distance = length(along);
        along = normalized(along);
        // Two centimetres above the ground, so that the two don't fight for the same depth.
        center.y = sprite.center.y + 0.02f;
        // Lies flat and is drawn out along the line of sight. At 10 m it has 0.6 of the sprite's
        // width, and `up` is 4.2 m long.
        right = cross(Vec3::up, along) * (width * (0.4f + distance * 0.02f));
        up = along * (distance * 0.42f);
        break;
    }
    }
    // `far` is still the distance to the sprite's own center, even for a puddle. Both lengths
    // together reach at least as far as center ± right ± up.
    if (far < 400 && frustum.sees(center, length(right) + length(up)))
        to.push_back(
            {center, right, up,
             toColor32({sprite.color.r * share, sprite.color.g * share, sprite.color.b * share, sprite.color.a}),
             std::uint32_t(sprite.form)});
}

void SpritePass::draw(const gl::Program& program, const std::vector<Quad>& quads, GLenum share, GLenum shareBelow)
{
    if (quads.empty())
        return;
    const auto field = [](GLuint place, GLint count, GLenum type, bool isShare, std::size_t offset) {
        glEnableVertexAttribArray(place);
        // One step for each instance: all four corners read the same Quad.
        glVertexAttribDivisor(place, 1);
        glVertexAttribPointer(place, count, type, isShare, sizeof(Quad), reinterpret_cast<const void*>(offset));
    };
    glBindVertexArray(layout);
    // Bound before the fields are set, as glVertexAttribPointer takes the buffer bound at that
    // moment.
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(quads.size() * sizeof(Quad)), quads.data(), GL_STREAM_DRAW);
    field(0, 3, GL_FLOAT, false, offsetof(Quad, center));
    field(1, 3, GL_FLOAT, false, offsetof(Quad, right));
    field(2, 3, GL_FLOAT, false, offsetof(Quad, up));
    // Scaled from 0 to 255 down to 0 to 1, whereas the form below keeps its number.
    field(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Quad, color));
    field(4, 1, GL_UNSIGNED_BYTE, false, offsetof(Quad, form));
    glBindTexture(GL_TEXTURE_2D, forms);
    glEnable(GL_BLEND);
    glBlendFunc(share, shareBelow);
    glDisable(GL_CULL_FACE);
    // Soft sprites may overlap, and one that wrote depth would cut holes into those behind it.
    glDepthMask(false);
    program.use();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(quads.size()));
    glDepthMask(true);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
}

void SpritePass::drawSprites(const Tableau& tableau, const Eye& eye, const Look& look)
{
    begin();
    const Frustum frustum(eye.matrix());
    shades.clear();
    lights.clear();
    mirrored.clear();
    for (const SoftSprite& sprite : tableau.sprites.all) {
        auto& list = sprite.darkens ? shades : sprite.facing == SoftSprite::Facing::Puddle ? mirrored : lights;
        // Leaves out what would change nothing. Shade has its strength in alpha, light in its
        // colour.
        if (sprite.darkens ? sprite.color.a > 0 : sprite.color.r + sprite.color.g + sprite.color.b > 0)
            add(list, sprite, eye, frustum, sprite.onlyAtNight ? look.lamps : 1);
    }
    glEnable(GL_POLYGON_OFFSET_FILL); // shade lies on what it darkens
    glPolygonOffset(-2, -8);
    // Multiplies what is there by the sprite's colour. It comes first, so that it dims the ground
    // and not the glows added after it.
    draw(dark, shades, GL_ZERO, GL_SRC_COLOR);
    glDisable(GL_POLYGON_OFFSET_FILL);
    draw(bright, mirrored, GL_ONE_MINUS_DST_ALPHA, GL_ONE); // alpha is 0 on wet ground and 1 elsewhere
    // As if two pictures were thrown onto one screen: never too bright.
    draw(bright, lights, GL_ONE, GL_ONE_MINUS_SRC_COLOR);
}

void SpritePass::drawSky(const Look& look)
{
    begin();
    heaven.clear();
    const auto put = [&](Vec3 center, Vec3 right, Vec3 up, Color color, SoftSprite::Form form) {
        heaven.push_back({center, right, up, toColor32({color.r, color.g, color.b, 1}), std::uint32_t(form)});
    };
    if (look.stars > 0) {
        // The same seed on each call, so the stars keep their places from frame to frame.
        Chance chance{7};
        for (int i = 0; i < 900; ++i) {
            // The braces make the three numbers come in order, from left to right. y stays above
            // 0, so no star lies below the horizon.
            const Vec3 at = normalized(Vec3{chance.between(-1, 1), chance.between(0.04f, 0.9f), chance.between(-1, 1)});
            // The third power makes most stars small: 0.5 becomes 0.125.
            const float size = std::pow(chance.between(0, 1), 3.f), warmth = chance.between(0, 1);
            const Axes axes = across(at);
            const float half = 0.28f + 0.55f * size;
            put(at * 300, axes.right * half, axes.up * half,
                lerp(Color{0.62f, 0.70f, 1}, Color{1, 0.93f, 0.8f}, warmth) *
                    ((0.35f + 0.65f * size) * std::min(1.f, at.y * 5) * look.stars),
                SoftSprite::Form::Glow);
        }
    }
    if (look.disc.r + look.disc.g + look.disc.b > 0) {
        const Vec3 at = normalized(look.discDirection);
        const Axes axes = across(at);
        const float half = 7.5f * look.discSize;
        // A faint halo, 6.4 times as wide as the disc itself.
        put(at * 300, axes.right * (half * 6.4f), axes.up * (half * 6.4f), look.disc * Color{0.22f, 0.27f, 0.42f},
            SoftSprite::Form::Glow);
        put(at * 300, axes.right * half, axes.up * half, look.disc, SoftSprite::Form::Disc);
    }
    if (look.clouds.r + look.clouds.g + look.clouds.b > 0) {
        Chance chance{23};
        for (int i = 0; i < 32; ++i) {
            // Low clouds, by turns within 45 degrees of either end of the z axis. Each is made of
            // three flat glows that overlap.
            const Vec3 at = normalized(Vec3{chance.between(-1, 1), chance.between(0.10f, 0.34f), i % 2 ? 1.f : -1.f});
            const Axes axes = across(at);
            for (int k = 0; k < 3; ++k) {
                const Vec3 center = at * 297 + axes.right * chance.between(-34, 34) + axes.up * chance.between(-4, 4);
                put(center, axes.right * chance.between(34, 70), axes.up * chance.between(4, 9), look.clouds,
                    SoftSprite::Form::Glow);
            }
        }
    }
    draw(sky, heaven, GL_ONE, GL_ONE_MINUS_SRC_COLOR);
}

/// Metres. From nearer a sign that faces the camera looks no larger, so that one over a head never hides the room.
constexpr float largestSign = 1.6f;

void SpritePass::drawBillboards(const Tableau& tableau, const Eye& eye)
{
    const Axes axes = across(eye.rotation * Vec3::forward);
    bool hasBegun = false;
    for (const Billboard& board : tableau.billboards.all) {
        // Checked before anything is set up: without a visible board no program is made and no
        // state is touched.
        if (!board.texture || board.color.a <= 0)
            continue;
        if (!picture) {
            picture = gl::Program("", shaders::world, shaders::pictureVertex, shaders::pictureFragment);
            picture.bindBlock("Camera", shaders::cameraBlock);
        }
        if (!hasBegun) {
            hasBegun = true;
            picture.use();
            glBindVertexArray(nothing);
            glEnable(GL_BLEND);
            // For colours already multiplied by their alpha. Later boards are painted over earlier
            // ones, in the order of the list.
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            glDisable(GL_CULL_FACE);
            glDepthMask(false);
        }
        // At 0.8 m the board is drawn at half its size, and so looks as large as from 1.6 m.
        const float share = std::min(distance(board.center, eye.position) / largestSign, 1.f);
        const Vec3 right = board.facesCamera ? axes.right * (length(board.right) * share) : board.right;
        const Vec3 up = board.facesCamera ? axes.up * (length(board.up) * share) : board.up;
        glBindTexture(GL_TEXTURE_2D, board.texture);
        glUniform3f(picture.place("uCenter"), board.center.x, board.center.y, board.center.z);
        glUniform3f(picture.place("uRight"), right.x, right.y, right.z);
        glUniform3f(picture.place("uUp"), up.x, up.y, up.z);
        glUniform4f(picture.place("uColor"), board.color.r, board.color.g, board.color.b, board.color.a);
        glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    }
    if (hasBegun) {
        glDepthMask(true);
        glEnable(GL_CULL_FACE);
        glDisable(GL_BLEND);
    }
}

} // namespace engine
