/*
 * Draws lists of quads with OpenGL ES 3, in one call for each batch. The place() methods find or
 * make a sprite's room in the shared atlas, or give a large picture a texture of its own, and
 * return the rectangle to sample. draw() makes the GL objects on first use, lets bind() send
 * changed atlas rows and vertices, and then picks one of two shader programs by the shape of the
 * batch's clip. Pictures and blending work with colours multiplied by alpha. A GL context has to
 * be current for drawing and for large pictures.
 */
#include "engine/ui/painter.h"

#include <GLES3/gl3.h>
#include <cstddef>
#include <stdexcept>

namespace engine {

namespace {

using Vertex = DrawList::Vertex;

// Places are pixels from the lower left: with a size of 200, 50 becomes -0.5. Of a box, the
// fragment shader reads half the size from x and y, the radius from z and the width of the soft
// edge from w.
constexpr const char* vertexShader = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 inBox;
layout(location = 4) in vec4 box;
layout(location = 5) in float ring;
uniform vec2 size;
uniform float depth;
out vec2 vTexture;
out vec4 vColor;
out vec2 vInBox;
flat out vec4 vBox;
flat out float vRing;
void main()
{
    vTexture = texturePlace;
    vColor = color;
    vInBox = inBox;
    vBox = box;
    vRing = ring;
    gl_Position = vec4(place / size * 2.0 - 1.0, depth, 1.0);
})";

// The distance to the edge of a rounded box gives a soft edge; a ring is what is left between two of them.
constexpr const char* fragmentShader = R"(
precision highp float;
in vec2 vTexture;
in vec4 vColor;
in vec2 vInBox;
flat in vec4 vBox;
flat in float vRing;
uniform mediump sampler2D picture;
out vec4 result;

float toEdge(vec2 p, vec2 half_, float radius)
{
    vec2 q = abs(p) - half_ + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

#ifdef CLIP
uniform mat3 clip;
uniform vec3 clipBox;
#endif

void main()
{
    float edge = toEdge(vInBox, vBox.xy, vBox.z);
    float cover = clamp(0.5 - edge / vBox.w, 0.0, 1.0) * clamp(0.5 + (edge + vRing) / vBox.w, 0.0, 1.0) * vColor.a;
#ifdef CLIP
    cover *= clamp(0.5 - toEdge((clip * vec3(gl_FragCoord.xy, 1.0)).xy, clipBox.xy, clipBox.z), 0.0, 1.0);
#endif
    result = texture(picture, vTexture) * vec4(vColor.rgb, 1.0) * cover;
})";

// The source goes over as one string; a null for the lengths means that it ends at its zero byte.
// A failure throws with the driver's log.
GLuint compile(GLenum kind, const std::string& text)
{
    const GLuint shader = glCreateShader(kind);
    const char* const source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char log[1000] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw std::runtime_error(std::string("the interface's shader: ") + log);
    }
    return shader;
}

GLuint link(bool hasClip)
{
    const GLuint program = glCreateProgram();
    // The version has to be the first line of a shader and CLIP be defined behind it, so the
    // fragment shader gets both here. The vertex shader brings its own version line.
    const std::string head = hasClip ? "#version 300 es\n#define CLIP\n" : "#version 300 es\n";
    for (const GLuint shader :
         {compile(GL_VERTEX_SHADER, vertexShader), compile(GL_FRAGMENT_SHADER, head + fragmentShader)}) {
        glAttachShader(program, shader);
        // This only marks the shader: it lives on while it is attached, and goes with the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    return program;
}

// Fills the texture that is bound at the time. Rows of four-byte pixels fit GL's default alignment
// of four at whatever width.
void upload(const Picture& picture)
{
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture.width, picture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 picture.pixels.data());
}

// The blend function in draw() expects this. It also keeps the colours of transparent pixels out
// of averages and filtering. 200 at alpha 128 becomes 200 * 128 / 255 = 100.
void multiplyByAlpha(Picture& picture)
{
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4)
        for (std::size_t k = 0; k < 3; ++k)
            picture.pixels[i + k] = std::uint8_t(picture.pixels[i + k] * picture.pixels[i + 3] / 255);
}

// Averages blocks of two by two pixels. A side of 1 stays 1, and the clamped coordinates then read
// its one row or column twice. The 2 added before the division rounds to the nearest: a sum of 10
// gives 3.
Picture halved(const Picture& picture)
{
    Picture half(std::max(1, picture.width / 2), std::max(1, picture.height / 2));
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
            for (std::size_t k = 0; k < 4; ++k) {
                int sum = 0;
                for (const Vec2i step : {Vec2i{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
                    const int px = std::min(x * 2 + step.x, picture.width - 1),
                              py = std::min(y * 2 + step.y, picture.height - 1);
                    sum += picture.pixels[std::size_t(py * picture.width + px) * 4 + k];
                }
                half.pixels[std::size_t(y * half.width + x) * 4 + k] = std::uint8_t((sum + 2) / 4);
            }
    return half;
}

/// Where the atlas has it in that form. One that is not there, or no longer, is drawn by `add`.
template <class Add>
Rect placeOf(const Sprite::Source& source, int form, const Atlas& atlas, const Add& add)
{
    // The version tells whether remembered places still hold. The source is const, but this cache
    // in it is changed.
    if (source.atlasVersion != atlas.version())
        source.places.clear();
    for (const auto& [known, place] : source.places)
        if (known == form)
            return place;
    // Adding can itself begin a new atlas, so the version is compared again and stored only
    // afterwards. Stored before, it would be out of date and the next call would throw away the
    // new place.
    const Rect place = add();
    if (source.atlasVersion != atlas.version()) // it was full, and begins anew
        source.places.clear();
    source.atlasVersion = atlas.version();
    source.places.emplace_back(form, place);
    return place;
}

} // namespace

DrawList::~DrawList()
{
    // A list that was never drawn has no buffer, and makes no GL call here.
    if (buffer)
        glDeleteBuffers(1, &buffer);
}

// Keeps the GL buffer for the next filling. Vertices changed after a draw reach it only when
// isUploaded is false again.
void DrawList::clear()
{
    vertices.clear();
    batches.clear();
    clips.clear();
    isUploaded = false;
}

Screen::~Screen()
{
    // The vertex array doubles as the sign that prepare() has run; a screen that drew nothing has
    // nothing to delete.
    if (!array)
        return;
    glDeleteProgram(plain.name);
    glDeleteProgram(clipped.name);
    glDeleteTextures(1, &atlasTexture);
    glDeleteBuffers(1, &indices);
    glDeleteVertexArrays(1, &array);
}

void Screen::prepare()
{
    for (const bool hasClip : {false, true}) {
        Program& program = hasClip ? clipped : plain;
        program.name = link(hasClip);
        program.size = glGetUniformLocation(program.name, "size");
        program.depth = glGetUniformLocation(program.name, "depth");
        // The plain program lacks both clip uniforms and gets -1 for them; draw() sets them for
        // the clipped one alone.
        program.clip = glGetUniformLocation(program.name, "clip");
        program.clipBox = glGetUniformLocation(program.name, "clipBox");
    }
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &indices);
    glGenTextures(1, &atlasTexture);
    glBindTexture(GL_TEXTURE_2D, atlasTexture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, Atlas::size, Atlas::size);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
}

Rect Screen::place(const Sprite::Source& icon, int pixels, bool isPlain)
{
    // Size and style make one key: 24 pixels give 49 when plain and 48 when not, so no two forms
    // share a place.
    return placeOf(icon, pixels * 2 + int(isPlain), atlas,
                   [&] { return atlas.add(pixels, pixels, icon.icon->draw(pixels, isPlain).data()); });
}

// Sets `texture` only for a picture with a texture of its own; otherwise the caller's value stays,
// and draw() takes 0 as the atlas. A missing or empty picture gives an empty rectangle.
Rect Screen::place(const Sprite::Source& source, int pixels, std::uint32_t& texture)
{
    if (!source.picture || source.picture->isEmpty())
        return {};
    const Picture& picture = *source.picture;
    if (std::max(picture.width, picture.height) > Atlas::largest) {
        // Made once and kept in the source. The mipmaps come after the upload, since they are
        // computed from what it sent.
        if (!source.texture) {
            Picture ready = picture;
            multiplyByAlpha(ready);
            glGenTextures(1, &source.texture);
            glBindTexture(GL_TEXTURE_2D, source.texture);
            upload(ready);
            glGenerateMipmap(GL_TEXTURE_2D);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        }
        texture = source.texture;
        return {0, 0, 1, 1};
    }
    int halvings = 0;
    // Halves while the width stays at least `pixels`: 200 for 40 goes to 100 and 50, and stops
    // before 25, so halvings is 2. Only the width is compared.
    while (picture.width >> (halvings + 1) >= std::max(pixels, 1) && halvings < 8)
        ++halvings;
    return placeOf(source, halvings, atlas, [&] {
        Picture ready = picture;
        // Once, before the halving, so that transparent pixels add no colour to the averages.
        multiplyByAlpha(ready);
        for (int i = 0; i < halvings; ++i)
            ready = halved(ready);
        std::vector<Color32> colors(ready.pixels.size() / 4);
        std::copy_n(ready.pixels.data(), ready.pixels.size(), reinterpret_cast<std::uint8_t*>(colors.data()));
        return atlas.add(ready.width, ready.height, colors.data());
    });
}

/// Sends what of the atlas and the list has changed, and makes the calls that follow draw from them.
void Screen::bind(DrawList& list)
{
    // The shaders' sampler keeps its initial value of 0, so textures have to be bound to this
    // unit.
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, atlasTexture);
    if (const auto [first, count] = atlas.takeChangedRows(); count > 0)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, Atlas::size, count, GL_RGBA, GL_UNSIGNED_BYTE,
                        atlas.pixels().data() + std::ptrdiff_t(first) * Atlas::size);

    // Bound first, because it records the index buffer and the attributes set below.
    glBindVertexArray(array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    // The indices are the same for all lists: quad n takes vertices 4n to 4n + 3 as the triangles
    // 0 1 2 and 2 1 3. The buffer only grows, to twice the need, so that it is seldom rebuilt: 10
    // quads make room for 20.
    if (const std::size_t needed = list.vertices.size() / 4; quadCount < needed) {
        quadCount = needed * 2;
        std::vector<std::uint32_t> order;
        for (std::uint32_t quad = 0; quad < quadCount; ++quad)
            for (const std::uint32_t corner : {0, 1, 2, 2, 1, 3})
                order.push_back(quad * 4 + corner);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(order.size() * 4), order.data(), GL_STATIC_DRAW);
    }

    if (!list.buffer)
        glGenBuffers(1, &list.buffer);
    glBindBuffer(GL_ARRAY_BUFFER, list.buffer);
    // An unchanged list is drawn again without being sent again.
    if (!list.isUploaded)
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.vertices.size() * sizeof(Vertex)), list.vertices.data(),
                     GL_DYNAMIC_DRAW);
    list.isUploaded = true;
    // Set at each bind, since a pointer refers to the buffer bound at that moment and lists have
    // their own. Bytes are normalized, so 255 arrives as 1.
    const auto attribute = [](GLuint index, GLint count, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, offsetof(Vertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, texture));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    attribute(3, 2, GL_FLOAT, offsetof(Vertex, inBox));
    attribute(4, 4, GL_FLOAT, offsetof(Vertex, box));
    attribute(5, 1, GL_FLOAT, offsetof(Vertex, ring));
}

void Screen::draw(DrawList& list, Vec2i size, std::optional<float> depth)
{
    if (list.vertices.empty())
        return;
    if (!array)
        prepare();
    bind(list);

    // Without a depth the list covers what was drawn before. With one, the depth test stays as the
    // caller had it.
    const bool hadDepth = glIsEnabled(GL_DEPTH_TEST), hadCulling = glIsEnabled(GL_CULL_FACE);
    if (!depth)
        glDisable(GL_DEPTH_TEST);
    // The whole list shares one depth; written, it could hide the list's own later quads.
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    for (const DrawList::Batch& batch : list.batches) {
        const DrawList::Clip* clip = batch.clip >= 0 ? &list.clips[std::size_t(batch.clip)] : nullptr;
        // An upright clip with square corners needs only the scissor. A rounded or turned one is
        // also cut in the shader, within the scissor of its bounds.
        const bool hasShape = clip && (clip->radius > 0 || clip->isTurned);
        const Program& program = hasShape ? clipped : plain;
        glUseProgram(program.name);
        glUniform2f(program.size, float(size.x), float(size.y));
        glUniform1f(program.depth, depth.value_or(0.f));
        if (clip) {
            const Rect& bounds = clip->bounds;
            // Nothing would be seen, and glScissor rejects negative sizes.
            if (bounds.width < 1 || bounds.height < 1)
                continue;
            glEnable(GL_SCISSOR_TEST);
            glScissor(int(std::lround(bounds.x)), int(std::lround(bounds.y)), int(std::lround(bounds.width)),
                      int(std::lround(bounds.height)));
        } else
            glDisable(GL_SCISSOR_TEST);
        if (hasShape) {
            // Column by column, as GL expects: both axes, then the origin. It takes a pixel of the
            // screen to the clip's coordinates, with the middle of its box at zero.
            const float matrix[9] = {clip->x.x,      clip->x.y,      0, clip->y.x, clip->y.y, 0,
                                     clip->origin.x, clip->origin.y, 1};
            glUniformMatrix3fv(program.clip, 1, GL_FALSE, matrix);
            glUniform3f(program.clipBox, clip->half.x, clip->half.y, clip->radius);
        }
        glBindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture : atlasTexture);
        // Four vertices are six indices: a batch from vertex 8 begins at index 12, which is byte
        // 48.
        glDrawElements(GL_TRIANGLES, GLsizei(batch.count / 4 * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(batch.first / 4 * 6 * sizeof(std::uint32_t)));
    }

    // Depth test and culling return to what they were. Scissor and blending end up off and depth
    // writing on, whatever the caller had.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    glDepthMask(true);
    glBindVertexArray(0);
    if (hadDepth)
        glEnable(GL_DEPTH_TEST);
    if (hadCulling)
        glEnable(GL_CULL_FACE);
}

} // namespace engine
