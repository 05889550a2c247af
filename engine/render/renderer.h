#pragma once

#include "engine/core/event.h"
#include "engine/render/pattern_store.h"
#include "engine/render/shadow_map.h"
#include "engine/render/sprite_pass.h"

namespace engine {

/// Draws a tableau as a camera sees it, into the window:
///
///     shadow map -> hands, things, wet ground -> sky -> soft shades and lights, pictures -> outlines -> the window
///
/// The user interface is drawn over it afterwards.
class Renderer
{
public:
    void draw(Tableau& tableau, const Eye& eye, const Look& look);

    /// Pixels of the world's picture against those of the window, a side: below 1 it is faster and softer.
    float scale = 1;

    /// Told when the world is drawn, while its depths still count: the moment to draw something into it.
    Event<const Eye&> worldDrawn;

    /// Told when the world's picture is complete, before it goes to the window: the moment to call blur().
    Event<> pictureDrawn;

    struct Blur
    {
        int passes = 5, downsample = 8;
        float radius = 1.5f, radiusStep = 1;
        bool isShown = false; // also in the place of the world's picture
    };
    /// Makes a blurred copy of the world's picture, for what is shown behind a window. The same texture serves the next
    /// call as long as the size stays.
    unsigned blur(const Blur& how);

    /// Compiles every program there is, which may take seconds: call it while loading.
    void warmUp();

    struct Numbers
    {
        std::size_t things, calls, triangles;
        int shadowsDrawn; // since the start
    };
    const Numbers& numbers() const { return last; }

private:
    const gl::Program& programFor(int lampCount, bool isLampShadow, bool isWet);
    void sendWorld(const Tableau& tableau, const Look& look, const Lamp* shadowLamp);
    void sendCamera(const gl::Buffer& buffer, const Mat4& matrix, Vec3 eye);
    void drawThings(Tableau& tableau, Batch::Kind kind, bool isLampShadow);
    void drawOutlines(Tableau& tableau, const Eye& eye);
    void finish(Vec2i size);

    Batches batches;
    MeshStore meshes;
    PatternStore patterns;
    ShadowMap shadow;
    SpritePass sprites;
    Numbers last{};

    gl::Program things[4][2][2], sky, silhouette, outline, finisher, blurrer;
    gl::Buffer world, camera, handCamera;
    gl::VertexArray nothing;
    gl::Target picture, mask, seenMask, blurred[2];
    std::vector<Instance> chosen;
};

} // namespace engine
