/*
 * Makes a Texture's OpenGL name when it is first asked for and hands out the same one as long as
 * its context is current.
 */
#include "engine/render/gl/TextureHandle.h"

#include "engine/render/gl/PicturePainter.h"

namespace rovane {

bool TextureHandle::IsThere(const Texture& texture) {
    // In another context the same number may belong to a different texture, so the context has to
    // match too.
    return texture.handle && gl::HasContext() && texture.context == gl::GetContextNumber();
}

GLuint TextureHandle::Of(Texture& texture) {
    if (IsThere(texture)) return texture.handle;
    texture.context = gl::GetContextNumber();
    if (!texture.recipe.empty()) return texture.handle = PicturePainter::Paint(texture.recipe);
    if (texture.pixels.empty()) return texture.handle = 0;
    texture.handle = gl::MakeTexture(GL_RGBA8, texture.width, texture.height, texture.pixels.data(),
                                     GL_LINEAR_MIPMAP_LINEAR, GL_CLAMP_TO_EDGE);
    glGenerateMipmap(GL_TEXTURE_2D);
    return texture.handle;
}

void TextureHandle::Free(Texture& texture) {
    if (IsThere(texture)) glDeleteTextures(1, &texture.handle);
}

}  // namespace rovane
