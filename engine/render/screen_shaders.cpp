/*
 * Holds the sources of the passes that cover the whole screen. One vertex shader serves the
 * finishing, blurring and outlining fragments, which read the pass before through uPicture and
 * reach their neighbours by uStep. The step is a share of the picture's width and height, so the
 * caller decides how far they look. The outline returns colour multiplied with alpha for blending,
 * while the other two return opaque pixels.
 */
#include "engine/render/shaders.h"

namespace engine::shaders {

// The corners come from gl_VertexID, so no vertex data is needed. They lie at (-1, -1), (3, -1)
// and (-1, 3): one triangle larger than the screen, without a seam across it. vUV runs to 2 at the
// far corners and thus from 0 to 1 over the visible part.
const char* const fullVertex = R"(
precision highp float; out vec2 vUV;
void main() {
  vec2 p = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
  vUV = p * 0.5 + 0.5; gl_Position = vec4(p, 0.0, 1.0);
})";

// Smooths edges on the way to the window: one look at the four diagonal neighbours, then two taps along the edge. Then
// a little more colour, and darker corners.
const char* const finishFragment = R"(
precision highp float; in vec2 vUV; uniform sampler2D uPicture; uniform vec2 uStep; out vec4 oColor;
float brightness(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }
void main() {
  vec3 middle = texture(uPicture, vUV).rgb; vec2 e = uStep * 0.5; float l = brightness(middle);
  float a = brightness(texture(uPicture, vUV - e).rgb), b = brightness(texture(uPicture, vUV + vec2(e.x, -e.y)).rgb);
  float c = brightness(texture(uPicture, vUV + vec2(-e.x, e.y)).rgb), d = brightness(texture(uPicture, vUV + e).rgb);
  float low = min(l, min(min(a, b), min(c, d))), high = max(l, max(max(a, b), max(c, d)));
  vec2 along = vec2((c + d) - (a + b), (a + c) - (b + d));
  float k = 1.0 / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008));
  along = clamp(along * k, -6.0, 6.0) * uStep * 0.3;
  vec3 smoothed = 0.5 * (texture(uPicture, vUV - along).rgb + texture(uPicture, vUV + along).rgb);
  vec3 r = high - low < max(0.03, high * 0.10) ? middle : smoothed;
  vec2 v = vUV - 0.5;
  oColor = vec4(mix(vec3(brightness(r)), r, 1.14) * (1.06 - 0.62 * dot(v, v)), 1.0);
})";

// Averages four diagonal samples. Repeated with growing steps, this spreads far for few reads;
// with linear filtering, a step that ends between pixels takes in several at once.
const char* const blurFragment = R"(
precision mediump float; in vec2 vUV; uniform sampler2D uPicture; uniform vec2 uStep; out vec4 oColor;
void main() {
  vec4 c = texture(uPicture, vUV + uStep) + texture(uPicture, vUV - uStep)
         + texture(uPicture, vUV + vec2(uStep.x, -uStep.y)) + texture(uPicture, vUV + vec2(-uStep.x, uStep.y));
  oColor = vec4(c.rgb * 0.25, 1.0);
})";

// The silhouettes of the chosen things, widened.
const char* const outlineFragment = R"(
precision mediump float; in vec2 vUV; uniform sampler2D uPicture; uniform vec2 uStep; uniform vec4 uLine, uFill; out vec4 oColor;
float at(vec2 offset) { return texture(uPicture, vUV + offset).r; }
void main() {
  float inside = at(vec2(0.0)); vec2 e = uStep, f = uStep * 0.7071;
  float around = at(vec2(e.x, 0)) + at(vec2(-e.x, 0)) + at(vec2(0, e.y)) + at(vec2(0, -e.y))
               + at(f) + at(-f) + at(vec2(f.x, -f.y)) + at(vec2(-f.x, f.y));
  float line = clamp(around * 0.5, 0.0, 1.0) * (1.0 - inside) * uLine.a, fill = inside * uFill.a;
  oColor = vec4(uLine.rgb * line + uFill.rgb * fill, line + fill);
})";

} // namespace engine::shaders
