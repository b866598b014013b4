#include "engine/render/gl/TextureHandle.h"

#include "engine/render/gl/PicturePainter.h"

namespace rovane {

GLuint TextureHandle::Of(Texture& texture) {
    if (texture.handle) return texture.handle;
    if (!texture.recipe.empty()) {
        texture.handle = PicturePainter::Paint(texture.recipe);
        texture.recipe = {};
        return texture.handle;
    }
    if (texture.pixels.empty()) return 0;
    texture.handle = gl::MakeTexture(GL_RGBA8, texture.width, texture.height, texture.pixels.data(),
                                     GL_LINEAR_MIPMAP_LINEAR, GL_CLAMP_TO_EDGE);
    glGenerateMipmap(GL_TEXTURE_2D);
    texture.pixels = {};
    return texture.handle;
}

void TextureHandle::Free(Texture& texture) {
    if (texture.handle && gl::HasContext()) glDeleteTextures(1, &texture.handle);
    texture.handle = 0;
}

}  // namespace rovane
