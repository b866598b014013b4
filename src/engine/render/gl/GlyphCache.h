#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "core/Vec.h"
#include "engine/render/gl/Gpu.h"

namespace rovane {

/// Letters as they lie in one texture, drawn once for each font, size and outline.
class GlyphCache {
public:
    /// All in pixels. The outline is the letter made fatter by so much; `shift` moves it to the right by
    /// quarters, so that letters keep their distances without being blurred.
    struct Key {
        std::uint32_t glyph = 0;
        std::uint16_t quarterSize = 0;
        std::uint8_t font = 0;
        std::uint8_t quarterOutline = 0;
        std::uint8_t shift = 0;

        std::uint64_t Pack() const {
            return std::uint64_t(glyph) << 40 | std::uint64_t(quarterSize) << 24 | std::uint64_t(font) << 16 |
                   std::uint64_t(quarterOutline) << 8 | shift;
        }
    };
    struct Picture {
        Vec2 texel{0};   // its corner in the texture
        Vec2 size{0};    // in pixels; none for blanks
        Vec2 offset{0};  // from the pen to the lower left corner
    };

    ~GlyphCache();
    /// None when the texture is full: draw what uses it, then `Clear`.
    const Picture* Find(const Key& key);
    void Clear();
    GLuint GetTexture();
    static constexpr int Width = 2048, Height = 1024;

private:
    bool Draw(const Key& key, Picture& picture);
    std::unordered_map<std::uint64_t, Picture> pictures;
    GLuint texture = 0;
    int x = 0, y = 0, rowHeight = 0;
    std::vector<std::uint8_t> pixels;
};

}  // namespace rovane
