/*
 * Renders a frame into an offscreen picture and then copies it, smoothed, to the window. The lamp
 * whose shadow shows is chosen first, because the shadow map, the batches and the uniform blocks
 * all depend on it. Hands, things, sky and sprites then share one depth buffer, which the outlines
 * test against as well. Programs are compiled on first use and kept. Steps pass GL state on to
 * each other, so their order matters, as do the resets at the end of each.
 */
#include "engine/render/renderer.h"

#include "engine/render/shaders.h"

namespace engine {

namespace {

constexpr float handDepth = 0.1f; // hands are drawn before this depth, the world behind it

Vec4 vec4(Vec3 v, float w)
{
    return {v.x, v.y, v.z, w};
}
Vec4 vec4(Color c, float w)
{
    return {c.r, c.g, c.b, w};
}

/// As the shaders lay it out: see shaders::world.
struct LampBlock
{
    Vec4 place, color, axis;
};
// Made of matrices and vectors of four alone, so that it matches the uniform block without
// padding. The lamps come last, which lets sendWorld() upload only as many as are filled.
struct WorldBlock
{
    Mat4 shadows[2];
    Vec4 sunDirection, sunColor, above, below, zenith, horizon, glow, fog, tone;
    LampBlock lamps[shaders::mostLights];
};
struct CameraBlock
{
    Mat4 view;
    Vec4 eye;
};

// For a unit vector towards the lamp, its dot product with axis, plus color.w, is 1 at the inner
// angle and 0 at the outer. With 0 and 60 degrees the steepness is 2 and color.w is -1: straight
// ahead gives 2 - 1 = 1, at 60 degrees 1 - 1 = 0. A lamp without a cone has a zero axis and
// color.w = 1, so it gives 1 in every direction.
LampBlock blockOf(const Lamp& lamp, const Look& look)
{
    const Color color = lamp.color * (lamp.onlyAtNight ? look.lamps : 1);
    LampBlock block{vec4(lamp.position, 1 / (lamp.range * lamp.range)), vec4(color, 1), {0, 0, 0, lamp.falloff}};
    if (lamp.outer > 0) {
        const float full = std::cos(toRadians(lamp.inner)), none = std::cos(toRadians(lamp.outer));
        // The lower bound keeps the division finite when both angles are equal.
        const float steepness = 1 / std::max(full - none, 0.001f);
        block.color.w = -none * steepness;
        block.axis = vec4(normalized(lamp.direction) * -steepness, lamp.falloff);
    }
    return block;
}

/// The lamp whose shadow shows: the one that throws most light to where the camera is, if that is more than the sun
/// does. Whose shadow shows already keeps it for a while: between two lights it would come and go with every step.
Tableau::Id chooseShadowLamp(Tableau& tableau, const Look& look, Vec3 eye, const ShadowMap& now)
{
    // If the present lamp brings 1, another must bring more than 1.4 to take over. Once it has,
    // with 1.5, it counts as 2.1 itself, so the first cannot win back at once.
    constexpr float stays = 1.4f;
    Tableau::Id best = Tableau::none;
    // By day one still sees the sun outside; at night the moon counts only where it shines in.
    const float comesIn = tableau.cells.cell(tableau.cells.at(eye)).here.a;
    float most =
        (look.sun.r + look.sun.g + look.sun.b) * lerp(1.f, comesIn, look.lamps) * (now.isOf(nullptr) ? stays : 1);
    for (Tableau::Id i = 0; i < tableau.lamps.all.size(); ++i)
        if (const Lamp& lamp = tableau.lamps.all[i]; lamp.castsShadow)
            if (const float light = lamp.brightnessAt(distance(lamp.position, eye)) * (now.isOf(&lamp) ? stays : 1);
                light > most) {
                best = i;
                most = light;
            }
    // Still none if no lamp beats the sun, which then keeps the shadow map.
    return best;
}

} // namespace

// lampCount must be 0, 2, 4 or 8: any other number would share the last slot with 8. The reference
// is to a fixed place in the table, so drawThings() can compare addresses to see whether the
// program changes.
const gl::Program& Renderer::programFor(int lampCount, bool isLampShadow, bool isWet)
{
    const int list = lampCount == 0 ? 0 : lampCount == 2 ? 1 : lampCount == 4 ? 2 : 3;
    // Without lamps there is no lamp shadow to tell apart, so both cases share one program.
    if (!list)
        isLampShadow = false;
    gl::Program& program = things[list][isLampShadow][isWet];
    if (!program) {
        program = gl::Program("#define LIST " + std::to_string(lampCount) + "\n#define LAMP " +
                                  std::to_string(isLampShadow) + "\n#define WET " + std::to_string(isWet) + "\n",
                              shaders::world, shaders::thingVertex, shaders::thingFragment);
        program.bindBlock("World", shaders::worldBlock);
        program.bindBlock("Camera", shaders::cameraBlock);
        // glUniform1i writes to the program in use. The values stay with the program, so once is
        // enough; the units are those that draw() binds.
        program.use();
        glUniform1i(program.place("uPatterns"), 0);
        glUniform1i(program.place("uShadowMap"), 1);
        glUniform1i(program.place("uNextShadowMap"), 2);
    }
    return program;
}

// Walks the table of programFor(): 16 requests, but 14 programs, since those without lamps ignore
// isLampShadow.
void Renderer::warmUp()
{
    for (const int lamps : {0, 2, 4, 8})
        for (const bool isLampShadow : {false, true})
            for (const bool isWet : {false, true})
                programFor(lamps, isLampShadow, isWet);
}

// Needs shadow.update() and batches.collect() to have run for this frame, as it reads the results
// of both. The number of lamps in the batches must not exceed shaders::mostLights, the length of
// the array filled here.
void Renderer::sendWorld(const Tableau& tableau, const Look& look, const Lamp* shadowLamp)
{
    static_assert(sizeof(WorldBlock) <= 16384, "more than every device takes");
    WorldBlock block;
    for (int i = 0; i < 2; ++i)
        block.shadows[i] = shadow.lookup(i);
    block.sunDirection = vec4(normalized(look.sunDirection), shadowLamp ? 0.012f : 0.05f);
    // The fourth component often carries a number of its own, here the width of a shadow texel.
    block.sunColor = vec4(look.sun, 1.f / ShadowMap::size);
    block.above = vec4(look.above, 0);
    block.below = vec4(look.below, 0);
    block.zenith = vec4(look.zenith, look.haze);
    block.horizon = vec4(look.horizon, 0);
    block.glow = vec4(look.glow, 0);
    block.fog = {1 / std::max(look.fogDistance, 0.1f), look.fogAmount, lerp(0.15f, 1, look.lamps), shadow.blend()};
    block.tone = {look.exposure, look.black.r, look.black.g, look.black.b};
    // The first two places are set apart: the lamp with the shadow, or a black one, and then a
    // lamp that gives no light. The list of the batches is therefore read from index 2.
    block.lamps[0] = shadowLamp ? blockOf(*shadowLamp, look) : LampBlock{};
    block.lamps[1] = {{0, 0, 0, 1}, {}, {}};
    for (std::size_t i = 2; i < batches.lamps.size(); ++i)
        block.lamps[i] = blockOf(tableau.lamps.all[batches.lamps[i]], look);
    glBindBuffer(GL_UNIFORM_BUFFER, world);
    // Asking for new storage first spares a wait for draws that still read the old contents. Only
    // the filled lamps are then copied.
    glBufferData(GL_UNIFORM_BUFFER, sizeof block, nullptr, GL_STREAM_DRAW);
    glBufferSubData(GL_UNIFORM_BUFFER, 0,
                    GLsizeiptr(offsetof(WorldBlock, lamps) + batches.lamps.size() * sizeof(LampBlock)), &block);
    glBindBufferBase(GL_UNIFORM_BUFFER, shaders::worldBlock, world);
}

// Fills the buffer without attaching it to the camera's binding point. draw() does that, so it can
// switch between hands and world without sending anything again.
void Renderer::sendCamera(const gl::Buffer& buffer, const Mat4& matrix, Vec3 eye)
{
    const CameraBlock block{matrix, vec4(eye, 0)};
    glBindBuffer(GL_UNIFORM_BUFFER, buffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
}

// Draws the batches of one kind in their given order. Uniforms are sent again only when the
// program, the lamps or the local light differ from the batch before; the null program makes the
// first batch send them.
void Renderer::drawThings(Tableau& tableau, Batch::Kind kind, bool isLampShadow)
{
    const gl::Program* program = nullptr;
    std::uint64_t lamps = 0;
    Color here;
    for (const Batch& batch : batches.batches) {
        if (batch.kind != kind)
            continue;
        const gl::Program& wanted = programFor(batch.lampCount, isLampShadow, kind == Batch::Wet);
        if (program != &wanted || lamps != batch.lamps || here != batch.here) {
            program = &wanted;
            lamps = batch.lamps;
            here = batch.here;
            program->use();
            // The 64 bits travel as two halves, the lower one first.
            glUniform2ui(program->place("uList"), GLuint(lamps), GLuint(lamps >> 32));
            glUniform4f(program->place("uHere"), here.r, here.g, here.b, here.a);
        }
        meshes.draw(tableau.catalogue, batch);
        ++last.calls;
        last.triangles += tableau.catalogue.builtForm(batch.shape).mesh.triangles() * batch.count;
    }
}

// Sets the GL state it relies on anew, since the frame before ended with the depth test off. The
// clearing below also depends on it: glClear heeds the depth mask and the scissor.
void Renderer::draw(Tableau& tableau, const Eye& eye, const Look& look)
{
    glFrontFace(GL_CW); // left-handed space
    glCullFace(GL_BACK);
    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);

    // Comes before shadow.update(), because the choice favours whichever light the shadow map
    // still belongs to from the last frame.
    const Tableau::Id lampId = chooseShadowLamp(tableau, look, eye.position, shadow);
    const Lamp* const lamp = lampId == Tableau::none ? nullptr : &tableau.lamps.all[lampId];
    shadow.update(tableau, meshes, eye, look.sunDirection, lamp);
    batches.collect(tableau, eye, lampId);
    // Starts the count anew; drawThings() adds the calls and triangles.
    last = {batches.instances.size(), 0, 0, shadow.timesDrawn()};
    sendWorld(tableau, look, lamp);
    sendCamera(camera, eye.matrix(), eye.position);
    if (eye.handLayers)
        sendCamera(handCamera, eye.handMatrix(), eye.position);

    picture.fit({int(float(eye.size.x) * scale), int(float(eye.size.y) * scale)}, GL_RGBA8, true);
    picture.begin();
    glClear(GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
    for (int i = 0; i < 2; ++i) {
        glActiveTexture(GLenum(GL_TEXTURE1 + i));
        shadow.bind(i);
    }
    // Back to unit 0, where the patterns belong and where the later passes bind their pictures.
    glActiveTexture(GL_TEXTURE0);
    patterns.bind(tableau);
    // One upload serves the hands, dry and wet passes. drawOutlines() replaces it, so it has to
    // come after them.
    meshes.setInstances(batches.instances);
    if (eye.handLayers) { // in front of everything, so that they never reach into a wall
        glBindBufferBase(GL_UNIFORM_BUFFER, shaders::cameraBlock, handCamera);
        glDepthRangef(0, handDepth);
        drawThings(tableau, Batch::InHands, lamp);
    }
    glBindBufferBase(GL_UNIFORM_BUFFER, shaders::cameraBlock, camera);
    glDepthRangef(eye.handLayers ? handDepth : 0, 1);
    drawThings(tableau, Batch::Dry, lamp);
    drawThings(tableau, Batch::Wet, lamp);

    if (!sky) {
        sky = gl::Program("", shaders::world, shaders::skyVertex, shaders::skyFragment);
        sky.bindBlock("World", shaders::worldBlock);
        sky.bindBlock("Camera", shaders::cameraBlock);
    }
    // Coming after the things, the sky can be left out by the depth test where they cover it. It
    // writes no depth itself, so sprites are still tested against the things alone.
    sky.use();
    glUniformMatrix4fv(sky.place("uInverse"), 1, false, inverse(eye.matrix()).m);
    glDepthMask(false);
    gl::drawFullScreen(nothing);
    glDepthMask(true);
    sprites.drawSky(look);
    sprites.drawSprites(tableau, eye, look);
    sprites.drawBillboards(tableau, eye);
    worldDrawn.raise(eye);
    glDepthRangef(0, 1);
    glDisable(GL_DEPTH_TEST);
    drawOutlines(tableau, eye);
    pictureDrawn.raise();
    finish(eye.size);
}

// Works in two passes for each outline: the things are drawn flat into a mask, then a full-screen
// pass widens the mask into a line over the picture. Both are cut to the rectangle around the
// things' bounding spheres, so small outlines stay cheap.
void Renderer::drawOutlines(Tableau& tableau, const Eye& eye)
{
    for (const OutlinedThings& outlined : tableau.outlines.all) {
        if (outlined.things.empty() || (outlined.line.a <= 0 && outlined.fill.a <= 0))
            continue;
        // Only the part of the screen around them is looked at.
        const float wide = float(eye.size.y) / (2 * std::tan(toRadians(eye.fieldOfView) / 2));
        // Turned inside out, so that the first sphere sets all four sides.
        float left = 1e9f, right = -1e9f, bottom = 1e9f, top = -1e9f;
        chosen.clear();
        for (const Tableau::Id id : outlined.things) {
            const Sphere& sphere = tableau.spheres[id];
            const Vec3 at = eye.toScreen(sphere.center);
            if (at.z < -sphere.radius)
                continue;
            // Measured from the nearest point of the sphere, so it errs on the large side. With
            // wide = 540, a radius of 1 at depth 10 gives 540 / 9 = 60 pixels. If the camera is
            // inside the sphere, the whole screen is taken.
            const float radius = at.z > sphere.radius ? sphere.radius * wide / (at.z - sphere.radius) : 1e5f;
            left = std::min(left, at.x - radius), right = std::max(right, at.x + radius);
            bottom = std::min(bottom, at.y - radius), top = std::max(top, at.y + radius);
            chosen.push_back(tableau.instances[id]);
        }
        left = std::max(left, 0.f), bottom = std::max(bottom, 0.f);
        right = std::min(right, float(eye.size.x)), top = std::min(top, float(eye.size.y));
        if (chosen.empty() || left >= right || bottom >= top)
            continue;
        // Turns the rectangle from window pixels into those of a target; the margin is in the
        // target's own. At half size, 400 to 800 with a margin of 10 starts at 190 and is 220
        // wide.
        const auto cut = [&](Vec2i size, int margin) {
            const float x = float(size.x) / float(eye.size.x), y = float(size.y) / float(eye.size.y);
            glScissor(int(left * x) - margin, int(bottom * y) - margin, int((right - left) * x) + 2 * margin,
                      int((top - bottom) * y) + 2 * margin);
        };
        if (!silhouette) {
            silhouette = gl::Program("", "", shaders::flatVertex, shaders::flatFragment);
            outline = gl::Program("", "", shaders::fullVertex, shaders::outlineFragment);
        }
        glEnable(GL_SCISSOR_TEST);
        // Seen through walls, half the size is enough. Otherwise the mask needs the size of the
        // picture, whose depth buffer it borrows.
        gl::Target& silhouettes = outlined.throughWalls ? mask : seenMask;
        silhouettes.fit(outlined.throughWalls ? Vec2i{eye.size.x / 2, eye.size.y / 2} : picture.size, GL_R8, false);
        silhouettes.begin();
        cut(silhouettes.size, 10); // wider than below: the line looks a little beyond its own part
        glClear(GL_COLOR_BUFFER_BIT);
        if (!outlined.throughWalls) { // against the depths of the world, a little nearer than the things themselves
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, picture.depth);
            glEnable(GL_DEPTH_TEST);
            glDepthMask(false);
            glDepthRangef(eye.handLayers ? handDepth : 0, 1);
            glEnable(GL_POLYGON_OFFSET_FILL);
            glPolygonOffset(-2, -8);
        }
        silhouette.use();
        glUniformMatrix4fv(silhouette.place("uFrom"), 1, false, eye.matrix().m);
        meshes.setInstances(chosen);
        // Counts only things that pass the same test as above, so that i stays the index into
        // chosen. Both tests must change together.
        std::uint32_t i = 0;
        for (const Tableau::Id id : outlined.things)
            if (eye.toScreen(tableau.spheres[id].center).z >= -tableau.spheres[id].radius)
                meshes.draw(tableau.catalogue, {Batch::Dry, tableau.things[id].shape, i++, 1});
        glDisable(GL_POLYGON_OFFSET_FILL);
        glDepthRangef(0, 1);
        glDepthMask(true);
        glDisable(GL_DEPTH_TEST);

        picture.begin();
        cut(picture.size, 6);
        outline.use();
        glBindTexture(GL_TEXTURE_2D, silhouettes.texture);
        // In window pixels, so the line keeps its width whatever the size of the mask or the
        // picture.
        glUniform2f(outline.place("uStep"), 2.5f / float(eye.size.x), 2.5f / float(eye.size.y));
        glUniform4f(outline.place("uLine"), outlined.line.r, outlined.line.g, outlined.line.b, outlined.line.a);
        glUniform4f(outline.place("uFill"), outlined.fill.r, outlined.fill.g, outlined.fill.b, outlined.fill.a);
        glEnable(GL_BLEND);
        // The shader has already multiplied its colour with alpha.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        if (eye.handLayers) { // behind the hands, in front of all else
            glEnable(GL_DEPTH_TEST);
            glDepthMask(false);
            // Squeezes the triangle to exactly the border depth: hands are nearer and hide it, the
            // world is not.
            glDepthRangef(handDepth, handDepth);
        }
        gl::drawFullScreen(nothing);
        glDepthRangef(0, 1);
        glDepthMask(true);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_BLEND);
        glDisable(GL_SCISSOR_TEST);
    }
}

unsigned Renderer::blur(const Blur& how)
{
    if (!blurrer)
        blurrer = gl::Program("", "", shaders::fullVertex, shaders::blurFragment);
    for (gl::Target& target : blurred)
        target.fit({picture.size.x / how.downsample, picture.size.y / how.downsample}, GL_RGBA8, false);
    blurrer.use();
    GLuint from = picture.texture;
    // With 5 passes the targets alternate 1, 0, 1, 0, 1, 0. At the default radii the steps are
    // 0.25, then 1.5, 2.5 and so on up to 5.5 pixels of the small target.
    for (int i = 0; i <= how.passes; ++i) { // the first only makes it smaller; the last ends in the first target
        const gl::Target& to = blurred[(how.passes - i) % 2];
        const float radius = i ? how.radius + how.radiusStep * float(i - 1) : 0.25f;
        to.begin();
        glBindTexture(GL_TEXTURE_2D, from);
        glUniform2f(blurrer.place("uStep"), radius / float(to.size.x), radius / float(to.size.y));
        gl::drawFullScreen(nothing);
        from = to.texture;
    }
    if (how.isShown) {
        picture.begin();
        glUniform2f(blurrer.place("uStep"), 0, 0);
        gl::drawFullScreen(nothing);
    }
    return from;
}

// Binds the window's framebuffer and sets the viewport itself, whatever target was bound before.
// The step is a pixel of the picture, not of the window, because the edges to be smoothed are the
// picture's.
void Renderer::finish(Vec2i size)
{
    if (!finisher)
        finisher = gl::Program("", "", shaders::fullVertex, shaders::finishFragment);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
    finisher.use();
    glBindTexture(GL_TEXTURE_2D, picture.texture);
    glUniform2f(finisher.place("uStep"), 1 / float(picture.size.x), 1 / float(picture.size.y));
    gl::drawFullScreen(nothing);
}

} // namespace engine
