#include "engine/render/shadow_map.h"

#include "engine/render/shaders.h"

namespace engine {

namespace {

constexpr float sunRadius = 27, sunDepth = 60; // metres
constexpr float ahead = 18;                    // the camera looks at the middle of the region
constexpr float tolerance = 5;                 // it follows the camera in steps
constexpr float sunStep = 0.0087f;             // half a degree

} // namespace

ShadowMap::Region ShadowMap::choose(const Eye& eye, Vec3 sun, const Lamp* lamp) const
{
    if (lamp)
        return {lamp->position, lamp->direction, lamp->range, true};
    Vec3 forward = eye.rotation * Vec3::forward;
    forward.y = 0;
    Region wanted{eye.position + normalized(forward) * ahead, normalized(sun), sunRadius, false};
    const Region& now = maps[0].region;
    if (!now.isLamp && now.radius > 0 && distance(wanted.center, now.center) < tolerance)
        wanted.center = now.center;
    return wanted;
}

/// Shows the sun one step behind where it is, and so always knows both ends of its way. Each end stays in its map: the
/// two are looked up in different ways.
void ShadowMap::followSun(Vec3 sun)
{
    float gone = distance(sun, directions[newest]) / sunStep;
    if (gone >= 1) {
        if (gone >= 2) // it has jumped to another hour
            directions[newest] = sun;
        newest = 1 - newest;
        directions[newest] = sun;
        gone = 0;
    }
    blended = newest ? gone : 1 - gone;
}

void ShadowMap::update(Tableau& tableau, MeshStore& meshes, const Eye& eye, Vec3 sun, const Lamp* lamp)
{
    Region wanted = choose(eye, sun, lamp);
    bool stillChanged = false, movingChanged = false;
    for (const Tableau::ChangedCaster& caster : tableau.changedCasters) {
        // Seen along the sun's light, whatever the height.
        Vec3 apart = caster.where.center - wanted.center;
        if (!wanted.isLamp)
            apart = apart - wanted.direction * dot(apart, wanted.direction);
        if (length(apart) < wanted.radius * (wanted.isLamp ? 1.f : 1.42f) + caster.where.radius)
            (caster.hasMoved ? movingChanged : stillChanged) = true;
    }
    tableau.changedCasters.clear();
    if (lamp)
        maps[1].region = {}; // nobody keeps it up to date meanwhile
    else
        followSun(wanted.direction);
    for (int i = 0; i < (lamp ? 1 : 2); ++i) {
        Map& map = maps[i];
        if (!lamp)
            wanted.direction = directions[i];
        const bool isNew = stillChanged || wanted != map.region;
        if (!isNew && !movingChanged)
            continue;
        if (isNew) {
            map.region = wanted;
            aim(map, lamp);
            map.still.begin();
            glClear(GL_DEPTH_BUFFER_BIT);
            draw(map, tableau, meshes, eye, false);
        }
        map.all.begin();
        glBindFramebuffer(GL_READ_FRAMEBUFFER, map.still.frame);
        glBlitFramebuffer(0, 0, size, size, 0, 0, size, size, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
        draw(map, tableau, meshes, eye, true);
        ++drawings;
    }
}

void ShadowMap::Depths::begin()
{
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glViewport(0, 0, size, size);
    if (isMade)
        return;
    isMade = true;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, size, size);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    gl::setClamped(GL_TEXTURE_2D);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    const GLenum nothing = GL_NONE;
    glDrawBuffers(1, &nothing);
    glReadBuffer(GL_NONE);
}

void ShadowMap::aim(Map& map, const Lamp* lamp)
{
    const Region& region = map.region;
    Mat4& matrix = map.matrix;
    if (lamp) {
        const Vec3 up = std::abs(region.direction.y) > 0.9f ? Vec3::forward : Vec3::up;
        matrix =
            Mat4::perspective(lamp->outer > 0 ? std::min(lamp->outer * 2 + 2, 150.f) : 150.f, 1, 0.12f, lamp->range) *
            Mat4::view(lamp->position, Quat::look(region.direction, up));
    } else {
        // What stands along an axis of the world, as most walls and eaves do, has straight edges of shadow then.
        const Vec3 up = std::abs(region.direction.z) > 0.9f ? Vec3::up : Vec3::forward;
        const Mat4 turned = Mat4::view({}, Quat::look(-region.direction, up));
        Vec3 c = transformPoint(turned, region.center);
        const float texel = 2 * sunRadius / float(size); // whole ones: or the shadows' edges would swim
        c.x = std::floor(c.x / texel) * texel;
        c.y = std::floor(c.y / texel) * texel;
        matrix = Mat4::orthographic(c.x - sunRadius, c.x + sunRadius, c.y - sunRadius, c.y + sunRadius, c.z - sunDepth,
                                    c.z + sunDepth) *
                 turned;
    }
    const float bias = lamp ? 0.0009f : 0.0006f;
    map.toMap = Mat4{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f - bias, 1}} * matrix;
}

void ShadowMap::draw(const Map& map, Tableau& tableau, MeshStore& meshes, const Eye& eye, bool haveMoved)
{
    const bool isLamp = map.region.isLamp;
    casters.collectCasters(tableau, map.matrix, eye.position, isLamp ? 0 : 0.25f, isLamp ? 0 : 4, haveMoved);
    if (!program)
        program = gl::Program("", "", shaders::flatVertex, shaders::flatFragment);
    glDisable(GL_CULL_FACE); // walls of rooms have one side only
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    program.use();
    glUniformMatrix4fv(program.place("uFrom"), 1, false, map.matrix.m);
    meshes.setInstances(casters.instances);
    for (const Batch& batch : casters.batches)
        meshes.draw(tableau.catalogue, batch);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glEnable(GL_CULL_FACE);
}

} // namespace engine
