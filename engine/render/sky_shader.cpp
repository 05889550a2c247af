/*
 * Paints the sky with one triangle that covers the whole screen at the farthest depth, each pixel
 * coloured by the direction in which it looks.
 */
#include "engine/render/shaders.h"

namespace engine::shaders {

const char* const skyVertex = R"(
out vec3 vDirection; uniform mat4 uInverse;
void main() {
  vec2 p = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
  vec4 at = uInverse * vec4(p, 1.0, 1.0); vDirection = at.xyz / at.w - uEye.xyz; gl_Position = vec4(p, 1.0, 1.0);
})";

const char* const skyFragment = R"(
in vec3 vDirection; out vec4 oColor; void main() { oColor = vec4(tone(sky(normalize(vDirection))), 1.0); })";

} // namespace engine::shaders
