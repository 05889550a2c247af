/*
 * Holds the GLSL that draws things with light, and a plain pair that draws only their shape. The
 * vertex stage moves a form by its instance's rows and hands on place, normal, openness, pattern
 * coordinates and packed look. The fragment stage adds up light from around, from the sun or a
 * first lamp, and from further lamps, then glow and mirrored sky, and ends with fog and tone. With
 * LIST, lamp numbers come from uList (two, four or eight of them) and shadow maps and patterns are
 * read; without it, at most four come from the instance, and patterns shrink to an average.
 */
#include "engine/render/shaders.h"

namespace engine::shaders {

// Both blocks are std140, so whoever fills them has to match this order and padding exactly, and
// lamp numbers have to stay below 240. In sky(), uZenith.w has to be above 0, or a direction at or
// below the horizon divides 0 by 0; with 0.2, a direction whose y is 0.2 is halfway between
// horizon and zenith. In tone(), 0 becomes the black of uTone.yzw, and 0.155 after exposure lands
// at about 0.51 of the way from there to white.
const char* const world = R"(
precision highp float; precision highp int;
struct Lamp { vec4 place, color, axis; };     // place.w 1/range^2; color.w start of the cone; axis times its steepness, falloff
layout(std140) uniform World {
  mat4 uShadows[2];                           // the second one is of the sun only
  vec4 uSunDir, uSunColor;                    // w: how far from a surface its shadow is looked up; a texel of the shadow map
  vec4 uAbove, uBelow, uZenith, uHorizon;     // uZenith.w: how far up the haze reaches
  vec4 uGlow, uFog, uTone;                    // uFog: 1/distance, most, glow of things, the second shadow's share; uTone: exposure, black
  Lamp uLamps[240];
};
layout(std140) uniform Camera { mat4 uView; vec4 uEye; };

// Also the colour of the fog, so that far things melt into the sky.
vec3 sky(vec3 direction) {
  float up = max(direction.y, 0.0); up = up / (up + uZenith.w);
  float sun = max(dot(direction, uSunDir.xyz), 0.0); sun *= sun; sun *= sun;
  return mix(uHorizon.rgb, uZenith.rgb, up) + uGlow.rgb * (sun * sun * 0.5 + sun * 0.25);
}
// From light to what the screen shows; the curve also holds the display's gamma.
vec3 tone(vec3 c) { c *= uTone.x; c = c / (c + 0.155) * 1.019; return uTone.yzw + c * (1.0 - uTone.yzw); }
)";

// size2 holds the squared scales along the thing's own axes, so none may be 0. The inset is
// divided by the scale to keep edges equally wide in the world: an edge byte of 51 means 0.05,
// which is 0.025 in the form's own units at scale 2. Dividing the normal by size2 before turning
// it keeps it upright on unevenly scaled things. Patterns are laid along the face's main axis in
// scaled units, so they don't stretch. The normal's length carries openness plus 0.05, so that it
// keeps a direction at openness 0. The picture bit is cleared, since the fragment stage reads that
// byte as a number.
const char* const thingVertex = R"(
layout(location=0) in vec3 aPosition; layout(location=1) in vec3 aNormal; layout(location=2) in float aOpen;
layout(location=3) in vec3 aInset;
layout(location=4) in vec4 aX; layout(location=5) in vec4 aY; layout(location=6) in vec4 aZ;   // the thing's place, by rows
layout(location=7) in uvec4 aLook;       // colour and lamp count; glow, pattern, strength, edge; lamps: bytes
out vec4 vA, vB; flat out uvec4 vLook;   // few of them: each costs for every triangle
void main() {
  vec3 size2 = aX.xyz * aX.xyz + aY.xyz * aY.xyz + aZ.xyz * aZ.xyz, size = sqrt(size2);
  vec3 p = aPosition - aInset * min(vec3(float(aLook.y >> 24) * (0.25 / 255.0)) / size, vec3(0.4));
  vec4 q = vec4(p, 1.0); vec3 at = vec3(dot(aX, q), dot(aY, q), dot(aZ, q));
  vec3 n = aNormal / size2; n = normalize(vec3(dot(aX.xyz, n), dot(aY.xyz, n), dot(aZ.xyz, n)));
  vec3 a = abs(aNormal), m = p * size;
  vec2 uv = (aLook.y & 0x8000u) != 0u ? vec2(p.x + 0.5, a.y > 0.6 ? p.z + 0.5 : p.y)          // a picture covers a face once
          : (a.y > a.x && a.y > a.z ? m.xz : a.x > a.z ? m.zy : m.xy) * 0.5;
  vA = vec4(at, uv.x); vB = vec4(n * (0.05 + aOpen), uv.y);                                    // the length holds the openness
  vLook = uvec4(aLook.x, aLook.y & 0xffff7fffu, aLook.zw);
  gl_Position = uView * vec4(at, 1.0);
})";

// No branch saves anything here: the software renderer walks through both sides. Hence the defines.
const char* const thingFragment = R"(
in vec4 vA, vB; flat in uvec4 vLook;
uniform uvec2 uList; uniform vec4 uHere; uniform highp sampler2DShadow uShadowMap, uNextShadowMap; uniform mediump sampler2DArray uPatterns;
out vec4 oColor;
vec4 bytes(uint u) { return vec4(uvec4(u, u >> 8, u >> 16, u >> 24) & 255u) * (1.0 / 255.0); }
void main() {
  vec3 at = vA.xyz; float open = length(vB.xyz); vec3 n = vB.xyz / open; open -= 0.05;
  vec3 toEye = uEye.xyz - at; float far = length(toEye); toEye /= far;
  vec4 color = bytes(vLook.x), made = bytes(vLook.y); vec3 albedo = color.rgb * color.rgb;     // made: glow, pattern, strength
#if LIST
  vec3 pattern = texture(uPatterns, vec3(vA.w, vB.w, made.y * 255.0)).rgb;
#if WET
  pattern = pattern.rrr;
#endif
  albedo *= mix(vec3(1.0), pattern * pattern, made.z);
#else
  albedo *= 1.0 - 0.28 * made.z;                                                               // the patterns' average
#endif
  vec3 light = (mix(uBelow.rgb, uAbove.rgb, n.y * 0.5 + 0.5) + uHere.rgb) * open, mirrored = vec3(0.0);
#if WET && LIST
  float wet = smoothstep(0.42, 0.62, texture(uPatterns, vec3(at.xz * 0.071, made.y * 255.0)).g);
  albedo *= 1.0 - 0.45 * wet;
  float flatness = 1.0 - max(dot(n, toEye), 0.0); flatness *= flatness; flatness *= flatness;
  mirrored = sky(reflect(-toEye, n)) * flatness * 0.8 * (0.15 + 0.85 * wet);
#endif

#define REACH(lamp, TO) vec3 TO = lamp.place.xyz - at; float d2 = dot(TO, TO); TO *= inversesqrt(d2); \
    float w = max(0.0, 1.0 - d2 * lamp.place.w) * clamp(dot(lamp.axis.xyz, TO) + lamp.color.w, 0.0, 1.0); \
    w = w * w / (1.0 + d2 * lamp.axis.w);
#define ADD(i) { REACH(uLamps[i], to) light += uLamps[i].color.rgb * (w * max(dot(n, to) * 0.8 + 0.2, 0.0) * (0.4 + 0.6 * open)); }

#if LIST
  vec4 from = vec4(at + n * uSunDir.w, 1.0); vec4 s4 = uShadows[0] * from; vec3 s = s4.xyz / s4.w; float e = uSunColor.w;
#if LAMP
  float lit = 0.25 * (texture(uShadowMap, s + vec3(-.4*e, -1.1*e, 0)) + texture(uShadowMap, s + vec3(1.1*e, -.4*e, 0))
                    + texture(uShadowMap, s + vec3(.4*e, 1.1*e, 0)) + texture(uShadowMap, s + vec3(-1.1*e, .4*e, 0)));
#else
  vec3 next = (uShadows[1] * from).xyz;
#define THREE(map, s, e) (texture(map, s + vec3(0.0, -1.1*e, 0.0)) + texture(map, s + vec3(-.95*e, .55*e, 0.0)) \
                        + texture(map, s + vec3(.95*e, .55*e, 0.0)))
  float lit = mix(THREE(uShadowMap, s, e), THREE(uNextShadowMap, next, -e), uFog.w) * (1.0 / 3.0);
#endif
#if LAMP
  { REACH(uLamps[0], to) light += uLamps[0].color.rgb * (w * max(dot(n, to), 0.0) * lit); }
#else
  light += uSunColor.rgb * (max(dot(n, uSunDir.xyz), 0.0) * lit * uHere.w);
#endif
  // The numbers come from a uniform: all pixels load them at once. From a varying, lamps cost twice as much.
  ADD(uList.x & 255u) ADD((uList.x >> 8) & 255u)
#if LIST > 2
  ADD((uList.x >> 16) & 255u) ADD(uList.x >> 24)
#endif
#if LIST > 4
  ADD(uList.y & 255u) ADD((uList.y >> 8) & 255u) ADD((uList.y >> 16) & 255u) ADD(uList.y >> 24)
#endif
#else
  light += uSunColor.rgb * (max(dot(n, uSunDir.xyz), 0.0) * 0.8);
  int count = int(color.a * 255.0 + 0.5);
  for (int i = 0; i < 4; i++) { if (i >= count) break; ADD((vLook.z >> uint(i * 8)) & 255u) }
#endif

  vec3 c = albedo * (light + made.x * made.x * 8.0 * uFog.z) + mirrored;
  float fog = far * uFog.x; fog *= fog; fog = fog / (1.0 + fog) * uFog.y;
  oColor = vec4(tone(mix(c, sky(-toEye), fog)), 1 - WET);                                      // alpha 0: lamps are mirrored here
})";

// Uses the same attribute locations as thingVertex, so the same buffers fit. uFrom goes from the
// world straight to clip space, for whichever view is wanted. Edges aren't inset here, so the
// shape is the full form.
const char* const flatVertex = R"(
precision highp float;
layout(location=0) in vec3 aPosition; layout(location=4) in vec4 aX; layout(location=5) in vec4 aY; layout(location=6) in vec4 aZ;
uniform mat4 uFrom;
void main() { vec4 q = vec4(aPosition, 1.0); gl_Position = uFrom * vec4(dot(aX, q), dot(aY, q), dot(aZ, q), 1.0); })";

// One plain value wherever the form covers, with no light and no pattern.
const char* const flatFragment = R"(
precision highp float; out vec4 oColor; void main() { oColor = vec4(1.0); })";

} // namespace engine::shaders
