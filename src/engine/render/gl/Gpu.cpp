/*
 * Keeps the one OpenGL context and wraps what is made on it: programs, targets, textures, vertex
 * inputs and counted draws. `EnsureContext` has to come before the rest, since the other calls
 * work on the current context. After `EndContext`, destructors and `Free` skip their deletions,
 * because the names went with the context. The context number tells owners that a new one has
 * begun and their old names mean nothing in it.
 */
#include "engine/render/gl/Gpu.h"

#include <SDL.h>

#include <stdexcept>

#include "core/Log.h"
#include "engine/render/Screen.h"

namespace rovane::gl {

namespace {

SDL_GLContext context = nullptr;
// Goes up with each new context and is not set back by `EndContext`.
int contextNumber = 0;
SDL_Window* hiddenWindow = nullptr;  // carries the context when there is no window to show

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error("This machine cannot draw: " + what + ": " + SDL_GetError());
}

// Gives back a shader that the caller must delete, or throws with the driver's report, cut to fit
// the buffer.
GLuint Compile(const char* name, GLenum kind, const std::string& text) {
    const GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    if (isFine) return shader;
    char report[2000] = "";
    glGetShaderInfoLog(shader, sizeof report, nullptr, report);
    throw std::runtime_error(std::string("shader ") + name + ": " + report);
}

}  // namespace

// Does nothing while there is a context. Otherwise it prefers the screen's window, then the hidden
// one, and makes a hidden one last of all.
void EnsureContext() {
    if (context) return;
    SDL_Window* window = Screen::GetWindow();
    if (!window) window = hiddenWindow;  // of the last context
    if (!window) {
        if (!SDL_WasInit(SDL_INIT_VIDEO)) {
            // The hint counts only if it is set before video starts.
            SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
            if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("no offscreen video");
        }
        // SDL reads these when it creates the window, so they have to come first.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window = hiddenWindow = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        if (!window) Fail("no place to draw");
    }
    // One that tells when it is lost, if the driver has such.
    for (const int notice : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {
        // A driver that refuses the first wish gives no context, and the second round asks for a
        // plain one.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, notice);
        context = SDL_GL_CreateContext(window);
        if (context) break;
    }
    if (!context) Fail("no OpenGL ES 3");
    ++contextNumber;
    SDL_GL_SetSwapInterval(0);  // the frame rate is the program's
    // Rows lie without gaps. With the default of 4, a one-byte picture 7 pixels wide would be read
    // as if its rows took 8 bytes. This belongs to the context, so each new one needs it.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

bool HasContext() {
    return context;
}

int GetContextNumber() {
    return contextNumber;
}

bool IsContextLost() {
    if (!context) return false;
    // Looked up once, and only after the test above, since the search needs a context. Without
    // this function a loss goes unreported and the answer is false.
    static const auto getStatus =
        reinterpret_cast<GLenum (*)()>(SDL_GL_GetProcAddress("glGetGraphicsResetStatusKHR"));
    return getStatus && getStatus() != GL_NO_ERROR;
}

// The hidden window stays, and `EnsureContext` uses it again.
void EndContext() {
    if (context) SDL_GL_DeleteContext(context);
    context = nullptr;
}

Program::Program(const char* name, const std::string& common, const char* vertex, const char* fragment)
    : id(glCreateProgram()) {
    // `#version` must be the very first thing in a shader, so the text starts right behind the
    // bracket.
    const std::string start = R"(#version 300 es
precision highp float;
precision highp sampler2D;
precision highp sampler2DShadow;
)";
    const GLuint first = Compile(name, GL_VERTEX_SHADER, start + "#define VERTEX\n" + common + vertex);
    const GLuint second = Compile(name, GL_FRAGMENT_SHADER, start + common + fragment);
    glAttachShader(id, first);
    glAttachShader(id, second);
    glLinkProgram(id);
    // While attached they are only marked; they go when the program does.
    glDeleteShader(first);
    glDeleteShader(second);
    GLint isFine = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &isFine);
    if (isFine) return;
    char report[2000] = "";
    glGetProgramInfoLog(id, sizeof report, nullptr, report);
    throw std::runtime_error(std::string("shader ") + name + ": " + report);
}

Program::~Program() {
    if (HasContext()) glDeleteProgram(id);
}

// The same size and samples keep the picture as it is; a change throws the old contents away.
void Target::Resize(int newWidth, int newHeight, int newSamples, bool hasDepth) {
    if (width == newWidth && height == newHeight && samples == newSamples) return;
    Free();
    width = newWidth;
    height = newHeight;
    samples = newSamples;

    texture = MakeTexture(GL_RGBA8, width, height, nullptr, GL_LINEAR, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &flatFrame);
    glBindFramebuffer(GL_FRAMEBUFFER, flatFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    // With several samples, drawing goes to `frame`, and `flatFrame` only receives the finished
    // picture. Otherwise `frame` stays 0 and drawing goes straight into the texture.
    if (samples > 1) {
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glGenRenderbuffers(1, &colorBuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, colorBuffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colorBuffer);
    }
    if (hasDepth) {
        glGenRenderbuffers(1, &depthBuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, depthBuffer);
        // Attached to whichever frame was bound last, so its sample count must match that frame's
        // colours.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH_COMPONENT24,
                                         width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depthBuffer);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Log::Error("drawing: the machine refuses a picture of " + std::to_string(width) + " x " +
                   std::to_string(height));
}

void Target::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, frame ? frame : flatFrame);
    glViewport(0, 0, width, height);
}

// Call this after drawing and before reading the texture, which otherwise lacks the newest
// picture. It may change the bound frame, so `Bind` again before drawing on.
GLuint Target::Flatten() const {
    if (frame) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, flatFrame);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    return texture;
}

// A width of 0 means that nothing is held. Names that were never made are 0, which OpenGL passes
// over.
void Target::Free() {
    if (width && HasContext()) {
        glDeleteFramebuffers(1, &frame);
        glDeleteFramebuffers(1, &flatFrame);
        glDeleteRenderbuffers(1, &colorBuffer);
        glDeleteRenderbuffers(1, &depthBuffer);
        glDeleteTextures(1, &texture);
    }
    width = height = samples = 0;
    frame = colorBuffer = depthBuffer = flatFrame = texture = 0;
}

// Reads from the array buffer bound at the time of the call. Attributes take locations in turn:
// three from 5 on get 5, 6 and 7. `start` is in bytes, so 256 with an offset of 16 reads from 272.
void SetAttributes(int firstLocation, std::size_t stride, std::initializer_list<Attribute> attributes,
                   bool perInstance, std::size_t start) {
    GLuint location = GLuint(firstLocation);
    for (const Attribute& each : attributes) {
        const void* place = reinterpret_cast<const void*>(start + each.offset);
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, each.count, each.type, each.isNormalized, GLsizei(stride), place);
        // True becomes 1, a step for each instance; false becomes 0, a step for each corner.
        glVertexAttribDivisor(location, perInstance);
        ++location;
    }
}

// Sums since the program began; the cost of one frame is the difference of two readings.
static Screen::Cost cost;

// Four corners in a strip make two triangles, so 100 squares count as one call and 200 triangles.
void DrawSquares(int count) {
    ++cost.calls;
    cost.triangles += 2 * count;
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, count);
}

// `start` is a byte offset into the bound index buffer, not a number of corners. With 36 corners,
// 10 copies add 120 triangles.
void DrawSolids(int corners, GLenum cornerType, std::size_t start, int count) {
    ++cost.calls;
    cost.triangles += corners / 3 * count;
    glDrawElementsInstanced(GL_TRIANGLES, corners, cornerType, reinterpret_cast<const void*>(start), count);
}

Screen::Cost GetCost() {
    return cost;
}

// Leaves the new texture bound. Null pixels reserve room with undefined contents. Only level 0 is
// filled, so a filter that uses smaller levels needs them made afterwards.
GLuint MakeTexture(GLenum format, int width, int height, const void* pixels, GLenum filter, GLenum wrap) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    const bool isDepth = format == GL_DEPTH_COMPONENT24;
    const GLenum layout = isDepth ? GL_DEPTH_COMPONENT : format == GL_R8 ? GL_RED : GL_RGBA;
    const GLenum number = isDepth ? GL_UNSIGNED_INT : format == GL_RGBA16F ? GL_FLOAT : GL_UNSIGNED_BYTE;
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, layout, number, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(filter));
    // Enlarging knows no smaller levels, so a mipmap filter becomes plain linear here.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter == GL_NEAREST ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GLint(wrap));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GLint(wrap));
    return texture;
}

}  // namespace rovane::gl
