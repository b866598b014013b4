#pragma once

#include "engine/render/Texture.h"
#include "engine/render/gl/Gpu.h"

namespace rovane {

/// Brings a Texture's pixels into the graphics memory when they are first needed there.
struct TextureHandle {
    static GLuint Of(Texture& texture);
    static void Free(Texture& texture);

private:
    static bool IsThere(const Texture& texture);
};

}  // namespace rovane
