#pragma once

#include "engine/picture/picture.h"

#include <GLES3/gl3.h>
#include <utility>

/// What the graphics library keeps for us, each with an owner. All of it belongs to the thread that has the window.
namespace engine::gl {

/// Something with a number that is given back at the end.
template <void (*make)(GLuint&), void (*release)(GLuint)>
class Handle
{
public:
    Handle() = default;
    Handle(Handle&& other) noexcept : id(std::exchange(other.id, 0)) {}
    Handle& operator=(Handle other) noexcept { return std::swap(id, other.id), *this; }
    ~Handle()
    {
        if (id)
            release(id);
    }
    operator GLuint() const
    {
        if (!id)
            make(id);
        return id;
    }

private:
    mutable GLuint id = 0;
};

inline void makeBuffer(GLuint& id)
{
    glGenBuffers(1, &id);
}
inline void endBuffer(GLuint id)
{
    glDeleteBuffers(1, &id);
}
inline void makeVertexArray(GLuint& id)
{
    glGenVertexArrays(1, &id);
}
inline void endVertexArray(GLuint id)
{
    glDeleteVertexArrays(1, &id);
}
inline void makeFramebuffer(GLuint& id)
{
    glGenFramebuffers(1, &id);
}
inline void endFramebuffer(GLuint id)
{
    glDeleteFramebuffers(1, &id);
}
inline void makeRenderbuffer(GLuint& id)
{
    glGenRenderbuffers(1, &id);
}
inline void endRenderbuffer(GLuint id)
{
    glDeleteRenderbuffers(1, &id);
}
inline void makeTextureName(GLuint& id)
{
    glGenTextures(1, &id);
}
inline void endTextureName(GLuint id)
{
    glDeleteTextures(1, &id);
}

using Buffer = Handle<makeBuffer, endBuffer>;
using VertexArray = Handle<makeVertexArray, endVertexArray>;
using Framebuffer = Handle<makeFramebuffer, endFramebuffer>;
using Renderbuffer = Handle<makeRenderbuffer, endRenderbuffer>;
using TextureName = Handle<makeTextureName, endTextureName>;

class Program
{
public:
    Program() = default;
    /// `defines` come first, then `common`, in both shaders. Throws std::runtime_error with the compiler's words.
    Program(const std::string& defines, const char* common, const char* vertexShader, const char* fragmentShader);
    Program(Program&& other) noexcept : id(std::exchange(other.id, 0)) {}
    Program& operator=(Program other) noexcept { return std::swap(id, other.id), *this; }
    ~Program()
    {
        if (id)
            glDeleteProgram(id);
    }

    explicit operator bool() const { return id != 0; }
    void use() const { glUseProgram(id); }
    GLint place(const char* uniform) const { return glGetUniformLocation(id, uniform); }
    void bindBlock(const char* name, GLuint binding) const;

private:
    GLuint id = 0;
};

/// A picture to draw into, and then to look at.
struct Target
{
    Vec2i size;
    TextureName texture;
    Framebuffer frame;
    Renderbuffer depth;

    /// Made anew only when the size is another one.
    void fit(Vec2i newSize, GLenum format, bool hasDepth);
    void begin() const; // whatever is drawn now goes here
};

/// Of a picture with rows from the top, or from the bottom.
TextureName makeTexture(const Picture& picture);

void setClamped(GLenum target);

/// Three corners without any data that cover all there is.
void drawFullScreen(const VertexArray& nothing);

} // namespace engine::gl
