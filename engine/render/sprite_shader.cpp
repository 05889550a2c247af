/*
 * Holds the GLSL for soft sprites and for standing pictures. Both make a quad's four corners from
 * gl_VertexID 0 to 3, and the SKY and DARKEN defines pick the sprite variant; with SKY, depth
 * becomes w, the farthest there is.
 */
#include "engine/render/shaders.h"

namespace engine::shaders {

// Four corners around a middle. The soft forms stand side by side in one picture.
const char* const spriteVertex = R"(
layout(location=0) in vec3 aCenter; layout(location=1) in vec3 aRight; layout(location=2) in vec3 aUp;
layout(location=3) in vec4 aColor; layout(location=4) in float aForm;
out vec2 vUV; flat out vec4 vColor;
void main() {
  vec2 p = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  vUV = vec2((aForm + p.x * 0.49 + 0.5) / 5.0, p.y * 0.49 + 0.5); vColor = aColor;
  vec3 at = aCenter + aRight * p.x + aUp * p.y;
#if SKY
  gl_Position = (uView * vec4(at + uEye.xyz, 1.0)).xyww;
#else
  gl_Position = uView * vec4(at, 1.0);
#endif
})";

// Where the form's alpha is 0, DARKEN gives white and the other variant black, so a multiplying or
// an adding blend changes nothing there.
const char* const spriteFragment = R"(
in vec2 vUV; flat in vec4 vColor; uniform mediump sampler2D uForms; out vec4 oColor;
void main() {
  float a = texture(uForms, vUV).r * vColor.a;
#if DARKEN
  oColor = vec4(1.0 - a * (1.0 - vColor.rgb), 1.0);
#else
  oColor = vec4(vColor.rgb * a, 1.0);
#endif
})";

// The picture's v runs downwards: vertex 2, the upper left corner, gets (0, 0).
const char* const pictureVertex = R"(
uniform vec3 uCenter, uRight, uUp; out vec2 vUV;
void main() {
  vec2 p = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  vUV = vec2(p.x, 1.0 - p.y); p = p * 2.0 - 1.0;
  gl_Position = uView * vec4(uCenter + uRight * p.x + uUp * p.y, 1.0);
})";

// Color leaves multiplied by its alpha; discarded pixels write no depth either.
const char* const pictureFragment = R"(
in vec2 vUV; uniform mediump sampler2D uPicture; uniform vec4 uColor; out vec4 oColor;
void main() { oColor = texture(uPicture, vUV) * uColor; if (oColor.a < 0.01) discard; oColor.rgb *= oColor.a; })";

} // namespace engine::shaders
