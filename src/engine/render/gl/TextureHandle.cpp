#include "engine/render/gl/TextureHandle.h"

namespace rovane {

GLuint TextureHandle::Of(Texture& texture) {
    if (texture.handle || texture.pixels.empty()) return texture.handle;
    texture.handle = gl::MakeTexture(GL_RGBA8, texture.width, texture.height, texture.pixels.data(),
                                     GL_LINEAR_MIPMAP_LINEAR, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glGenerateMipmap(GL_TEXTURE_2D);
    texture.pixels = {};
    return texture.handle;
}

void TextureHandle::Free(Texture& texture) {
    if (texture.handle && gl::HasContext()) glDeleteTextures(1, &texture.handle);
    texture.handle = 0;
}

}  // namespace rovane
