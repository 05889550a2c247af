/*
 * Wraps the making of shader programs, textures and targets to draw into. The handles make their
 * number when first used as a GLuint and release it at the end, so the functions here just bind
 * them. Most calls work on what is bound at the moment, so the order of binding and setting
 * matters, and bindings are left changed afterwards.
 */
#include "engine/render/gl.h"

#include <stdexcept>

namespace engine::gl {

Program::Program(const std::string& defines, const char* common, const char* vertexShader, const char* fragmentShader)
{
    id = glCreateProgram();
    // The destructor doesn't run when a constructor throws, so the program has to be deleted here.
    const auto fail = [&](const char* words) {
        glDeleteProgram(id);
        throw std::runtime_error("a shader does not compile: " + std::string(words) + "\n" + defines);
    };
    char words[2048] = "";
    GLint isFine = 0;
    for (const auto& [kind, text] : {std::pair(GL_VERTEX_SHADER, vertexShader), {GL_FRAGMENT_SHADER, fragmentShader}}) {
        // The version has to be the very first line of a shader, so it goes before the defines.
        const char* const parts[] = {"#version 300 es\n", defines.c_str(), common, text};
        const GLuint shader = glCreateShader(GLenum(kind));
        glShaderSource(shader, 4, parts, nullptr);
        glCompileShader(shader);
        glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
        glGetShaderInfoLog(shader, sizeof words, nullptr, words);
        glAttachShader(id, shader);
        glDeleteShader(shader); // with the program
        if (!isFine)
            fail(words);
    }
    glLinkProgram(id);
    glGetProgramiv(id, GL_LINK_STATUS, &isFine);
    glGetProgramInfoLog(id, sizeof words, nullptr, words);
    if (!isFine)
        fail(words);
}

// A block that the linked program doesn't have is passed over, so one list of blocks can serve
// different programs.
void Program::bindBlock(const char* name, GLuint binding) const
{
    const GLuint index = glGetUniformBlockIndex(id, name);
    if (index != GL_INVALID_INDEX)
        glUniformBlockBinding(id, index, binding);
}

// Works on the texture that is bound to `target`, so bind it first.
void setClamped(GLenum target)
{
    glTexParameteri(target, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(target, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Target::fit(Vec2i newSize, GLenum format, bool hasDepth)
{
    // A size of 0, as of a hidden window, becomes 1, since storage can't be empty.
    newSize = {std::max(newSize.x, 1), std::max(newSize.y, 1)};
    if (size == newSize)
        return;
    *this = Target();
    // The storage of a texture can't change its size, so the old handles were dropped above and
    // new names come with the first binds below.
    size = newSize;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, format, size.x, size.y);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    setClamped(GL_TEXTURE_2D);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (hasDepth) {
        glBindRenderbuffer(GL_RENDERBUFFER, depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw std::runtime_error("the graphics library can't draw into a picture of this size");
}

void Target::begin() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    // The viewport isn't part of the framebuffer and would keep the size of the last target.
    glViewport(0, 0, size.x, size.y);
}

TextureName makeTexture(const Picture& picture)
{
    TextureName texture;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, picture.width, picture.height);
    // Reads four bytes for each pixel, so `pixels` must hold width * height * 4 of them.
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    picture.pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    setClamped(GL_TEXTURE_2D);
    return texture;
}

// The vertex shader has to make the corners itself, from their number. Culling is off so that
// their winding doesn't matter, and it is on afterwards, whatever it was before.
void drawFullScreen(const VertexArray& nothing)
{
    glBindVertexArray(nothing);
    glDisable(GL_CULL_FACE);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glEnable(GL_CULL_FACE);
}

} // namespace engine::gl
