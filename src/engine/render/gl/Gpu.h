#pragma once

#include <GLES3/gl3.h>

#include <cstddef>
#include <initializer_list>
#include <string>
#include <utility>

#include "engine/render/Screen.h"

/// The few things of OpenGL that all painters share. Only files in this folder call it.
namespace rovane::gl {

/// Makes the drawing context when there is none yet; throws when the machine cannot.
void EnsureContext();
bool HasContext();
int GetContextNumber();  // counts those made: what an earlier one held is gone
bool IsContextLost();    // some drivers say so after the hardware had to start again
void EndContext();

/// Vertex and fragment shader, linked. `common` stands before both. A fault in one of them throws.
class Program {
public:
    Program(const char* name, const std::string& common, const char* vertex, const char* fragment);
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;
    ~Program();

    void Use() const { glUseProgram(id); }
    GLint Find(const char* uniform) const { return glGetUniformLocation(id, uniform); }
    void BindBlock(const char* block, GLuint place) const {
        glUniformBlockBinding(id, glGetUniformBlockIndex(id, block), place);
    }

private:
    GLuint id;
};

/// A picture to draw into, with depth: cleared, drawn with several samples a pixel, then flattened.
class Target {
public:
    Target() = default;
    Target(const Target&) = delete;
    Target& operator=(const Target&) = delete;
    ~Target() { Free(); }

    void Resize(int width, int height, int samples, bool hasDepth);
    void Bind() const;
    /// The finished picture as a texture.
    GLuint Flatten() const;
    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    GLuint GetFrame() const { return flatFrame; }
    /// The finished picture is the caller's from now on.
    GLuint TakeTexture() { return std::exchange(texture, 0); }

private:
    void Free();
    int width = 0, height = 0, samples = 0;
    GLuint frame = 0, colorBuffer = 0, depthBuffer = 0;  // with several samples
    GLuint flatFrame = 0, texture = 0;
};

/// One number group of a vertex or instance, as the shader's `layout(location = n)` counts them.
struct Attribute {
    int count;
    GLenum type;
    std::size_t offset;
    bool isNormalized = false;
};
/// Reads them from the bound buffer, once a vertex or once an instance.
void SetAttributes(int firstLocation, std::size_t stride, std::initializer_list<Attribute> attributes,
                   bool perInstance, std::size_t start = 0);

/// All drawing goes through these two, so that it can be counted.
void DrawSquares(int count);
void DrawSolids(int corners, GLenum cornerType, std::size_t start = 0, int count = 1);
Screen::Cost GetCost();  // of all that was drawn so far

GLuint MakeTexture(GLenum format, int width, int height, const void* pixels, GLenum filter, GLenum wrap);

}  // namespace rovane::gl
