#pragma once

/// The programs of the graphics processor, in GLSL ES 3.00. Each pair stands in a file of its own.
namespace engine::shaders {

/// What all that draw into the world begin with: the camera, the light of the day, the lamps, the sky.
extern const char* const world;
inline constexpr int worldBlock = 0, cameraBlock = 1;
inline constexpr int mostLights = 240; // in one frame

extern const char* const thingVertex;
/// Defines: LIST 2, 4 or 8 lamps for all of one call, or 0: each thing brings up to 4, and no pattern and no shadow.
/// LAMP: the shadow belongs to lamp 0 and not to the sun. WET: with puddles.
extern const char* const thingFragment;
extern const char* const flatVertex; // things as mere silhouettes, for the shadow map and for outlines
extern const char* const flatFragment;

extern const char* const skyVertex;
extern const char* const skyFragment;
/// Defines: DARKEN, SKY (stands behind everything).
extern const char* const spriteVertex;
extern const char* const spriteFragment;
extern const char* const pictureVertex; // a picture that stands in the world
extern const char* const pictureFragment;

// Over the whole screen, without `world`.
extern const char* const fullVertex;
extern const char* const finishFragment;
extern const char* const blurFragment;
extern const char* const outlineFragment;

} // namespace engine::shaders
